// Covers the table between the hands of a match and tells how it stands: waiting, promoted, out, or over.
// It also shows a finished match from the player's history.
#pragma once
#include "client/Dialog.h"
#include "plaza/match/MatchHistory.h"
#include "plaza/room/RunningMatch.h"

class MatchSheet;

struct MatchOwner {  // what the buttons of the end sheets do
  std::function<void()> onExitGame, onMatchRevive;
};

class MatchSetting : public Dialog {
 public:
  enum { BT_AGAIN = 100, BT_REVIVE, BT_CLOSE };
  MatchSetting(std::shared_ptr<const RunningMatch>, MatchLayer, const MatchOwner&);
  explicit MatchSetting(const MatchRecord&);
  void UpdateRank();  // a new ranking stands in the match's record

 private:
  std::shared_ptr<const RunningMatch> match_;
  MatchSheet* sheet_;
};
