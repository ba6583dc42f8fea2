// What a game's page does for a match that is played at its table.
#pragma once

struct RunningMatch;

struct MatchGame {
  virtual ~MatchGame() = default;
  virtual void setMatchInfo(const RunningMatch&) = 0;  // the stakes of the next hand have come
  // There is news for the overlay. When nothing moves on the table any more, the game calls MatchControl::ShowMatchSetting.
  virtual void onSubMatchResult(bool onlyRank) = 0;
};
