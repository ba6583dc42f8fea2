/*
 * Keeps one sheet at a time on the overlay and replaces it whole when the match's state may have
 * changed. The constructors store in build_ how to make the sheet, and UpdateMatchState() removes
 * the old one and calls it. Only a changed rank is written into the standing sheet.
 */
#include "plaza/match/view/MatchSetting.h"

#include "plaza/match/view/EndSheet.h"
#include "plaza/match/view/RoundSheet.h"
#include "plaza/user/MatchOption.h"
#include "plaza/user/ServerManage.h"

MatchSetting::MatchSetting(std::shared_ptr<const RunningMatch> match, MatchLayer state, const MatchOwner& owner)
    : Dialog({.back = BackKey::ToPage, .layer = Layers::Dialog - 1}), match_(std::move(match)) {  // under the table's questions
  // State and owner are copied because build_ is called again long after the constructor. The
  // state is fixed with them, so a rebuilt sheet shows newer data of the same state.
  build_ = [this, state, owner]() -> MatchSheet& {
    if (state == MATCH_LAYER_WAITING || state == MATCH_LAYER_SUCCESS) return frame.add<RoundSheet>(*match_, state);
    return frame.add<EndSheet>(*match_, state, owner);
  };
  UpdateMatchState();
  if (auto& chosen = ServerManage.MatchItem) frame.add<MatchTitle>(chosen->wKindID, chosen->szMatchName);
}

MatchSetting::MatchSetting(const MatchRecord& record) : Dialog({}) {
  build_ = [this, record]() -> MatchSheet& { return frame.add<EndSheet>(record, [this] { close(); }); };
  UpdateMatchState();
  frame.add<MatchTitle>(record.wKindID, record.szMatchName);
}

void MatchSetting::UpdateMatchState() {
  if (sheet_) sheet_->remove();
  sheet_ = &build_();
}

void MatchSetting::UpdateMatchStatus(uint8_t cbMatchStatus) {
  if (auto& chosen = ServerManage.MatchItem) chosen->cbMatchStatus = cbMatchStatus;
  UpdateMatchState();
}

void MatchSetting::UpdateRank() {
  // match_ is null for a dialog made from a record. At fixed tables the sheet shows the rank at
  // the table, which the ranking list must not overwrite.
  bool ranked = match_ && match_->round() && !match_->roundIs(df::PROMOTE_MODE_FIXED_TABLE) && !match_->MathRankList.empty();
  if (ranked) sheet_->showRank(match_->MathRankList.front().wRankID);
}
