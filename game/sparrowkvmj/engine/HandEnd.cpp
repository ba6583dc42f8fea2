// The end of a hand: all cards lie open, then the score sheet, then the next hand.
#include "game/sparrowkvmj/engine/EndRows.h"
#include "game/sparrowkvmj/engine/TableEngine.h"
#include "plaza/media/VoiceControl.h"

using namespace cmd;

static LaidHand lastHand(const GameEnd& end, std::size_t c, CardData won) {
  std::vector<CardData> cards(end.cbCardData[c].begin(), end.cbCardData[c].begin() + end.cbCardCount[c]);
  if (won) return {withoutFirst(std::move(cards), won), won};
  if (cards.size() < MAX_COUNT) return {std::move(cards), 0};
  CardData apart = cards.back();
  cards.pop_back();
  return {std::move(cards), apart};
}

Ending TableEngine::startGameEnd(GameEnd& end) {
  playSound("sound/ak_game_end.wav");
  killGameClock();
  closeOffer();
  table_.noOffer();
  table_.m_wCurrentUser = table_.m_wCurrBaoUser = INVALID_CHAIR;
  table_.m_bTrustee = table_.m_bLockTrustee = false;
  view_->onSetTrusteeFlag(INVALID_CHAIR);
  view_->showTipsButton(false);
  onCloseFanTips();

  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    table_.laid[c] = lastHand(end, c, table_.m_cbChiHuCard[c]);
    view_->setTableMask(switchViewChairID(c), false);
    drawHand(c);
  }
  return {Ending::Ends, 2};
}

void TableEngine::finishGameEnd(GameEnd& end) {
  bool battle = isBattleMode(), match = isMatchMode();
  VoiceControl.playMusic("sound/background.mp3");
  view_->showTableButtons(!match, !match && !battle);
  EndInfo info;
  info.bBattle = battle;
  info.bMatch = match;
  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    auto& row = info.rows[switchViewChairID(c)] = endRow(end, table_, m_lCellScore, c);
    std::tie(row.dwUserID, row.szNickName) = m_UserRecord[c];
  }
  view_->showScoreView(info);
  setGameClock(me(), match ? IDI_DLEAY_MATCH : IDI_GAME_START, match ? TIME_DLEAY_MATCH : TIME_GAME_START);
}

// ---- Matches: their results wait until the score sheet has gone

Ending TableEngine::startMatchSetting(PlainAction&) {
  if (view_->scoreSheetOpen()) return {Ending::Held};
  if (isMatchMode()) showMatchSetting(false);
  return {};
}

Ending TableEngine::updateMatchSettingRank(PlainAction&) {
  if (isMatchMode()) showMatchSetting(true);
  return {};
}
