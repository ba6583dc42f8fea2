/*
 * Connects the room's match events with the table and its overlays. An event stores the match, and
 * for a result also its layer state, before the game is told; ShowMatchSetting() builds the
 * overlay from what is stored. The control also keeps two timers, one that leaves the table after
 * a final result and one that waits for the answer to a revival.
 */
#include "plaza/match/view/MatchControl.h"

#include "floor/widget/Toast.h"
#include "plaza/match/MatchGame.h"
#include "plaza/match/view/CMatchRank.h"
#include "plaza/match/view/MatchSetting.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/user/ServerManage.h"

static constexpr double EndSheetTime = 20;

bool MatchControl::wanted(GameModel& table) { return table.isMatchMode() && !table.isVideoMode(); }

// game_ is null when the table is not a MatchGame, hence the check before each use.
MatchControl::MatchControl(GameModel& table) : TableControl(table), game_(dynamic_cast<MatchGame*>(&table)) {
  addButton(MatchRank, {"ui/round_rank_0", "ui/round_rank_1", {50, 640}}, [this] { onShowMatchRankMedal(); });
}

// ---- The room's events

void MatchControl::onEventMatchData(const Match& match) {
  match_ = match;
  if (game_) game_->setMatchInfo(*match);
}

void MatchControl::report(const Match& match, MatchLayer state) {
  match_ = match;
  match_->wLayerstatus = state;
  if (link_.part<MatchFrameEngine>().ended()) table_.dismissPopWait();  // the link has closed, so no answer will end the wait
  if (game_) game_->onSubMatchResult(false);
}

void MatchControl::onEventMatchWaitUpdateRank() {
  if (game_) game_->onSubMatchResult(true);
}

// ---- The overlay

void MatchControl::ShowMatchSetting(bool onlyRank) {
  if (onlyRank) {
    if (auto* overlay = table_.child<MatchSetting>()) overlay->UpdateRank();
    return;
  }
  // The old overlay and both timers go first, so that a repeated call leaves one overlay and no
  // stale countdown, even if there is no state to show.
  CleanMatchSetting();
  if (!match_ || !match_->wLayerstatus) return;
  auto state = *match_->wLayerstatus;
  auto leave = [this] { table_.onExitGame(); };
  table_.add<MatchSetting>(match_, state, MatchOwner{leave, [this] { onMatchRevive(); }});
  bool judged = link_.part<MatchFrameEngine>().ended() || match_->MatchEliminate.bEnableRevive;  // else only his status is known
  // The player is taken out after 20 seconds, but only once the result is judged: a bare status
  // might still change.
  if (judged && (state == MATCH_LAYER_FAILED || state == MATCH_LAYER_END)) m_MatchEndClock.after(EndSheetTime, leave);
  if (auto* ranking = table_.child<CMatchRank>()) ranking->remove();
}

void MatchControl::CleanMatchSetting() {
  m_MatchEndClock.stop();
  answerTimeout_.stop();
  if (auto* overlay = table_.child<MatchSetting>()) overlay->remove();
}

void MatchControl::onMatchRevive() {
  table_.sendSocketDataEx({df::MDM_GR_MATCH, df::SUB_GR_MATCH_REVIVE, match_->id});
  // The table must not be left automatically while the answer is awaited. If none comes in time,
  // only a toast appears and the end clock stays stopped.
  m_MatchEndClock.stop();
  answerTimeout_.after(BaseFrame::AnswerTime, [this] { showToast(&table_, "当前网络超时，未能确认是否复活。", 2); });
}

bool MatchControl::onKeyBack() {
  // Without a running end clock the key is not handled here.
  if (!m_MatchEndClock.running()) return false;
  table_.onExitGame();  // the sheet would soon leave by itself: there is nothing to ask
  return true;
}

// ---- The ranking

void MatchControl::onShowMatchRankMedal() {
  // The popup copies the option, or an empty one if no match was chosen, but shares match_, so it
  // can't open before match data has arrived.
  if (match_) table_.add<CMatchRank>(ServerManage.MatchItem ? *ServerManage.MatchItem : MatchOption(), match_);
}

void MatchControl::onDownloadInfo(uint32_t) {
  if (auto* ranking = table_.child<CMatchRank>()) ranking->onDownloadInfo();
}

static const bool known = registerTableControl<MatchControl>(TableControl::MatchRank);
