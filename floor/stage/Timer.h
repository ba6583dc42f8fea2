// A timer that can be stopped and restarted. It ends with the object it is a member of.
#pragma once
#include <functional>

#include "floor/base/Life.h"

class Timer {
 public:
  void after(double seconds, std::function<void()>);  // a new start replaces the old one
  void every(double seconds, std::function<void()>);
  void stop();
  bool running() const { return running_; }

 private:
  Life life_;
  bool running_ = false;
};
