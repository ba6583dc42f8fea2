// What a game's page does for a match that is played at its table.
#pragma once

struct RunningMatch;

struct MatchGame {
  virtual ~MatchGame() = default;
  virtual void setMatchInfo(const RunningMatch&) = 0;  // the stakes of the next hand have arrived
  // The overlay has to change. Once the table's animations have ended, the game calls MatchControl::ShowMatchSetting.
  virtual void onSubMatchResult(bool onlyRank) = 0;
};
