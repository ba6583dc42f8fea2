// At a private table, by touch. PrivateRoomSteps.h leads there.
#pragma once
#include "client/df.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/user/BattleRecordItem.h"
#include "tools/evening/Evening.h"

bool launchVote(Evening&);                                // ends with the vote on the screen
std::optional<BattleRecordItem> reachSummary(Evening&);   // through the last score sheet, if one is shown
std::optional<BattleRecordItem> playToSummary(Evening&);  // all hands that are left
bool leaveSummary(Evening&, int page = df::SCENE_GAMELIST);
