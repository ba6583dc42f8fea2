// One private table from its creation to its result: terms, players and hands.
#pragma once
#include <map>
#include <vector>

#include "wire/GatewayRecords.h"
#include "wire/RoomRecords.h"

struct PlayedHand {
  uint32_t dwVideoNumber = 0, dwPlayBackCode = 0;  // both name its replay; the code has six digits
  uint32_t dwEndTime = 0;
  std::map<uint32_t, int64_t> scores;  // by user
  void keep(auto& io) { io("video", dwVideoNumber, "code", dwPlayBackCode, "ended", dwEndTime, "scores", scores); }
};

struct PrivateTable {
  TH_TableInfo info;
  std::vector<uint8_t> options;
  uint32_t dwConfigID = 0;  // the club's preset
  uint32_t dwStartTime = 0, dwEndTime = 0;
  uint32_t dwRecordID = 0;             // its number among the results
  std::vector<UserScoreItem> players;  // in the order of their chairs, with the running score
  std::vector<PlayedHand> hands;
  std::vector<uint32_t> payers;  // who has paid info.lConsumeCount
  void keep(auto& io) {
    io("info", info, "options", options, "preset", dwConfigID, "started", dwStartTime, "ended", dwEndTime);
    io("record", dwRecordID, "players", players, "hands", hands, "payers", payers);
  }

  bool begun() const { return dwStartTime; }
  bool timed() const { return info.cbSettleKind == df::SETTLE_KIND_TIME; }
  bool playedOut() const;
  uint32_t elapsed() const;  // seconds since the first hand began
  const UserScoreItem* player(uint32_t dwUserID) const;

  TH_TableParam progress() const;  // the gateway's record
  TableParam terms() const;        // the room's record
  std::vector<TableGradeItem> grades() const;
};

tagTableUserItem tableUser(const UserScoreItem&);
