#include "plaza/user/BattleRecordItem.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/base/Log.h"

UserScoreItem readUserScore(const Value& from) {
  UserScoreItem line;
  from["ChairID"].into(line.wChairID);
  from["UserID"].into(line.dwUserID);
  from["GameID"].into(line.dwGameID);
  from["UserStatus"].into(line.cbUserStatus);
  line.szNickName = funex::HexadecimalToString(from["NickName"].text());
  from["FaceID"].into(line.wFaceID);
  from["CustomID"].into(line.dwCustomID);
  from["Gender"].into(line.cbGender);
  from["MemberOrder"].into(line.cbMemberOrder);
  from["RankID"].into(line.wRankID);
  from["RewardMedal"].into(line.lRewardMedal);
  from["Score"].into(line.lScore);
  from["WinCount"].into(line.lWinCount);
  from["LostCount"].into(line.lLostCount);
  from["DrawCount"].into(line.lDrawCount);
  return line;
}

std::vector<UserScoreItem> readUserScores(const Value& userScoreString, int64_t most) {
  auto players = Value::fromJson(userScoreString.text());
  std::vector<UserScoreItem> lines;
  for (auto& player : players.list())
    if (std::ssize(lines) < most) lines.push_back(readUserScore(player));
  if (std::ssize(players.list()) != most) say("BattleRecordItem", "error userCount");
  return lines;
}

BattleRecordItem BattleRecordItem::withoutPlayers(const Value& row) {
  BattleRecordItem record;
  row["KindID"].into(record.wKindID);
  row["ServerID"].into(record.wServerID);
  row["OwnerID"].into(record.dwOwnerID);
  row["MappedNum"].into(record.dwMappedNum);
  row["SettleKind"].into(record.cbSettleKind);
  row["CurrencyKind"].into(record.cbCurrencyKind);
  row["PlayCount"].into(record.wPlayCount);
  row["PlayTime"].into(record.dwPlayTime);
  row["CreateTime"].into(record.dwCreateTime);
  row["BaseScore"].into(record.lBaseScore);
  row["ConsumeCount"].into(record.lConsumeIngot);
  return record;
}

BattleRecordItem BattleRecordItem::onInitByHttp(const Value& row) {
  auto record = withoutPlayers(row);
  record.UserScoreList = readUserScores(row["UserScoreString"], row["UserCount"].number());
  return record;
}

std::vector<BattleRecordItem> readBattleRecords(const Value& list) {
  auto records = readEach(list, BattleRecordItem::onInitByHttp);
  std::ranges::stable_sort(records, std::greater(), &BattleRecordItem::dwCreateTime);
  return records;
}

std::optional<std::size_t> firstBigWinner(const std::vector<UserScoreItem>& players) {
  auto best = std::ranges::max_element(players, {}, &UserScoreItem::lScore);
  if (best == players.end() || best->lScore <= 0) return std::nullopt;
  return std::size_t(best - players.begin());
}

std::optional<std::size_t> lastBigWinner(const std::vector<UserScoreItem>& players) {
  std::optional<std::size_t> winner;
  for (std::size_t i = 0; i < players.size(); ++i)
    if (players[i].lScore >= (winner ? players[*winner].lScore : 1)) winner = i;
  return winner;
}

std::string signedScore(int64_t score) { return (score >= 0 ? "+" : "") + funex::formatNumberThousands(score); }

std::string lengthToTheSecond(const BattleRecordItem& record) {
  if (record.cbSettleKind != df::SETTLE_KIND_TIME) return std::to_string(record.wPlayCount) + "局";
  auto minutes = std::to_string(record.dwPlayTime / 60);
  return record.dwPlayTime % 60 ? minutes + "分" + std::to_string(record.dwPlayTime % 60) + "秒" : minutes + "分钟";
}

std::string lengthToTheMinute(const BattleRecordItem& record) {
  return settleText(record.cbSettleKind, record.dwPlayTime, record.wPlayCount, "");
}

std::string settleText(unsigned cbSettleKind, uint32_t dwPlayTime, unsigned wPlayCount, const char* endless) {
  if (cbSettleKind == df::SETTLE_KIND_TIME) return std::to_string(dwPlayTime / 60) + "分钟";
  return cbSettleKind == df::SETTLE_KIND_COUNT ? std::to_string(wPlayCount) + "局" : endless;
}
