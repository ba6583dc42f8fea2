// Callbacks that may come late. They fall silent when their owner has gone or no longer wants them.
#pragma once
#include <functional>
#include <memory>
#include <utility>

template <class F>
struct Bound;

// Only bind() makes one, so no late answer can reach a dead owner.
template <class... A>
class Reply {
 public:
  Reply() = default;
  void operator()(A... a) const {
    if (life_.expired() || !fn_) return;
    auto keep = fn_;  // the call may replace the Reply it came from
    keep(std::forward<A>(a)...);
  }
  explicit operator bool() const { return fn_ && !life_.expired(); }  // does anybody still listen?
  // A step on the way to this answer: ends with it.
  template <class F>
  Bound<F> bind(F fn) const {
    return {life_, std::move(fn)};
  }

 private:
  template <class>
  friend struct Bound;
  Reply(std::weak_ptr<void> life, std::function<void(A...)> fn) : life_(std::move(life)), fn_(std::move(fn)) {}
  std::weak_ptr<void> life_;
  std::function<void(A...)> fn_;
};

template <class F>
struct Bound {
  std::weak_ptr<void> life;
  F fn;
  template <class... A>
  operator Reply<A...>() && {
    return {std::move(life), std::move(fn)};
  }
};

// For owners that are no nodes: a link, a store, one pending question.
class Life {
 public:
  Life() = default;
  Life(const Life&) {}  // a copy lives its own life
  Life& operator=(const Life&) { return *this; }
  template <class F>
  Bound<F> bind(F fn) const {
    return {token(), std::move(fn)};
  }
  void renew() { token_.reset(); }  // all that was bound so far falls silent: this is "cancel"
  void end() {                      // and so does all that is bound from now on
    token_.reset();
    ended_ = true;
  }
  std::weak_ptr<void> token() const {
    if (!token_ && !ended_) token_ = std::make_shared<char>();
    return token_;
  }

 private:
  mutable std::shared_ptr<void> token_;
  bool ended_ = false;
};
