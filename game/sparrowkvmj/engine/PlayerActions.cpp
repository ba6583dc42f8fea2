// What the player does: each touch sends one request at most, and the table answers at once without waiting for the server.
#include <algorithm>

#include "game/sparrowkvmj/engine/TableEngine.h"

using namespace cmd;

// ---- Discards

bool TableEngine::mayDiscard() const {
  auto cards = GameLogic::GetCardCount(table_.m_cbCardIndex) + 3 * int(table_.m_WeaveItemArray[me()].size());
  return isMe(table_.m_wCurrentUser) || (cards == MAX_COUNT && view_->m_HandCard->getCurCard());
}

void TableEngine::onOutCard(CardData card, int slot) { discard(card, slot, 0); }

void TableEngine::discard(CardData card, int slot, uint8_t special) {
  if (table_.m_bTrustee || table_.m_wCurrBaoUser != INVALID_CHAIR) return;
  if (!mayDiscard() || !GameLogic::held(table_.m_cbCardIndex, card)) return;
  killGameClock();
  view_->m_HandCard->setPositively(false);
  request(OutCardRequest{card, special});
  show({AK_OutCard, DiscardAction{{0, me(), card}, slot, special}});
}

// A reported hand lets go what it draws; whoever cannot is played for.
void TableEngine::autoDiscard() {
  auto cards = GameLogic::SwitchToCardData(table_.m_cbCardIndex);
  CardData card = view_->m_HandCard->getCurCard();
  if (!card && !cards.empty()) card = cards.front();
  if (GameLogic::held(table_.m_cbCardIndex, card))
    discard(card, table::Drawn, 0);
  else
    onTrustee(true);
}

// ---- Offers

void TableEngine::onUserAction(uint8_t code) {
  if (table_.m_bTrustee) return;
  view_->setOperateNotify();
  if (code == WIK_BAO_HU) return onBaoHuAction(true);
  if (code == WIK_NULL) return isMe(table_.m_wCurrBaoUser) ? onBaoHuAction(false) : passOffer();
  if (!(code & table_.m_cbActionMask)) return;
  if (code == WIK_CHI_HU) return decide({WIK_CHI_HU, 0, 0, {}});
  choose(getSelectCardInfo(code, own(), table_.m_cbActionCard, isMe(table_.m_wCurrentUser)));
}

void TableEngine::passOffer() {
  bool mine = isMe(table_.m_wCurrentUser);
  table_.noOffer();
  view_->onEventUserAction();
  if (table_.m_wCurrentUser == INVALID_CHAIR) {
    killGameClock();
    request(OperateCardRequest{});
  } else if (mine && table_.m_bBaoHuFlag[me()]) {
    autoDiscard();
  } else {
    view_->m_HandCard->setPositively(true);  // the next request is the discard
  }
}

// One way to do it is no question; several are shown; none leaves the offer as it was.
void TableEngine::choose(std::vector<SelectCardInfo> ways) {
  if (ways.size() == 1) return onOperateSelected(ways.front());
  if (ways.empty()) view_->setOperateNotify(isMe(table_.m_wCurrBaoUser) ? WIK_BAO_HU : table_.m_cbActionMask);
  view_->onEventUserAction(std::move(ways));
}

void TableEngine::onOperateSelected(const SelectCardInfo& way) {
  if (!table_.m_bTrustee) decide(way);
}

// The way is a copy: the picker that offered it is closed here.
void TableEngine::decide(SelectCardInfo way) {
  auto& [code, card, count, cards] = way;
  killGameClock();
  view_->m_HandCard->setPositively(false);
  view_->onEventUserAction();
  if (code == WIK_JIA_GANG) return discard(card, table::Drawn, OUT_CARD_JIA_GANG);
  table_.m_wCurrentUser = INVALID_CHAIR;
  table_.noOffer();
  if (code == WIK_BAO_HU)
    request(BaoHuRequest{card, 1});
  else
    request(OperateCardRequest{code, {card, cards[0], cards[1]}});
}

void TableEngine::onBaoHuAction(bool report) {
  if (report && isMe(table_.m_wBankerUser)) return choose(getSelectCardInfo(WIK_BAO_HU, own(), 0, true));
  killGameClock();
  view_->m_HandCard->setPositively(false);
  view_->onEventUserAction();
  request(BaoHuRequest{0, report});
}

// ---- The table's buttons

void TableEngine::onTrustee(bool on) {
  if (table_.m_bLockTrustee || on == table_.m_bTrustee) return;
  if (on && getGameStatus() == GAME_SCENE_FREE) return;
  table_.m_bLockTrustee = true;
  if (on) {
    table_.m_bTrustee = true;
    view_->onSetTrusteeFlag(table::OwnSeat, true);
  }
  request(TrusteeRequest{on});
}

void TableEngine::onStartGame(NextHand mode) {
  clearForNextHand();
  view_->moveToFree();
  view_->showTableButtons(false, !isBattleMode() && !isMatchMode(), inviting_);
  queue_.begin();  // a match's result may have waited for the score sheet
  if (mode != NextHand::Ready || (isBattleMode() && showBattleResult())) return;
  view_->showWait(waitForOthers());
  userReady();
}

void TableEngine::onQuickChat(int index) {
  if (index >= 0 && index < PHRASE_COUNT) request(VoicePhraseRequest{uint16_t(index), me()});
}
