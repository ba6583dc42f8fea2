// Lets the outside world speak in tests that have no driver.
#pragma once
#include <chrono>
#include <functional>

#include "floor/loop/Loop.h"
#include "floor/stage/Stage.h"

inline void turnAll() {
  while (Loop::the().turn(0)) {
  }
}

inline bool turnUntil(const std::function<bool()>& done, double limit = 10) {
  auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(limit);
  while (!done()) {
    if (std::chrono::steady_clock::now() > end) return false;
    Loop::the().turn(.01);
  }
  return true;
}
