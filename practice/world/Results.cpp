/*
 * Numbers and ranks a finished private table, puts it in front of the stored ones, and turns a
 * table into the value the web records are made of. add() is the step that fills in dwRecordID and
 * wRankID; webRecord() only reads them, so a table that has not gone through add() shows whatever
 * it came with. webRecord() nests the text of webPlayers(), which passes each nickname through
 * webName().
 */
#include "practice/world/Results.h"

#include <algorithm>

const PrivateTable& Results::add(PrivateTable table) {
  // The number is the count so far plus one, so it stays unique only while no table leaves the
  // list: after three tables comes 4.
  table.dwRecordID = uint32_t(all_.size() + 1);
  // A rank is one more than the number of better scores, so equal scores share it: 10, 10 and -20
  // give 1, 1 and 3.
  for (auto& player : table.players)
    player.wRankID =
        uint16_t(1 + std::ranges::count_if(table.players, [&](auto& other) { return other.lScore > player.lScore; }));
  return all_.emplace_front(std::move(table));
}

std::string webName(const std::string& name) {
  static constexpr char Digits[] = "0123456789ABCDEF";
  std::string digits;
  // The cast keeps the sign of a byte above 127 out of the shift; the byte 0x9D becomes "9D".
  for (char byte : toUtf16(name)) digits += {Digits[uint8_t(byte) >> 4], Digits[byte & 15]};
  return digits;
}

std::string webPlayers(const PrivateTable& table) {
  Value players = Value::List();
  for (auto& one : table.players)
    players.add(Value::Map{{"ChairID", one.wChairID},
                           {"UserID", one.dwUserID},
                           {"GameID", one.dwGameID},
                           {"UserStatus", one.cbUserStatus},
                           {"NickName", webName(one.szNickName)},
                           {"FaceID", one.wFaceID},
                           {"CustomID", one.dwCustomID},
                           {"Gender", one.cbGender},
                           {"MemberOrder", one.cbMemberOrder},
                           {"RankID", one.wRankID},
                           {"RewardMedal", one.lRewardMedal},
                           {"Score", one.lScore},
                           {"WinCount", one.lWinCount},
                           {"LostCount", one.lLostCount},
                           {"DrawCount", one.lDrawCount}});
  return players.toJson();
}

Value webRecord(const PrivateTable& table) {
  auto& info = table.info;
  return Value::Map{{"RecordID", table.dwRecordID},        {"KindID", info.wKindID},
                    {"ServerID", info.wServerID},          {"OwnerID", info.dwOwnerID},
                    {"MappedNum", info.dwMappedNum},       {"SettleKind", info.cbSettleKind},
                    {"CurrencyKind", info.cbCurrencyKind}, {"PlayCount", info.wPlayCount},
                    {"PlayTime", info.dwPlayTime},         {"CreateTime", table.dwEndTime},  // of the record
                    {"BaseScore", info.lBaseScore},        {"ConsumeCount", info.lConsumeCount},
                    {"UserCount", table.players.size()},   {"UserScoreString", webPlayers(table)}};
}
