#include "plaza/user/BattleOption.h"

#include <algorithm>
#include <initializer_list>

#include "floor/store/Value.h"
#include "wire/Codes.h"

static constexpr int64_t MostOptions = 32;  // that a preset has room for

// Servers of several ages name the same thing differently.
static const Value& firstOf(const Value& from, std::initializer_list<const char*> names) {
  for (auto* name : names)
    if (auto& found = from[name]) return found;
  return from[""];
}

static BattleOptionSpecial::Item readItem(const Value& from, int type, int64_t position) {
  BattleOptionSpecial::Item item;
  item.describe = firstOf(from, {"Describe", "Des", "D"}).text();
  item.price = from["Price"].number();
  if (type == df::OPTION_TYPE_INPUT) {
    item.min = from["Min"].number();
    item.max = from["Max"].number();
  } else {
    item.card = from["RoomCard"].number();
    item.value = firstOf(from, {"Value", "Val"}).number(position);
  }
  return item;
}

static BattleOptionSpecial::Option readOption(const Value& from) {
  BattleOptionSpecial::Option option;
  option.name = firstOf(from, {"Name", "ItemName"}).text();
  option.type = int(firstOf(from, {"Type", "ItemType"}).number());
  option.min = from["Min"].number();
  option.max = from["Max"].number();
  auto count = std::size_t(firstOf(from, {"Count", "ItemCount"}).number());
  for (auto& item : from["Items"].list())
    if (option.items.size() < count) option.items.push_back(readItem(item, option.type, std::ssize(option.items) + 1));
  return option;
}

std::optional<BattleOptionSpecial> BattleOptionSpecial::read(std::string_view json) {
  auto all = Value::fromJson(json);
  if (!all.isMap()) return std::nullopt;
  BattleOptionSpecial special;
  for (int64_t i = 1; i <= std::min(all["Count"].number(), MostOptions); ++i) {
    auto& entry = all["Data"]["type" + std::to_string(i)];
    if (!entry) return std::nullopt;  // a table would be created with the wrong options
    auto& content = firstOf(entry, {"Content", "TypeContent"}).list();
    // The last one counts. An empty slot keeps its place, because the values of a table's options go by position.
    special.config.push_back(content.empty() ? Option() : readOption(content.back()));
  }
  return special;
}
