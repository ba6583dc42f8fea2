// Covers the table between the hands of a match and shows the player's state: waiting, promoted, out, or over.
// It also shows a finished match from the player's history.
#pragma once
#include "client/Dialog.h"
#include "plaza/match/MatchHistory.h"
#include "plaza/room/MatchFrameEngine.h"

class MatchSheet;

struct MatchOwner {  // what the buttons of the end sheets do
  std::function<void()> onExitGame, onMatchRevive;
};

class MatchSetting : public Dialog, public MatchEvents {
 public:
  enum { BT_AGAIN = 100, BT_REVIVE, BT_CLOSE };
  MatchSetting(std::shared_ptr<const RunningMatch>, MatchLayer, const MatchOwner&);
  explicit MatchSetting(const MatchRecord&);
  void UpdateRank();  // call after the match's ranking has changed

  // For a game that passes on what its room says of the sign-up; none of this edition does.
  void UpdateMatchNumber() override { UpdateMatchState(); }
  void UpdateUserMatchStatus() override { UpdateMatchState(); }
  void UpdateMatchStatus(uint8_t cbMatchStatus) override;

 private:
  void UpdateMatchState();  // builds the sheet afresh
  std::shared_ptr<const RunningMatch> match_;
  std::function<MatchSheet&()> build_;
  MatchSheet* sheet_ = nullptr;
};
