// One section of the create form: a single choice, a multiple choice, or a number within limits.
#pragma once
#include <string>
#include <vector>

#include "plaza/user/BattleOption.h"
#include "wire/Codes.h"

struct OptionGroup {
  enum Section { TYPE_CURRENCY = 1, TYPE_TIME, TYPE_COUNT, TYPE_OTHER, TYPE_PAY, TYPE_USERCOUNT, TYPE_CELL };
  struct Item {
    std::string name;
    int64_t value = 0;
    bool taken = false;
    int64_t price = 0, card = 0;  // diamonds, room cards
    bool visible = true;          // a hidden item still counts towards the value
  };

  Section section = TYPE_OTHER;
  std::string name;
  int type = df::OPTION_TYPE_SINGLE;
  std::vector<Item> items = {};
  int64_t min = 0, max = 0;  // of a number
  int64_t value = 0;         // single: the place of the taken item; multiple: the bits of the taken ones; else the number
  std::size_t number = 0;    // which of the game's own options it is
  bool visible = true;

  static OptionGroup of(const BattleOptionSpecial::Option&, int kind);

  void restore(int64_t saved);  // clamped to what the option allows
  void reset() { restore(type == df::OPTION_TYPE_INPUT ? min : 0); }
  void touch(std::size_t item);              // selects it; in a multiple choice, toggles it
  void setIndexSelected(Item&, bool taken);  // of a multiple choice
  int64_t limited(int64_t typed) const;      // the minimum wins over a smaller maximum

  Item* item(std::string_view itemName);
  const Item* taken() const;  // the first one
};
