// A coroutine for sequences of three or more callbacks: a member function that co_awaits each and ends with its page.
#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <optional>

#include "floor/base/Fault.h"
#include "floor/stage/Node.h"

struct Steps {
  struct promise_type {
    Steps get_return_object() { return {}; }
    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { reportFault("a coroutine", std::current_exception()); }
  };
};

// The callback owns the suspended coroutine: if the page is removed first, both are freed and the coroutine never resumes.
template <class T>
class answer {
 public:
  answer(Node& page, std::function<void(Reply<T>)> ask) : page_(page), ask_(std::move(ask)) {}
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<> coroutine) {
    struct Waiting {
      std::coroutine_handle<> coroutine;
      ~Waiting() {
        if (coroutine) coroutine.destroy();
      }
    };
    auto waiting = std::make_shared<Waiting>();
    waiting->coroutine = coroutine;
    auto ask = std::move(ask_);  // the coroutine may end inside ask()
    ask(page_.bind([this, waiting](T value) {
      if (!waiting->coroutine) return;
      value_ = std::move(value);
      std::exchange(waiting->coroutine, {}).resume();
    }));
  }
  T await_resume() { return std::move(*value_); }

 private:
  Node& page_;
  std::function<void(Reply<T>)> ask_;
  std::optional<T> value_;
};
