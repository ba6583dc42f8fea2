// Tags of the private rooms' pages whose arguments are records. They are kept out of SceneTags.h, which many pages include.
#pragma once
#include <map>

#include "plaza/lobby/Dialogs.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/user/BattleRecordItem.h"
#include "wire/ClubRecords.h"

class CTeaHouseFrame;

struct BattleCreateParam {                                                          // only a club passes one
  enum Mode { Normal, MODE_TH_SET, MODE_TH_MODIFY, MODE_TH_CREATE } mode = Normal;  // a new preset, a changed one, a club table
  CTeaHouseFrame* frame = nullptr;
  uint32_t dwGroupID = 0;
  std::map<uint32_t, tagCreateConfig> battleConfig = {};  // by dwConfigID: the one preset to change, or all to choose from
};
inline constexpr SceneTag<BattleCreateParam> SCENE_BATTLE_CREATE{df::SCENE_BATTLE_CREATE};

// The summary of a private table is a page of the lobby, and is also shown over the table after its last hand.
struct BattleScoreArgs {
  BattleRecordItem record;
  Reply<> close;  // the player wants to leave
};
inline constexpr SceneTag<BattleRecordItem> SCENE_BATTLE_SCORE{df::SCENE_BATTLE_SCORE};
inline constexpr DialogTag<BattleScoreArgs> BATTLE_SCORE{"BattleScoreLayer"};
