// The sections of the create form. Each shows one OptionGroup and reports the player's input; it keeps no state of its own.
#pragma once
#include <functional>

#include "floor/stage/Node.h"
#include "plaza/battle/OptionGroup.h"

struct CSubControl : Node {
  static constexpr double WIDTH = 900, ITEM_HEIGHT = 64;
  CSubControl(const OptionGroup&, std::size_t rows, double titleWidth);
};

struct CSubRadioGroup : CSubControl {
  static constexpr double ITEM_WIDTH = 250, TITLE_WIDTH = 150;
  static constexpr std::size_t ITEM_COLUMN = 3;
  using Listener = std::function<void(std::size_t item)>;
  CSubRadioGroup(const OptionGroup&, const Listener&, const char* off = "Battle/cbt_new_0", const char* on = "Battle/cbt_new_1");
};

struct CSubCheckBoxGroup : CSubRadioGroup {
  CSubCheckBoxGroup(const OptionGroup& group, const Listener& touched)
      : CSubRadioGroup(group, touched, "Battle/cbt_new_2", "Battle/cbt_new_3") {}
};

struct CSubNumInput : CSubControl {
  CSubNumInput(const OptionGroup&, std::function<void(int64_t)> entered);
};
