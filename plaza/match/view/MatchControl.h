// A match at the table: the ranking button, the overlay between hands, and leaving when it is over.
#pragma once
#include "floor/stage/Timer.h"
#include "plaza/room/MatchFrameEngine.h"
#include "plaza/table/view/TableControl.h"

struct MatchGame;

class MatchControl : public TableControl, public MatchEvents {
 public:
  static bool wanted(GameModel&);
  explicit MatchControl(GameModel&);

  // Called by the game once its animations have ended.
  void ShowMatchSetting(bool onlyRank);
  void CleanMatchSetting();

 private:
  void onEventMatchRound(const Match& match) override { match_ = match; }
  void onEventMatchData(const Match&) override;
  void onEventMatchWait(const Match& match) override { report(match, MATCH_LAYER_WAITING); }
  void onEventMatchPromote(const Match& match) override { report(match, MATCH_LAYER_SUCCESS); }
  void onEventMatchEliminate(const Match& match) override { report(match, MATCH_LAYER_FAILED); }
  void onEventMatchResult(const Match& match) override { report(match, MATCH_LAYER_END); }
  void onEventMatchWaitUpdateRank() override;
  void report(const Match&, MatchLayer);

  void onEnterTable() override { answerTimeout_.stop(); }
  void onDownloadInfo(uint32_t match) override;
  bool onKeyBack() override;
  void onExitRoom() override { m_MatchEndClock.stop(); }
  void onShowMatchRankMedal();
  void onMatchRevive();

  MatchGame* game_;  // none: this game shows nothing of matches
  Match match_;
  Timer m_MatchEndClock;
};
