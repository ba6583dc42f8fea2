// Six slots over twelve keys, on a panel: for room numbers and other codes.
#pragma once
#include <array>
#include <functional>
#include <string>

#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

class NumberPad : public Sprite {
 public:
  enum { BT_NUMBER = 2 };  // key i, from 1, is tagged BT_NUMBER + i
  enum { DeleteKey = 10, ZeroKey, ConfirmKey };
  static constexpr std::size_t Length = 6;

  explicit NumberPad(std::function<void(uint32_t)> confirmed);  // called only with all six digits
  void show(const std::string& digits);
  bool confirmsAtOnce = false;  // the sixth digit needs no confirm key

 private:
  void press(int key);
  std::function<void(uint32_t)> confirmed_;
  std::array<Digits*, Length> slots_;
  std::string digits_;
};
