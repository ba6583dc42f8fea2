// Restores the table, without animation, for a player who sits down or reconnects.
#include <algorithm>

#include "floor/base/Log.h"
#include "game/sparrowkvmj/engine/TableEngine.h"

using namespace cmd;

// takeSeat() comes first because the record is read for me() and the seat arrays of a scene are
// indexed by it. A status other than free or playing, or a body that cannot be read, ends in
// leaveGame, and nothing is drawn.
void TableEngine::onScene(uint16_t status, const std::string& body) {
  if (!takeSeat()) return;
  queryUserInfo();
  if (status == GAME_SCENE_FREE) {
    auto scene = readRecord<FreeScene>(body);
    if (!scene) return leaveGame("桌子信息有误，请重新进入！");
    showFreeTable(*scene);
  } else if (status == GS_PLAYING) {
    auto scene = readFor<PlayScene>(me(), body);
    if (!scene) return leaveGame("桌子信息有误，请重新进入！");
    // The reset empties queue_, so it has to come before the two items are added, or they would be
    // lost with it.
    if (isMatchMode()) {
      cleanMatchSetting();
      resetGameEngine();
    }
    // The wait item goes in ahead of the scene, so the hand is drawn by startStatusPlay when its
    // turn comes and not necessarily before this method returns.
    queue_.add({AK_WaitUser});
    show({AK_StatusPlay, *scene});
  } else {
    say("TableEngine", "a scene for status", status);
    return leaveGame("桌子信息有误，请重新进入！");
  }
  // Stored before onUpdateUser(), so that followOwnStatus() finds no change there and does not
  // offer the start a second time.
  ownStatus_ = ownStatus();
  onUpdateUser();
}

void TableEngine::showFreeTable(const FreeScene& scene) {
  // The reset replaces table_ with a fresh model, so banker and trustee can be filled in only
  // after it.
  resetGameEngine();
  setGameStatus(GAME_SCENE_FREE);
  table_.m_wBankerUser = scene.wBankerUser;
  table_.m_bTrustee = scene.bTrustee[me()];
  m_lCellScore = scene.lCellScore;
  if (isMatchMode()) return view_->SetMatchFreeView();

  // offerStart() passes inviting_ on to the buttons, so it must be settled before the call at the
  // end.
  inviting_ = isBattleMode();
  if (!isBattleMode()) {
    view_->setCellScore(m_lCellScore);
    view_->setDeskNum(getTableID());
  } else {
    showBattleInfo();
  }
  offerStart();
}

uint8_t TableEngine::ownStatus() const {
  auto* self = getUserItem(me());
  return self ? self->cbUserStatus : uint8_t{df::US_NULL};
}

// Whoever sits gets the buttons and the clock; whoever is ready waits, and may still change the table.
void TableEngine::offerStart() {
  // A player who sits at an ordinary table gets both kinds of button and 20 seconds; when that
  // clock runs out, onEventGameClockInfo() leaves the table. Once he is ready the first kind goes,
  // the second stays and the clock is killed. A private table runs no start clock.
  bool sits = ownStatus() == df::US_SIT, ready = ownStatus() == df::US_READY, battle = isBattleMode();
  view_->showTableButtons(sits, (sits || ready) && !battle, inviting_);
  view_->showWait(ready ? waitForOthers() : GameClientView::WaitNone);
  if (ready || battle)
    killGameClock();
  else
    setGameClock(me(), IDI_GAME_START, TIME_GAME_START);
}

bool TableEngine::isFreeTable() const {
  // The status alone is not enough: onSubGameEnd() sets it to free at once, while the end of the
  // hand may still be waiting in queue_ or its score sheet be open.
  return !isMatchMode() && !isVideoMode() && getGameStatus() == GAME_SCENE_FREE && queue_.empty() && !view_->scoreSheetOpen();
}

void TableEngine::followOwnStatus() {
  // Without a stored status there has been no scene yet, and changes are ignored. Later a new
  // status is remembered even if the table is not free, so the change is not acted on afterwards.
  if (!ownStatus_ || *ownStatus_ == ownStatus()) return;
  ownStatus_ = ownStatus();
  if (isFreeTable() && (ownStatus_ == df::US_SIT || ownStatus_ == df::US_READY)) offerStart();
}

void TableEngine::onRefused() {
  if (isFreeTable()) offerStart();
}

// ---- A hand that runs

