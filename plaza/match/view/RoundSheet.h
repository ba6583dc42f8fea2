// While the match goes on for the player: what he waits for or that he is promoted, his rank, and the plan of the rounds.
#pragma once
#include "plaza/match/view/MatchSheet.h"
#include "plaza/room/RunningMatch.h"

class RoundSheet : public MatchSheet {
 public:
  RoundSheet(const RunningMatch&, MatchLayer);

 private:
  void UpdateWaiting(const RunningMatch&);
  void UpdateRoundInfo(const RunningMatch&, const std::string& rank, const std::string& ofHowMany);
  void addPlan(const RunningMatch&);
  void addMarker(Point, const tagMatchRoundItem&, int roundsAhead);
};
