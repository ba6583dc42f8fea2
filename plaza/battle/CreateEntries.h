// The games and presets that the create page offers, and the choices that the phone remembers for each game.
#pragma once
#include "plaza/battle/CreateForm.h"
#include "plaza/lobby/BattleTags.h"

struct CreateEntry {
  int id = 0;  // the game kind
  std::vector<tagCreateOptionItem> optionInfo = {};
  BattleRecordConfig recordInfo = {};
  uint32_t dwConfigID = 0;  // the club preset that this entry shows
  int configIndex = 0;      // from 1, where a game has several presets
};
std::vector<CreateEntry> createEntries(const BattleCreateParam&, const BattleFrame&);

void rememberConfig(const tagCreateConfig&);
BattleRecordConfig rememberedConfig(int kind);
