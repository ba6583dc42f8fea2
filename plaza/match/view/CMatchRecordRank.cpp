/*
 * Requests the final ranking of one finished match while the popup is being built, then turns the
 * answer into lines for its single pane. A refusal shows the server's message and puts the pane
 * into its failure state.
 */
#include "plaza/match/view/CMatchRecordRank.h"

#include "client/Text.h"
#include "floor/widget/Toast.h"
#include "plaza/lobby/Ask.h"

CMatchRecordRank::CMatchRecordRank(const MatchRecord& record)
    : MatchPopup(record.szMatchName), ranks_(pane_.add<RankPane>(at(500, 535, Top), Size{PaneWidth, 476}, "奖励")) {
  auto refused = [this](const funex::WebResult& answer) {
    showToast(nullptr, answer.Message);
    ranks_.showFailure();
  };
  ask(*this, GetMatchRank(record.szMatchNo), [this](auto& answer) { show(readMatchRank(answer.Data)); }, {.failed = refused});
}

void CMatchRecordRank::show(const std::vector<MatchRecordRank>& rows) {
  std::vector<RankPane::Line> lines;
  // The last value follows the rank that was sent, not the row's position, so rank 3 passes 3 and
  // rank 4 passes 0.
  for (auto& row : rows)
    lines.push_back(
        {row.wRankID, row.szNickName, row.dwGameID, textOr(row.szRewardEntity, "无"), row.wRankID <= 3 ? row.wRankID : 0});
  ranks_.show(std::move(lines));
}
