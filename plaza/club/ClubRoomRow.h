// One club table as the lists and the room detail show it.
#pragma once
#include <string>

#include "plaza/link/club/ClubModel.h"

struct ClubRoomRow : TH_TableInfo {
  enum State { Playing, Full, Joinable };
  uint16_t wFinishCount = 0;
  std::vector<tagTableUserItem> tableUserList;  // in the order of arrival, not by chair

  ClubRoomRow() = default;
  explicit ClubRoomRow(const ClubTable&);
  State state() const;
  std::string type() const;  // "2/8局", "60分钟"
};
using ClubRoomRows = std::vector<ClubRoomRow>;

enum class RoomFilter { All, Playing, Joinable };
ClubRoomRows roomRows(const ClubTables*, RoomFilter);  // only of games that this device offers
// After somebody sat down or stood up: does the table enter or leave a list of joinable ones?
bool entersOrLeaves(const ClubRoomRows& joinable, const ClubRoomRow& changed);

// Where a seated player may move: joinable tables without his own, those of his game first, then the newest first.
ClubRoomRows fastDeskRows(const ClubTables*, int playedKind, uint32_t ownGameID);
