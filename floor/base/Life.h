// Callbacks that may come late. They do nothing once their owner is destroyed or has cancelled them.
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
  explicit operator bool() const { return fn_ && !life_.expired(); }  // false: a call would do nothing
  // Binds an intermediate callback to the same owner as this one.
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

// The lifetime of callbacks whose owner is no node: a link, a store, one pending request.
class Life {
 public:
  Life() = default;
  Life(const Life&) {}  // a copy shares no callbacks with its source
  Life& operator=(const Life&) { return *this; }
  template <class F>
  Bound<F> bind(F fn) const {
    return {token(), std::move(fn)};
  }
  void renew() { token_.reset(); }  // cancels every callback bound so far
  void end() {                      // cancels every callback, also those bound later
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
