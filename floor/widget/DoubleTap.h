// Against the second tap of an impatient finger.
#pragma once
#include <functional>
#include <memory>

#include "floor/stage/Stage.h"

inline constexpr double DoubleTapTime = .3;  // seconds; so long a dialog ignores taps beside it, where its own button lies

// For a button whose action costs something and may be over before the finger comes down again.
inline std::function<void()> oncePerDoubleTap(std::function<void()> action) {
  static constexpr double Gap = .6;  // seconds
  return [action = std::move(action), deafUntil = std::make_shared<double>(0)] {
    if (Stage::the().now() < *deafUntil) return;
    *deafUntil = Stage::the().now() + Gap;
    action();
  };
}
