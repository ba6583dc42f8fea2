// Counts whole seconds down to 0. It ends with the object it is a member of.
#pragma once
#include <functional>
#include <string>

#include "floor/stage/Timer.h"

class Countdown {
 public:
  // `tick` gets the seconds left: at once, then at every change, and 0 last. A new start replaces the old one.
  void start(double seconds, std::function<void(int left)> tick);
  void stop() { timer_.stop(); }
  bool running() const { return timer_.running(); }
  int left() const;

 private:
  void step(std::function<void(int)> tick);
  Timer timer_;
  double end_ = 0;
};

std::string minutesAndSeconds(int seconds);  // 125 becomes 02:05
