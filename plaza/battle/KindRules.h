// Some games' own options depend on each other, or on the number of players. They are found by their names.
#pragma once
#include <optional>

#include "plaza/battle/OptionGroup.h"

struct KindRules {
  int kind;
  int players;
  std::vector<OptionGroup>& options;

  void setDefaults();  // of a form that has no earlier choices to start from
  void onPlayerCountChange();
  void apply();                            // hides and shows; after every change
  std::optional<std::string> objection();  // the error text of an invalid combination

 private:
  OptionGroup* option(std::string_view name);
  OptionGroup::Item* item(std::string_view optionName, std::string_view itemName);
  std::optional<bool> isTaken(std::string_view optionName, std::string_view itemName);
  void dropWhen(bool unwanted, std::string_view optionName);
  void showWhen(std::string_view shownOption, bool taken, std::string_view optionName, std::string_view itemName);
  void offerWhen(bool offered, std::string_view optionName, std::string_view itemName);
};
