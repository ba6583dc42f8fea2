#include "floor/stage/Countdown.h"

#include <algorithm>
#include <cmath>

#include "floor/stage/Calendar.h"
#include "floor/stage/Stage.h"

void Countdown::start(double seconds, std::function<void(int)> tick) {
  constexpr double Longest = 1e9;  // lengths also come from servers, and the seconds must fit an int
  end_ = Stage::the().now() + std::clamp(seconds, 0., Longest);
  step(std::move(tick));
}

int Countdown::left() const {
  constexpr double Rounding = 1e-4;  // a timer that is due at a whole second may fire a hair before it
  return int(std::max(0., std::ceil(end_ - Stage::the().now() - Rounding)));
}

void Countdown::step(std::function<void(int)> tick) {
  int seconds = left();
  timer_.stop();
  if (seconds > 0) timer_.after(end_ - (seconds - 1) - Stage::the().now(), [this, tick] { step(tick); });
  tick(seconds);  // last, because it may stop this countdown or start it again
}

std::string minutesAndSeconds(int seconds) {
  seconds = std::max(seconds, 0);
  return Date{.minute = seconds / 60, .second = seconds % 60}.text("%M:%S");
}
