/*
 * Builds a section from a described option and keeps its value in step with the taken flags of its
 * items. restore() sets both from a saved value, and for single choices and numbers touch() goes
 * through it. In a multiple choice the flags lead, and setIndexSelected computes the value from
 * them.
 */
#include "plaza/battle/OptionGroup.h"

#include <algorithm>

#include "client/RuleNames.h"

OptionGroup OptionGroup::of(const BattleOptionSpecial::Option& option, int kind) {
  OptionGroup group{.name = GF::GetRealDes(kind, option.name), .type = option.type, .min = option.min, .max = option.max};
  // An unknown type gives a hidden option without items, which still keeps its place among the
  // game's options.
  group.visible = option.type >= df::OPTION_TYPE_SINGLE && option.type <= df::OPTION_TYPE_INPUT;
  if (!group.visible || option.type == df::OPTION_TYPE_INPUT) return group;
  for (auto& item : option.items)
    group.items.push_back(
        {.name = GF::GetRealDes(kind, item.describe), .value = item.value, .price = item.price, .card = item.card});
  return group;
}

void OptionGroup::restore(int64_t saved) {
  if (type == df::OPTION_TYPE_INPUT) {
    value = saved >= min && saved <= max ? saved : min;
  } else if (items.empty()) {
    value = 0;
  } else if (type == df::OPTION_TYPE_MULTIPLE) {
    value = saved;  // bits that no item has stay until one is touched
    for (auto& one : items) one.taken = (one.value & saved) != 0;
  } else {
    // With three items a saved 5 becomes place 2, and -1 becomes place 0.
    value = std::clamp<int64_t>(saved, 0, std::ssize(items) - 1);
    for (auto& one : items) one.taken = &one - items.data() == value;
  }
}

void OptionGroup::touch(std::size_t item) {
  if (type == df::OPTION_TYPE_MULTIPLE) return setIndexSelected(items[item], !items[item].taken);
  restore(int64_t(item));
}

void OptionGroup::setIndexSelected(Item& item, bool taken) {
  if (type != df::OPTION_TYPE_MULTIPLE) return;
  item.taken = taken;
  // Rebuilt from the flags, so stray bits vanish: with items 1, 2 and 4, a saved 9 becomes 3 once
  // item 2 is touched.
  value = 0;
  for (auto& one : items) value |= one.taken ? one.value : 0;
}

// std::clamp would be undefined for min above max; here 5 with min 10 and max 3 gives 10.
int64_t OptionGroup::limited(int64_t typed) const { return std::max(std::min(typed, max), min); }

OptionGroup::Item* OptionGroup::item(std::string_view itemName) {
  auto found = std::ranges::find(items, itemName, &Item::name);
  return found == items.end() ? nullptr : &*found;
}

const OptionGroup::Item* OptionGroup::taken() const {
  auto found = std::ranges::find_if(items, &Item::taken);
  return found == items.end() ? nullptr : &*found;
}
