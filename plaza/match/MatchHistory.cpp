/*
 * Builds the web requests for the player's finished matches and for one match's ranking, and turns
 * the answers' data into records. Nothing is sent here: the caller sends the action and passes the
 * data of its answer to the matching reader.
 */
#include "plaza/match/MatchHistory.h"

#include "plaza/user/WebActions.h"

using namespace funex;

WebAction GetMatchHistory() { return proService("GetMatchHistory", {servertime(), userid(), password()}).bare(); }

WebAction GetMatchRank(const std::string& szMatchNo) {
  return proService("GetMatchRank", {servertime(), userid(), password(), {"matchno", szMatchNo}}).bare();
}

std::vector<MatchRecord> readMatchHistory(const Value& data) {
  return readEach(data["list"], [](const Value& row) {
    MatchRecord record;
    record.szMatchNo = row["MatchNo"].text();
    record.szMatchName = row["MatchName"].text();
    record.szMatchStartTime = row["MatchStartTimeStr"].text();
    record.szMatchFinishTime = row["MatchFinishTimeStr"].text();
    row["MatchID"].into(record.dwMatchID);
    row["KindID"].into(record.wKindID);
    row["RankID"].into(record.wRankID);
    row["UserCount"].into(record.wUserCount);
    // Filled by position: coins, medals, diamonds, then the item's name.
    record.reward = {row["RewardGold"].number(), row["RewardMedal"].number(), row["RewardIngot"].number(),
                     row["RewardEntity"].text()};
    return record;
  });
}

std::vector<MatchRecordRank> readMatchRank(const Value& data) {
  return readEach(data["RankList"], [](const Value& row) {
    // Filled by position too. The casts are needed because braces do not allow a number to be
    // narrowed silently.
    return MatchRecordRank{uint16_t(row["RankID"].number()), uint32_t(row["GameID"].number()), row["NickName"].text(),
                           row["RewardEntity"].text()};
  });
}
