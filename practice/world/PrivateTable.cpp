/*
 * Answers questions about one private table from its own fields: its progress, its players and the
 * records that the gateway and the room need. Nothing here changes the table.
 */
#include "practice/world/PrivateTable.h"

#include <algorithm>

#include "practice/world/World.h"

bool PrivateTable::playedOut() const { return timed() ? elapsed() >= info.dwPlayTime : hands.size() >= info.wPlayCount; }

// The start is the lower bound for the clock: if the clock were set back, the unsigned difference
// would wrap to a huge number and end a timed table at once.
uint32_t PrivateTable::elapsed() const { return begun() ? std::max(World::now(), dwStartTime) - dwStartTime : 0; }

// The pointer leads into players and is good only until somebody is seated or unseated.
const UserScoreItem* PrivateTable::player(uint32_t dwUserID) const {
  auto found = std::ranges::find(players, dwUserID, &UserScoreItem::dwUserID);
  return found == players.end() ? nullptr : &*found;
}

TH_TableParam PrivateTable::progress() const {
  TH_TableParam param{info.dwMappedNum, uint16_t(hands.size()), elapsed(), {}};
  std::ranges::transform(players, std::back_inserter(param.users), tableUser);
  return param;
}

TableParam PrivateTable::terms() const {
  return {info.dwOwnerID,         info.dwMappedNum, info.cbSettleKind, info.wPlayCount,
          uint16_t(hands.size()), info.dwPlayTime,  elapsed()};
}

std::vector<TableGradeItem> PrivateTable::grades() const {
  std::vector<TableGradeItem> rows;
  for (auto& one : players) rows.push_back({one.wChairID, one.dwUserID, one.lScore, one.szNickName});
  return rows;
}

tagTableUserItem tableUser(const UserScoreItem& player) {
  return {player.wFaceID, player.wChairID, player.dwUserID, player.dwGameID, player.dwCustomID, player.szNickName};
}
