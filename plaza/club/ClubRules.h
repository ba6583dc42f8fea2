// Rules and texts of the club pages, free of drawing.
#pragma once
#include <map>
#include <optional>
#include <string>

#include "plaza/link/club/ClubModel.h"
#include "plaza/user/BattleRecordItem.h"

std::string memberCount(const tagIMGroupProperty&);        // "48/200"
std::optional<int64_t> clubWealth(const tagIMGroupItem&);  // in the club's currency; none for a currency we do not know

struct ClubSettings {  // what the owner chooses; -1: not offered
  std::string introduction;
  int payType = -1, currencyKind = -1, battleMask = -1;
};
GroupChange settingsChange(const tagIMGroupItem&, const TeaHouseOption&, const ClubSettings&);  // only the blocks that differ

struct PresetRow {  // a preset as display texts
  uint32_t dwConfigID = 0;
  GroupBattleConfig config;
  std::string name, type, special;
};
std::vector<PresetRow> presetRows(const ClubPresets*);  // of games that the lobby lists, by game

// ---- What the device remembers of a club
struct RankType {
  int balanceType = 0;  // statistics: 1 by rooms, else by big wins
  int memberType = 2;   // members: 0 rooms created, 1 played, 2 last played, 3 joined
};
RankType loadRankType(uint32_t group);
void saveRankType(uint32_t group, RankType);

using WinnerScores = std::map<int, int64_t>;  // the least score of a big win, by game
bool saveWinnerScore(uint32_t group, const WinnerScores&);
WinnerScores loadWinnerScore(uint32_t group, const ClubPresets*);  // of listed games that the club has a preset for
