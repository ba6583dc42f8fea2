// The player's finished matches and their final rankings, from the web.
#pragma once
#include <string>
#include <vector>

#include "client/Web.h"
#include "wire/MatchRecords.h"

struct MatchRecord {
  std::string szMatchNo, szMatchName, szMatchStartTime, szMatchFinishTime;
  uint32_t dwMatchID = 0;
  uint16_t wKindID = 0, wRankID = 0, wUserCount = 0;
  MatchReward reward;
};

// One player's place in a ranking. readMatchRank fills it by position, so members must not change
// their order without it.
struct MatchRecordRank {
  uint16_t wRankID = 0;
  uint32_t dwGameID = 0;
  std::string szNickName, szRewardEntity;
};

funex::WebAction GetMatchHistory();
funex::WebAction GetMatchRank(const std::string& szMatchNo);
// Expects the matches under "list", while readMatchRank expects its rows under "RankList".
std::vector<MatchRecord> readMatchHistory(const Value& data);
std::vector<MatchRecordRank> readMatchRank(const Value& data);
