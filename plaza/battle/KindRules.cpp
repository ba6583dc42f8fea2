/*
 * Adjusts the caller's options in place, by game kind and player count. Options and items are
 * looked up by name, and where an option is missing its rule has no effect. setDefaults and
 * onPlayerCountChange choose values, so apply() has to run after them to bring visibility into
 * line. objection() changes nothing and only judges the result.
 */
#include "plaza/battle/KindRules.h"

#include <algorithm>
#include <array>

OptionGroup* KindRules::option(std::string_view name) {
  auto found = std::ranges::find(options, name, &OptionGroup::name);
  return found == options.end() ? nullptr : &*found;
}

OptionGroup::Item* KindRules::item(std::string_view optionName, std::string_view itemName) {
  auto* group = option(optionName);
  return group ? group->item(itemName) : nullptr;
}

std::optional<bool> KindRules::isTaken(std::string_view optionName, std::string_view itemName) {
  auto* found = item(optionName, itemName);
  return found ? std::optional(found->taken) : std::nullopt;
}

// The option is hidden and loses its value.
void KindRules::dropWhen(bool unwanted, std::string_view optionName) {
  auto* group = option(optionName);
  if (!group) return;
  group->visible = !unwanted;
  if (unwanted) group->reset();
}

// One option is shown only while an item of another one is taken, or is not. It keeps its value.
void KindRules::showWhen(std::string_view shownOption, bool taken, std::string_view optionName, std::string_view itemName) {
  auto* group = option(shownOption);
  // A missing item counts as not taken, so with taken == false the option is then shown.
  if (group && option(optionName)) group->visible = isTaken(optionName, itemName).value_or(false) == taken;
}

void KindRules::offerWhen(bool offered, std::string_view optionName, std::string_view itemName) {
  auto* found = item(optionName, itemName);
  if (!found) return;
  found->visible = offered;
  // A withdrawn item is also deselected, and offering it again does not select it. In a single
  // choice setIndexSelected does nothing.
  option(optionName)->setIndexSelected(*found, found->taken && offered);
}

void KindRules::setDefaults() {
  static constexpr std::array Usual99{15, 8, 3, 0, 0};
  // Values go by place, not by name. In a multiple choice 15 takes the items that have any of the
  // four lowest bits; in a single choice it is clamped to the last place of a shorter list.
  if (kind == 99)
    for (std::size_t i = 0; i < std::min(options.size(), Usual99.size()); ++i) options[i].restore(Usual99[i]);
  onPlayerCountChange();
}

void KindRules::onPlayerCountChange() {
  auto* special = kind == 116 ? option("特殊玩法") : nullptr;
  if (!special || special->items.size() < 2) return;
  // touch() toggles in a multiple choice, so without the reset an item already taken would be
  // switched off.
  special->reset();
  special->touch(1);
}

void KindRules::apply() {
  if (kind == 78) dropWhen(players == 2, "玩法");
  if (kind == 76) dropWhen(players == 4, "减牌方式");
  // The item is looked up first because showWhen would treat a missing one as not taken and hide
  // the option.
  if (kind == 20 && item("嘴子选择", "其他")) showWhen("选择嘴子", true, "嘴子选择", "其他");
  if (kind == 116) showWhen("百变", false, "游戏玩法", "多人场");
  if (kind != 99) return;
  // The condition asks whether the item exists; *robbing then tells whether it is taken.
  if (auto robbing = isTaken("玩法", "抢杠胡")) offerWhen(*robbing, "承包", "抢杠胡承包");
  if (auto selfDrawnOnly = isTaken("胡牌", "不可吃胡"))
    for (auto* name : {"自摸翻倍", "鸡平胡只可自摸"}) offerWhen(!*selfDrawnOnly, "胡牌", name);
  showWhen("马数", false, "买马", "不买马");
}

std::optional<std::string> KindRules::objection() {
  auto* suits = kind == 116 ? option("增加花色") : nullptr;
  if (!suits) return std::nullopt;
  auto first = suits->items.begin();
  // At most the first four items count; a shorter list is counted whole.
  auto added =
      std::count_if(first, first + std::min<std::ptrdiff_t>(4, std::ssize(suits->items)), [](auto& suit) { return suit.taken; });
  if (players == 5 && added < 1) return "5人场最少选择1个花色";
  if (players == 6 && added < 2) return "6人场最少选择2个花色";
  // Comparing with true makes a missing item count as not taken.
  if (isTaken("增加花色", "黑桃") == true && isTaken("苍蝇玩法", "黑桃10") == true && isTaken("苍蝇玩法", "黑桃A") == true)
    return "已经添加黑桃花色，最多只能选择1种苍蝇";
  return std::nullopt;
}
