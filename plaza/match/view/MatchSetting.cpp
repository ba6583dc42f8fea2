#include "plaza/match/view/MatchSetting.h"

#include "plaza/match/view/EndSheet.h"
#include "plaza/match/view/RoundSheet.h"
#include "plaza/user/MatchOption.h"
#include "plaza/user/ServerManage.h"

MatchSetting::MatchSetting(std::shared_ptr<const RunningMatch> match, MatchLayer state, const MatchOwner& owner)
    : Dialog({.back = BackKey::ToPage, .layer = Layers::Dialog - 1}), match_(std::move(match)) {  // under the table's questions
  if (state == MATCH_LAYER_WAITING || state == MATCH_LAYER_SUCCESS)
    sheet_ = &frame.add<RoundSheet>(*match_, state);
  else
    sheet_ = &frame.add<EndSheet>(*match_, state, owner);
  if (auto& chosen = ServerManage.MatchItem) frame.add<MatchTitle>(chosen->wKindID, chosen->szMatchName);
}

MatchSetting::MatchSetting(const MatchRecord& record) : Dialog({}) {
  sheet_ = &frame.add<EndSheet>(record, [this] { close(); });
  frame.add<MatchTitle>(record.wKindID, record.szMatchName);
}

void MatchSetting::UpdateRank() {
  bool ranked = match_ && match_->round() && !match_->roundIs(df::PROMOTE_MODE_FIXED_TABLE) && !match_->MathRankList.empty();
  if (ranked) sheet_->showRank(match_->MathRankList.front().wRankID);
}
