// What a game lets its players choose for a private table, as the log-on server describes it.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct BattleOptionSpecial {
  struct Item {
    std::string describe;
    int64_t price = 0, card = 0;  // extra diamonds, extra room cards
    int64_t value = 0;            // of a multiple choice: a bit
    int64_t min = 0, max = 0;     // of a number that is typed in
  };
  struct Option {
    std::string name;
    int type = 0;  // df::OPTION_TYPE_*
    int64_t min = 0, max = 0;
    std::vector<Item> items;
  };
  std::vector<Option> config;

  static std::optional<BattleOptionSpecial> read(std::string_view json);
};
