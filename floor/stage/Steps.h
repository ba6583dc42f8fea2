// For roads of three answers or more: a member function that waits for each with co_await and ends with its page.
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
    void unhandled_exception() { reportFault("a road of steps", std::current_exception()); }
  };
};

// The answer's callback owns the waiting road: if the page goes first, both are freed and the road never continues.
template <class T>
class answer {
 public:
  answer(Node& page, std::function<void(Reply<T>)> ask) : page_(page), ask_(std::move(ask)) {}
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<> road) {
    struct Waiting {
      std::coroutine_handle<> road;
      ~Waiting() {
        if (road) road.destroy();
      }
    };
    auto waiting = std::make_shared<Waiting>();
    waiting->road = road;
    auto ask = std::move(ask_);  // the road may end inside ask()
    ask(page_.bind([this, waiting](T value) {
      if (!waiting->road) return;
      value_ = std::move(value);
      std::exchange(waiting->road, {}).resume();
    }));
  }
  T await_resume() { return std::move(*value_); }

 private:
  Node& page_;
  std::function<void(Reply<T>)> ask_;
  std::optional<T> value_;
};
