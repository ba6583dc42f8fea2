/*
 * Turns match data into the words and picture names that the match pages show. The prize functions
 * all start from GetRewardType, so type, count and name agree on which part of a prize counts. The
 * currency functions share one table, and the starting times are measured by the server's clock.
 */
#include "plaza/match/MatchTexts.h"

#include <cstdio>

#include "client/Text.h"

// ---- Prizes

RewardType GetRewardType(const MatchReward& reward) {
  // The order of these tests is the order of value: a prize of 500 coins and 2 medals counts as
  // medals.
  if (!reward.szRewardEntity.empty()) return RewardType_Entity;
  if (reward.lRewardIngot) return RewardType_Ingot;
  if (reward.lRewardMedal) return RewardType_Medal;
  return reward.lRewardGold ? RewardType_Gold : RewardType_None;
}

int64_t GetRewardCount(const MatchReward& reward) {
  // Indexed by RewardType, so the order must follow the enum. No prize and an item both count 0.
  const int64_t byType[] = {0, reward.lRewardGold, reward.lRewardMedal, reward.lRewardIngot, 0};
  return byType[GetRewardType(reward)];
}

std::string GetRewardName(const MatchReward& reward, const char* none, const char* times) {
  auto type = GetRewardType(reward);
  if (type == RewardType_None) return none;
  if (type == RewardType_Entity) return reward.szRewardEntity;
  // A reward type is one more than its fee type: coins are 1 here and 0 in the currency table.
  return MS_GetFeeTypeName(uint8_t(type - 1)) + times + std::to_string(GetRewardCount(reward));
}

std::string rankText(int64_t first, int64_t last) {
  return "第 " + std::to_string(first) + (last == first ? "" : "-" + std::to_string(last)) + " 名";
}

// ---- Fees

std::string GetMatchFeeNum(int64_t fee) {
  static constexpr std::pair<int64_t, const char*> Units[] = {{1'000'000'000'000, "兆"}, {100'000'000, "亿"}, {10'000, "万"}};
  for (auto [unit, word] : Units) {
    if (fee < unit) continue;
    char amount[32];
    // From 100 units on, whole-number division drops the fraction: 1234567 becomes X123万. Below
    // that it is kept: 999999 becomes X99.9999万.
    std::snprintf(amount, sizeof amount, "%.14g", fee >= 100 * unit ? double(fee / unit) : double(fee) / double(unit));
    return std::string("X") + amount + word;
  }
  return "X" + std::to_string(fee);
}

namespace {
struct Currency {
  const char *name, *icon, *word;  // the last two end the names of pictures
};
const Currency& currency(unsigned feeType) {
  static constexpr Currency All[] = {{"金币", "1", "4"}, {"奖牌", "3", "3"}, {"钻石", "2", "6"}, {"未知", "1", nullptr}};
  // Types from 3 up share the last entry, so an unknown type cannot read past the table.
  return All[std::min(feeType, 3U)];
}
}  // namespace

std::string MS_GetFeeTypeName(uint8_t type) { return currency(type).name; }
std::string MS_GetFeeTypeImage(uint8_t type) { return type == df::FEE_TYPE_INGOT ? "match_ingot" : "match_gold"; }
std::string MS_GetQuestFeeTypeImage(uint8_t type) { return std::string("match_icon_currency_") + currency(type).icon; }
// RewardType_None wraps round to a huge unsigned number and so lands on the unknown entry, as
// RewardType_Entity does with 3; both get icon 1.
std::string MS_GetEndFeeTypeImage(RewardType type) { return std::string("match_end_currency_") + currency(type - 1U).icon; }
// The word is tested first because a null pointer must not be added to a string.
std::string feeWord(const std::string& prefix, uint8_t type) { return currency(type).word ? prefix + currency(type).word : ""; }

// ---- Starting

static ServerClock serverClock(const MatchOption& match) {
  return {match.GroupDetail->ServerLocalTime.date().moment(), match.MobileLocalTime};
}

double secondsToStart(const MatchOption& match) {
  return serverClock(match).secondsUntil(match.GroupDetail->MatchStartTime.date());
}

std::string dailyHours(const MatchOption& match) {
  return match.MatchStartTime.date().text("%H:%M") + " - " + match.MatchCutOffTime.date().text("%H:%M");
}

std::string signupText(const MatchOption& match) {
  if (match.started()) return "已满足开赛人数";
  auto text = "已报名：" + std::to_string(match.wSignupCount);
  return match.cbMatchType == df::MATCH_TYPE_LOCKTIME ? text : text + " / " + std::to_string(match.wStartCount);
}

StartNotice startNotice(const MatchOption& match) {
  static constexpr double Near = 180;
  if (match.cbMatchType == df::MATCH_TYPE_IMMEDIATE) return {"满 " + std::to_string(match.wStartCount) + " 人开赛"};
  // Every step below reads the group detail, so without it the notice stays empty.
  if (!match.GroupDetail) return {};
  auto opens = match.GroupDetail->MatchSignupTime.date();
  double left = secondsToStart(match);
  // Before signing up opens, and again once the start has passed, the text names the opening time.
  if (serverClock(match).secondsUntil(opens) >= 0 || left <= 0) return {opens.text("%-m月%-d日%H:%M 开启报名")};
  // Past this line the player has signed up and fewer than 180 seconds are left. With 120 left and
  // too few players yet, he is called to enter.
  if (left >= Near || !match.joined()) return {"现在已可报名"};
  return match.started() ? StartNotice{"比赛已经开始"} : StartNotice{"请进房间等待，超时视为", true};
}

// ---- Messages

std::string matchTitle(const std::string& name) { return textOr(name, "标题获取失败"); }

std::string withdrawQuestion(const MatchOption& match) {
  // Reads the first reward without a check, so the list must not be empty.
  return "您已经成功报名" + match.szMatchName + "比赛，本场第一名将获得 " + GetRewardName(match.RewardList[0].reward, "", "x") +
         " 奖励。是否确定退赛？";
}

std::string withoutShareWords(std::string text) {
  for (std::string_view word : {"朋友圈", "分享"})
    for (auto at = text.find(word); at != text.npos; at = text.find(word, at)) text.erase(at, word.size());
  return text;
}
