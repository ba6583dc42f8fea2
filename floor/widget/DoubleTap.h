// Guards against the second tap of a double tap.
#pragma once
#include <functional>
#include <memory>

#include "floor/stage/Stage.h"

inline constexpr double DoubleTapTime = .3;  // seconds; two taps that are closer count as a double tap

// Ignores the second tap of a double tap: for a button whose action costs something and may finish between the taps.
inline std::function<void()> oncePerDoubleTap(std::function<void()> action) {
  static constexpr double Gap = .6;  // seconds
  return [action = std::move(action), deafUntil = std::make_shared<double>(0)] {
    if (Stage::the().now() < *deafUntil) return;
    *deafUntil = Stage::the().now() + Gap;
    action();
  };
}
