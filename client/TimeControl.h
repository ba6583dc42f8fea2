// Clocks that run only while the lobby does: all of them stop when it is left for good.
#pragma once
#include <functional>
#include <utility>

#include "base/Life.h"
#include "stage/Timer.h"

struct TimeControlGate {
  bool SERVER = false;  // the lobby scene opens it
  Life clocks;
  void Clean() {
    SERVER = false;
    clocks.renew();
  }
};
inline TimeControlGate TimeControl;

class LobbyTimer {
 public:
  void after(double seconds, std::function<void()> call) {
    if (TimeControl.SERVER) timer_.after(seconds, whileOpen(std::move(call)));
  }
  void every(double seconds, std::function<void()> call) {
    if (TimeControl.SERVER) timer_.every(seconds, whileOpen(std::move(call)));
  }
  void stop() { timer_.stop(); }
  bool running() const { return timer_.running() && TimeControl.SERVER; }

 private:
  std::function<void()> whileOpen(std::function<void()> call) {
    return [this, call = Reply<>(TimeControl.clocks.bind(std::move(call)))] { call ? call() : timer_.stop(); };
  }
  Timer timer_;
};
