#include "tools/evening/PrivateTableSteps.h"

#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "plaza/battle/view/BattleScoreLayer.h"
#include "plaza/table/view/DismissLayer.h"

bool launchVote(Evening& evening) {
  return evening.touch("the vote's button", evening.run.tap(TableControl::buttonTag(TableControl::Vote))) &&
         evening.reach(
             "vote-launch", [&] { return evening.table()->child<StartDismissLayer>(); }, 1) &&
         evening.touch("the vote's launch", evening.run.tap(StartDismissLayer::BT_CONFIRM)) &&
         evening.reach("vote", [&] { return evening.table()->child<DismissLayer>(); }, 5);
}

std::optional<BattleRecordItem> reachSummary(Evening& evening) {
  auto summary = [&] { return evening.table() ? evening.table()->child<BattleScoreLayer>() : nullptr; };
  if (evening.sheet() && !summary()) evening.run.tap(ScoreView::BT_GAME_CONTINUE);
  if (!evening.reach("private-summary", summary)) return {};
  return summary()->record();
}

std::optional<BattleRecordItem> playToSummary(Evening& evening) {
  while (evening.seat() && evening.seat()->table->kind->mayStart())
    if (!evening.playHand()) return {};
  return reachSummary(evening);
}

bool leaveSummary(Evening& evening, int page) {
  return evening.touch("the summary's way back", evening.run.tap(BattleScoreLayer::BT_BACK)) &&
         evening.reachPage("after-summary", page);
}
