// The compass: whose turn it is, how long he has, and where the winds stand. The dealer is always east.
#pragma once
#include <array>
#include <optional>

#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "game/sparrowkvmj/rules/Cards.h"

struct ClockView : Node {
  ClockView();
  void setEastDirection(int view);
  void setCurDirection(int view);  // INVALID_CHAIR: nobody's turn
  void setCurDirection();          // as at the start
  void setClockNum(int seconds);   // two digits; nothing above 99

  enum Wind { East, South, West, North };
  static Wind windOf(int dealer, int plate);  // plates 1 to 4: far, right, own, left

 private:
  void words(int dealer, int lit);
  void rest();
  std::array<Sprite*, 5> plates_{}, words_{};
  Digits* number_;
  int dealer_ = 3;
  std::optional<int> current_ = cmd::INVALID_CHAIR;
};
std::string twoDigits(int);  // "07"; nothing for what does not fit
