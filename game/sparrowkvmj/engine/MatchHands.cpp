// The mahjong table in a match: its strip of the round's rules, and the overlay between hands.
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/match/view/MatchControl.h"

void GameClientEngine::setMatchInfo(const RunningMatch& match) {
  auto* round = match.round();
  if (!round || !match.MatchScore) return view_->setMatchInfo(nullptr);
  auto& score = *match.MatchScore;
  MatchRoundInfo info{score.wPlayCount + 1, round->wPlayCount,    score.lBaseScore, score.lEliminateScore,
                      round->wPromoteCount, round->cbPromoteMode, match.lastRound()};
  view_->setMatchInfo(&info);
}

void GameClientEngine::showMatchSetting(bool onlyRank) {
  if (auto* match = control<MatchControl>()) match->ShowMatchSetting(onlyRank);
}

void GameClientEngine::cleanMatchSetting() {
  if (auto* match = control<MatchControl>()) match->CleanMatchSetting();
}
