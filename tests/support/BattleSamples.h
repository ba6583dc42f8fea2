// Option records, rule descriptions and results of private tables, for tests and exhibits.
#pragma once
#include "plaza/user/BattleOption.h"
#include "plaza/user/BattleRecordItem.h"
#include "wire/GatewayRecords.h"

// Everything is offered: 4, 8 or 16 hands, 30 or 60 minutes. Prices tell their entry and who pays in what.
inline tagCreateOptionItem sampleOptions(uint16_t players = 3, uint16_t kind = 57) {
  tagCreateOptionItem record;
  record.wKindID = kind;
  record.wPlayerCount = players;
  record.wOptionMask = df::OPTION_MASK_COUNT | df::OPTION_MASK_TIME | df::OPTION_MASK_INGOT | df::OPTION_MASK_ROOMCARD;
  record.wSuportPayType = df::PAY_TYPE_OWNER | df::PAY_TYPE_USER;
  record.lMinBaseScore = 1;
  record.lMaxBaseScore = 10;
  record.choices = {{{4, 1800, 11, 31, 1, 4}, {8, 3600, 12, 32, 2, 5}, {16, 0, 13, 33, 3, 6}}};
  return record;
}

// The items are worth 1, 2, 4 and so on.
inline BattleOptionSpecial::Option sampleChoice(const char* name, int type, const std::vector<const char*>& items) {
  BattleOptionSpecial::Option option{name, type, 0, 0, {}};
  for (auto* item : items) option.items.push_back({.describe = item, .value = int64_t(1) << option.items.size()});
  return option;
}

inline BattleRecordItem sampleRecord(const std::vector<std::pair<const char*, int64_t>>& players, uint32_t room = 602318) {
  BattleRecordItem record{57, 1, 1, room, df::SETTLE_KIND_COUNT, 0, 8, 0, 1'798'290'525, 5};
  for (auto [name, score] : players) {
    auto& line = record.UserScoreList.emplace_back();
    auto n = uint16_t(record.UserScoreList.size());
    line.dwUserID = n;
    line.dwGameID = 100000 + 217U * n;
    line.szNickName = name;
    line.wFaceID = uint16_t(n * 3);
    line.cbGender = n % 3 ? df::GENDER_MANKIND : df::GENDER_FEMALE;
    line.cbMemberOrder = n % 2 ? 9 : 0;
    line.wRankID = n;
    line.lRewardMedal = 12 / n;
    line.lScore = score;
    line.lWinCount = 5 / n;
    line.lDrawCount = 1;
    line.lLostCount = 7 - line.lWinCount;
  }
  return record;
}
