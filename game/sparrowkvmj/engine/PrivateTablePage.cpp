// What the mahjong's page does at a private table: its terms on the strip, the players' distances, and the summary at the end.
#include "floor/widget/Modal.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/lobby/BattleTags.h"
#include "plaza/table/view/DistanceControl.h"

const BattleParam* GameClientEngine::getBattleParam() const { return link().part<PrivateTableLink>().getBattleParam(); }

uint32_t GameClientEngine::getOwnerID() const { return getBattleParam() ? getBattleParam()->dwOwnerID : 0; }

void GameClientEngine::showBattleInfo() {
  if (auto* terms = getBattleParam()) view_->setBattleInfo(m_lCellScore, *terms);
}

void GameClientEngine::onEventTableParam(const TableParam&) {
  showBattleInfo();
  onUpdateUser();
}

void GameClientEngine::onShowGameGps(int) {
  if (auto* distances = control<DistanceControl>()) distances->onShowGameGps();
}

void GameClientEngine::onEventBattleResult(const BattleRecordItem& result) {
  m_BattleResult = result;
  m_BattleResult->lBaseScore = m_lCellScore;
  if (idle()) onQueueEmpty();
}

// The summary waits until the table has shown everything. Over a score sheet it waits for the sheet's continue button.
void GameClientEngine::onQueueEmpty() {
  if (!view_->scoreSheetOpen()) showBattleResult();
}

bool GameClientEngine::showBattleResult() {
  if (m_BattleResult && !child(BATTLE_RESULT)) {
    killGameClock();  // a vote may have ended the table in somebody's turn
    setGameStatus(cmd::GAME_SCENE_FREE);
    Dialogs::open(*this, BATTLE_SCORE, {*m_BattleResult, bind([this] { onExitGame(); })},
                  at(0, 0, BottomLeft).tagged(BATTLE_RESULT).above(Layers::Dialog));
  }
  return m_BattleResult.has_value();
}