Ending TableEngine::startStatusPlay(PlayScene& scene) {
  setGameStatus(GS_PLAYING);
  m_lCellScore = scene.lCellScore;
  // Order matters here: restoreSeat() fills the won cards that restoreOwn() checks and the piles
  // and melds that restoreSeen() counts, and drawTable() then reads all of it from the model.
  for (Chair c = 0; c < PLAYER_COUNT; ++c) restoreSeat(scene, c);
  restoreOwn(scene);
  restoreSeen();

  if (!isBattleMode()) {
    view_->setCellScore(m_lCellScore);
    view_->setDeskNum(getTableID());
  } else {
    showBattleInfo();
  }
  view_->showTableButtons(false);
  view_->moveToPlay();
  drawTable();
  // With no discard open the chair is out of range, switchViewChairID() answers INVALID_CHAIR and
  // no marker is placed.
  if (int view = switchViewChairID(scene.wOutCardUser); view != INVALID_CHAIR) {
    view_->m_OutCard->setOutCard(view == table::OwnSeat ? 0 : view, scene.cbOutCardData);
    view_->placeDiscardMarker(view);
  }
  restoreTurn();

  if (!table_.m_cbChiHuCard[me()]) {
    view_->onSetTrusteeFlag(table::OwnSeat, table_.m_bTrustee);
    onFanAnalysis(true);
    onUpdateFanTips();
  }
  bool anyWon = table_.anyHandLaid();
  view_->changeBackGround(anyWon ? Daylight::Dusk : Daylight::Day);
  playMusic(anyWon ? "sound/game_playing_2.wav" : "sound/game_playing_1.wav");
  return {};
}

void TableEngine::restoreSeat(const PlayScene& scene, Chair c) {
  auto& melds = scene.WeaveItemArray[c];
  auto& pile = scene.cbDiscardCard[c];
  auto& hand = scene.cbCardData[c];
  CardData won = scene.cbChiHuCardData[c];
  table_.m_WeaveItemArray[c].assign(melds.begin(), melds.begin() + scene.cbWeaveCount[c]);
  table_.m_cbDiscard[c].assign(pile.begin(), pile.begin() + scene.cbDiscardCount[c]);
  // The open discard goes on top of the pile, where takeDiscard() looks for it if it is claimed or
  // won later.
  if (scene.wOutCardUser == c) table_.layDiscard(c, scene.cbOutCardData);
  table_.m_cbChiHuCard[c] = won;
  table_.m_dwUserHuKind[c] = scene.wUserHuKind[c];
  table_.m_bBaoHuFlag[c] = scene.bUserBaoFlag[c] == 1;
  if (won) table_.laid[c] = LaidHand{withoutFirst({hand.begin(), hand.begin() + scene.cbCardCount[c]}, won), won};
  // A meld takes three cards from the count, a gang too. With two melds this gives MAX_COUNT - 7,
  // and one more for the player whose turn it is. Only winners and the own player have their count
  // taken from the scene.
  int between = MAX_COUNT - 1 - 3 * scene.cbWeaveCount[c];
  table_.m_cbCardCount[c] = won || isMe(c) ? scene.cbCardCount[c] : between + (scene.wCurrentUser == c);
}

void TableEngine::restoreOwn(const PlayScene& scene) {
  table_.m_wBankerUser = scene.wBankerUser;
  table_.m_wCurrentUser = scene.wCurrentUser;
  table_.m_wCurrBaoUser = scene.wCurrBaoUser;
  table_.m_cbLeftCardCount = scene.cbLeftCardCount;
  table_.m_cbActionMask = scene.cbActionMask;
  table_.m_cbActionCard = scene.cbActionCard;
  table_.m_bTrustee = scene.bSelfTrustee == 1;
  NoGangInfo banned{scene.cbNoGangCard};
  // The step is called directly, outside the queue, so the banned cards are in the model before
  // the hand is analysed.
  startNoGangCard(banned);
  // A winner's cards are in laid already; the playable hand stays out of it.
  if (table_.m_cbChiHuCard[me()]) return;
  auto& cards = scene.cbCardData[me()];
  GameLogic::SwitchToCardIndex({cards.begin(), cards.begin() + scene.cbCardCount[me()]}, table_.m_cbCardIndex);
  if (isMe(scene.wCurrentUser)) table_.m_cbSendCardData = scene.cbSendCardData;
}

void TableEngine::restoreSeen() {
  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    // A discard counts once, a pung three times, a gang four times. A pung whose fourth card was
    // discarded gives 3 + 1 = 4, the limit that add() keeps.
    for (CardData card : table_.m_cbDiscard[c]) TableModel::add(table_.m_cbDisCard, card, 1);
    for (auto& meld : table_.m_WeaveItemArray[c]) TableModel::add(table_.m_cbDisCard, meld.cbCenterCard, meld.isGang() ? 4 : 3);
    TableModel::add(table_.m_cbDisCard, table_.m_cbChiHuCard[c], 1);
  }
}

// Whose turn it is, and what the own player is asked.
void TableEngine::restoreTurn() {
  Chair current = table_.m_wCurrentUser, reporter = table_.m_wCurrBaoUser;
  view_->m_HandCard->setPositively(false);
  // An open report goes before any turn: askForReport() sets its own clock, and the hand stays
  // locked.
  if (reporter != INVALID_CHAIR) return askForReport(reporter);
  if (table_.m_cbActionMask)
    offer(table_.m_cbActionMask);
  else if (isMe(current))
    unlockHand();
  view_->m_ClockView->visible = true;
  // While claims on a discard are open nobody has the turn; if the own player has an offer, the
  // clock runs for him.
  operateClock(current == INVALID_CHAIR && table_.m_cbActionMask ? me() : current);
}
