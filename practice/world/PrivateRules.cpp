/*
 * Defines what can be chosen for a private table and translates a choice into a price, into rules
 * for the table and into a line of text. The option bytes are read by houseRules alone, and
 * ruleText builds on its result, so the text and the play agree.
 */
#include "practice/world/PrivateRules.h"

#include <algorithm>

#include "practice/world/House.h"

enum Option { Limit, Without, SelfDrawBonus };  // in the order of the description
enum WithoutBit { NoReports = 1, NoRequestedWins = 2 };

// Must stay in step with houseRules: the limits halve from item to item as the rank drops by one,
// the values 1 and 2 are the bits of WithoutBit, and the bonus has the same bounds as the clamp.
std::string ruleDescription() {
  return R"({"Count":3,"Data":{)"
         R"("type1":{"Count":1,"Content":[{"Name":"封顶","Count":3,"Type":1,"Items":[)"
         R"({"Describe":"64倍"},{"Describe":"32倍"},{"Describe":"16倍"}]}]},)"
         R"("type2":{"Count":1,"Content":[{"Name":"玩法","Count":2,"Type":2,"Items":[)"
         R"({"Describe":"不报叫","Value":1},{"Describe":"不请胡","Value":2}]}]},)"
         R"("type3":{"Count":1,"Content":[{"Name":"自摸加底","Count":1,"Type":3,"Min":1,"Max":5,"Items":[)"
         R"({"Describe":"底","Min":1,"Max":5}]}]}}})";
}

// Accepts bytes of any length and content: a missing option counts as 0, a limit above 2 as 2, and
// the bonus is brought into 1 to 5.
HouseRules houseRules(const std::vector<uint8_t>& options) {
  auto value = [&](std::size_t option) { return option < options.size() ? int(options[option]) : 0; };
  return {.mostPaidRank = HouseRules().mostPaidRank - std::min(value(Limit), 2),
          .selfDrawBonus = std::clamp(value(SelfDrawBonus), 1, 5),
          .reports = !(value(Without) & NoReports),
          .requestedWins = !(value(Without) & NoRequestedWins)};
}

std::string ruleText(const TH_TableInfo& info, const std::vector<uint8_t>& options) {
  auto rules = houseRules(options);
  bool timed = info.cbSettleKind == df::SETTLE_KIND_TIME;
  // Play time is held in seconds, so 1800 shows as 30 minutes. The multiple doubles with each
  // rank: rank 7 gives 1 << 6 = 64, rank 5 gives 16.
  return "/" + std::to_string(info.wPlayerCount) + "人/" +
         (timed ? std::to_string(info.dwPlayTime / 60) + "分钟/" : std::to_string(info.wPlayCount) + "局/") +
         std::to_string(1 << (rules.mostPaidRank - 1)) + "倍封顶/自摸加" + std::to_string(rules.selfDrawBonus) + "底/" +
         (rules.reports ? "" : "不报叫/") + (rules.requestedWins ? "" : "不请胡/");
}

// Both the offer and the check in priceOf come from here, so a changed price or choice takes
// effect in both.
tagCreateOptionItem createOption() {
  tagCreateOptionItem option;
  option.wKindID = Mahjong;
  option.wPlayerCount = cmd::PLAYER_COUNT;
  option.wOptionMask = df::OPTION_MASK_COUNT | df::OPTION_MASK_TIME | df::OPTION_MASK_INGOT | df::OPTION_MASK_ROOMCARD;
  option.wSuportPayType = df::PAY_TYPE_OWNER | df::PAY_TYPE_USER;
  option.cbOptionCount = 3;
  option.lMinBaseScore = 1;
  option.lMaxBaseScore = 100;
  option.choices = {{{4, 15 * 60, 4, 12, 1, 3}, {8, 30 * 60, 8, 24, 2, 6}, {16, 60 * 60, 16, 48, 3, 9}}};
  return option;
}

std::optional<int64_t> priceOf(const TH_CreateTable& asked) {
  auto option = createOption();
  bool owner = asked.wPayType == df::PAY_TYPE_OWNER, timed = asked.cbSettleKind == df::SETTLE_KIND_TIME;
  // A player count of 0 passes as not stated.
  if (asked.wKindID != option.wKindID || (asked.wPlayerCount && asked.wPlayerCount != option.wPlayerCount)) return {};
  if (!owner && asked.wPayType != df::PAY_TYPE_USER) return {};
  if (asked.lBaseScore < option.lMinBaseScore || asked.lBaseScore > option.lMaxBaseScore) return {};
  for (std::size_t i = 0; i < option.cbOptionCount; ++i) {
    auto& choice = option.choices[i];
    // Compares only the measure that ends the game, time or hands; the other one may hold
    // anything.
    if (timed ? choice.dwPlayTime != asked.dwPlayTime : choice.wPlayCount != asked.wPlayCount) continue;
    if (asked.cbCurrencyKind == df::CURRENCY_KIND_ROOMCARD) return owner ? choice.lRoomCard_Owner : choice.lRoomCard;
    return owner ? choice.lConsumeIngot_Owner : choice.lConsumeIngot;
  }
  return {};
}
