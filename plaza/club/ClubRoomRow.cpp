/*
 * Flattens club tables into rows and derives each row's state from its finished rounds and its
 * seats. Both lists are built by roomRows(), which drops unsupported games and applies the filter;
 * fastDeskRows() then removes the player's own table and sorts the rest.
 */
#include "plaza/club/ClubRoomRow.h"

#include <algorithm>

#include "client/GameListInfo.h"
#include "plaza/club/ClubRules.h"

ClubRoomRow::ClubRoomRow(const ClubTable& table) : TH_TableInfo(table) {
  // A table without these parameters keeps 0 finished rounds and no users, so it is Joinable if it
  // has seats at all.
  if (!table.tagTableParam) return;
  wFinishCount = table.tagTableParam->wFinishCount;
  tableUserList = table.tagTableParam->users;
}

ClubRoomRow::State ClubRoomRow::state() const {
  // Finished rounds outrank seats: after one round a table is Playing even with a free chair, and
  // a full table in its first round is still Full.
  return wFinishCount ? Playing : tableUserList.size() >= wPlayerCount ? Full : Joinable;
}

std::string ClubRoomRow::type() const {
  auto finished = cbSettleKind == df::SETTLE_KIND_COUNT ? std::to_string(wFinishCount) + "/" : "";
  return finished + settleText(cbSettleKind, dwPlayTime, wPlayCount);
}

static bool passes(const ClubRoomRow& row, RoomFilter filter) {
  // Full tables pass only under All.
  return filter == RoomFilter::All ||
         row.state() == (filter == RoomFilter::Playing ? ClubRoomRow::Playing : ClubRoomRow::Joinable);
}

ClubRoomRows roomRows(const ClubTables* tables, RoomFilter filter) {
  ClubRoomRows rows;
  if (!tables) return rows;
  for (auto& table : *tables)
    if (ClubRoomRow row(table); GameListInfo.isGameSupport(table.wKindID) && passes(row, filter)) rows.push_back(std::move(row));
  return rows;
}

bool entersOrLeaves(const ClubRoomRows& joinable, const ClubRoomRow& changed) {
  auto shown = std::ranges::find(joinable, changed.dwMappedNum, &ClubRoomRow::dwMappedNum);
  // A table that is not in the list matters only if it is Joinable now; a listed one matters once
  // its state differs from the listed row's.
  return shown == joinable.end() ? changed.state() == ClubRoomRow::Joinable : changed.state() != shown->state();
}

ClubRoomRows fastDeskRows(const ClubTables* tables, int playedKind, uint32_t ownGameID) {
  auto rows = roomRows(tables, RoomFilter::Joinable);
  auto own = std::ranges::find_if(
      rows, [&](auto& row) { return std::ranges::count(row.tableUserList, ownGameID, &tagTableUserItem::dwGameID); });
  if (own != rows.end()) rows.erase(own);
  // With std::greater, true comes before false and a later creation time before an earlier one.
  std::ranges::stable_sort(rows, std::greater(),
                           [&](auto& row) { return std::pair(row.wKindID == playedKind, row.dwCreateTime); });
  return rows;
}
