// The match pages' texts for prizes, fees and starting times.
#pragma once
#include <string>

#include "plaza/user/MatchOption.h"

// ---- Prizes. Of several parts, the most valuable is named: an item, diamonds, medals, coins.

enum RewardType { RewardType_None, RewardType_Gold, RewardType_Medal, RewardType_Ingot, RewardType_Entity };  // fee type + 1
RewardType GetRewardType(const MatchReward&);
int64_t GetRewardCount(const MatchReward&);
std::string GetRewardName(const MatchReward&, const char* none = "", const char* times = " x");  // "金币 x500"
std::string rankText(int64_t first, int64_t last);                                               // "第 1-3 名"
inline std::string rankText(int64_t rank) { return rankText(rank, rank); }

// ---- Fees

std::string GetMatchFeeNum(int64_t fee);  // 15000 becomes X1.5万
std::string MS_GetFeeTypeName(uint8_t cbFeeType);
std::string MS_GetFeeTypeImage(uint8_t cbFeeType), MS_GetQuestFeeTypeImage(uint8_t cbFeeType), MS_GetEndFeeTypeImage(RewardType);
std::string feeWord(const std::string& prefix, uint8_t cbFeeType);  // the picture of the currency's name; empty: it has none

// ---- Starting

inline constexpr double Hour = 3600, Day = 24 * Hour;
double secondsToStart(const MatchOption&);  // by the server's clock; the option must have its group detail
std::string dailyHours(const MatchOption&);
std::string signupText(const MatchOption&);

struct StartNotice {
  std::string text;
  bool callsToEnter = false;  // the last minutes for a player who has signed up
};
StartNotice startNotice(const MatchOption&);

// ---- Messages

std::string matchTitle(const std::string& szMatchName);
std::string withdrawQuestion(const MatchOption&);
std::string withoutShareWords(std::string text);
