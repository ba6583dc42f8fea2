// The result of one finished private table: its terms and a line for each player.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "floor/store/Value.h"
#include "wire/RoomRecords.h"

struct BattleRecordItem {
  uint16_t wKindID = 0, wServerID = 0;
  uint32_t dwOwnerID = 0, dwMappedNum = 0;
  uint8_t cbSettleKind = 0, cbCurrencyKind = 0;
  uint16_t wPlayCount = 0;
  uint32_t dwPlayTime = 0;    // in seconds
  uint32_t dwCreateTime = 0;  // 0: it has only just ended
  int64_t lBaseScore = 0, lConsumeIngot = 0;
  std::vector<UserScoreItem> UserScoreList = {};

  static BattleRecordItem onInitByHttp(const Value& row);
  static BattleRecordItem withoutPlayers(const Value& row);
};

std::vector<BattleRecordItem> readBattleRecords(const Value& list);  // the newest first
UserScoreItem readUserScore(const Value& player);
// From a row's UserScoreString, which is a JSON text inside the JSON answer.
std::vector<UserScoreItem> readUserScores(const Value& userScoreString, int64_t most);

std::string signedScore(int64_t);                        // +1,234   -50   +0
std::string lengthToTheSecond(const BattleRecordItem&);  // 8局   10分钟   10分5秒
std::string lengthToTheMinute(const BattleRecordItem&);  // 8局   10分钟   nothing for another kind of table
// Of a table's terms: 8局, 30分钟 in whole minutes, or `endless` when neither ends it.
std::string settleText(unsigned cbSettleKind, uint32_t dwPlayTime, unsigned wPlayCount, const char* endless = "--");

// Of those who won most; nobody when nobody won.
std::optional<std::size_t> firstBigWinner(const std::vector<UserScoreItem>&);
std::optional<std::size_t> lastBigWinner(const std::vector<UserScoreItem>&);
