#include "plaza/match/MatchHistory.h"

#include "plaza/user/WebActions.h"

using namespace funex;

WebAction GetMatchHistory() { return proService("GetMatchHistory", {servertime(), userid(), password()}).bare(); }

WebAction GetMatchRank(const std::string& szMatchNo) {
  return proService("GetMatchRank", {servertime(), userid(), password(), {"matchno", szMatchNo}}).bare();
}

std::vector<MatchRecord> readMatchHistory(const Value& data) {
  std::vector<MatchRecord> all;
  for (auto& row : data["list"].list()) {
    auto& record = all.emplace_back();
    record.szMatchNo = row["MatchNo"].text();
    record.szMatchName = row["MatchName"].text();
    record.szMatchStartTime = row["MatchStartTimeStr"].text();
    record.szMatchFinishTime = row["MatchFinishTimeStr"].text();
    row["MatchID"].into(record.dwMatchID);
    row["KindID"].into(record.wKindID);
    row["RankID"].into(record.wRankID);
    row["UserCount"].into(record.wUserCount);
    record.reward = {row["RewardGold"].number(), row["RewardMedal"].number(), row["RewardIngot"].number(),
                     row["RewardEntity"].text()};
  }
  return all;
}

std::vector<MatchRecordRank> readMatchRank(const Value& data) {
  std::vector<MatchRecordRank> all;
  for (auto& row : data["RankList"].list())
    all.push_back(
        {uint16_t(row["RankID"].number()), uint32_t(row["GameID"].number()), row["NickName"].text(), row["RewardEntity"].text()});
  return all;
}
