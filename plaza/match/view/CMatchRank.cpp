/*
 * Fills the popup's ranking, prize and rule tabs for a match in progress. The ranking is read from
 * the shared running match each time its tab is shown, while prizes and rules come from the copied
 * option.
 */
#include "plaza/match/view/CMatchRank.h"

CMatchRank::CMatchRank(const MatchOption& option, std::shared_ptr<const RunningMatch> match)
    : MatchPopup(option.szMatchName), option_(option), match_(std::move(match)) {
  addTabs("ui/match_rank_tab_", CBT_RANK, CBT_RANK);
}

static std::vector<RankPane::Line> linesOf(const std::vector<tagMatchRankItem>& rows) {
  std::vector<RankPane::Line> lines;
  for (auto& row : rows) {
    int place = int(lines.size());  // the player's own row comes before the first place
    // The last two values are the place, kept only up to 3, and the mark of the player's own row:
    // index 0 gives 0 and true, index 2 gives 2 and false, index 4 gives 0 and false.
    lines.push_back(
        {row.wRankID, row.szNickName, row.dwGameID, std::to_string(row.lMatchScore) + " 分", place <= 3 ? place : 0, !place});
  }
  return lines;
}

void CMatchRank::showTab() {
  static constexpr Size View{PaneWidth, 410};
  if (select_ == CBT_RANK) pane_.add<RankPane>(PaneTop, View, "分数").show(linesOf(match_->MathRankList));
  if (select_ == CBT_AWARD) pane_.add<RewardPane>(PaneTop, View, option_, RewardPane::ForTopRanks);
  if (select_ == CBT_RULE) pane_.add<RulePane>(PaneTop, View, option_.dwMatchID);
}
