// The match being played: its plan, and the latest message of each kind from the room.
#pragma once
#include <optional>

#include "wire/MatchRecords.h"

enum MatchLayer { MATCH_LAYER_WAITING = 1, MATCH_LAYER_SUCCESS, MATCH_LAYER_FAILED, MATCH_LAYER_END, MATCH_LAYER_RECORD };

struct RunningMatch : MS_MatchData {
  explicit RunningMatch(const MS_MatchData& plan = {}) : MS_MatchData(plan), wCurrRoundID(plan.wRoundID) {}

  uint16_t wCurrRoundID;
  MS_MatchWait MatchWait;
  std::optional<MS_MatchScore> MatchScore;
  MS_MatchPromote MatchPromote;
  MS_MatchEliminate MatchEliminate;
  MS_MatchResult MatchResult;
  std::vector<tagMatchRankItem> MathRankList;  // the own row first, then all rows in their order
  std::optional<MatchLayer> wLayerstatus;      // what the player is to be shown between two hands

  const tagMatchRoundItem* round() const {  // nullptr: the current round is not in the plan
    return wCurrRoundID >= 1 && wCurrRoundID <= MatchRoundList.size() ? &MatchRoundList[wCurrRoundID - 1U] : nullptr;
  }
  bool roundIs(df::PromoteMode mode) const { return round() && round()->cbPromoteMode == mode; }
  bool lastRound() const { return wCurrRoundID == wRoundCount; }
  int revivesLeft() const { return MatchData.cbReviveTimes - MatchEliminate.cbReviveTimes; }
  bool offersRevive() const { return cbMatchType == df::MATCH_TYPE_LOCKTIME && MatchEliminate.bEnableRevive && revivesLeft(); }
};
