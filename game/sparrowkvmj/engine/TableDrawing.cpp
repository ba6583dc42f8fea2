// Redraws the table from the model: after claims and wins, at the end of a hand, and after a reconnect.
#include "game/sparrowkvmj/engine/TableEngine.h"

using namespace cmd;

void TableEngine::drawHand(Chair c) {
  int v = switchViewChairID(c);
  auto& laid = table_.laid[c];
  // A laid hand counts as no closed cards, so the closed ones are cleared below when the open ones
  // are shown.
  int held = laid ? 0 : table_.m_cbCardCount[c];
  // Melds take cards in threes, so the remainder tells whether a discard is due: 14 or 11 cards
  // leave 2 and one stands apart, 13 or 10 leave 1 and none does.
  bool apart = held % 3 == 2;  // the card to be discarded

  if (laid) view_->setTableCard(v, laid->cards, laid->end);
  if (!isMe(c)) return view_->setUserCard(v, held - apart, apart);
  auto hand = held ? LaidHand::sorted(table_.m_cbCardIndex, apart, table_.m_cbSendCardData) : LaidHand();
  view_->m_HandCard->setCardData(hand.cards, hand.end);
}

void TableEngine::drawMelds(Chair c) {
  auto& melds = view_->m_WeaveCard[switchViewChairID(c)]->melds;
  melds.clear();
  for (auto& meld : table_.m_WeaveItemArray[c]) melds.push_back(meldFaces(meld));
}

void TableEngine::drawPile(Chair c) { view_->m_Discard[switchViewChairID(c)]->cards = table_.m_cbDiscard[c]; }

void TableEngine::drawTable() {
  view_->setBankInfo(switchViewChairID(table_.m_wBankerUser));
  view_->setLastCard(table_.m_cbLeftCardCount);
  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    view_->setTableMask(switchViewChairID(c), !isMe(c));
    drawPile(c);
    drawMelds(c);
    drawHand(c);
    drawBadge(c);
  }
}

void TableEngine::takeBack(Chair c, CardData discard) {
  // The model changes first, since drawPile() copies the pile from it.
  table_.takeDiscard(c, discard);
  drawPile(c);
  view_->userOutCard();
}

// ---- The own player's part

void TableEngine::closeOffer() {
  view_->setOperateNotify();
  view_->onEventUserAction();
}

void TableEngine::offer(uint8_t mask) {
  view_->m_HandCard->setPositively(false);
  view_->setOperateNotify(mask);
}

// Reads the report flag, so the flag must be up to date before the call.
void TableEngine::unlockHand() { view_->m_HandCard->setPositively(!table_.m_bBaoHuFlag[me()]); }

void TableEngine::operateClock(Chair c) { setGameClock(c, IDI_OPERATE_CARD, TIME_OPERATE_CARD); }

void TableEngine::beginTurn(Chair c) {
  // An offer goes before the discard: the hand stays locked until it is answered.
  if (isMe(c)) table_.m_cbActionMask ? offer(table_.m_cbActionMask) : unlockHand();
  if (c != INVALID_CHAIR) operateClock(c);
}

void TableEngine::clearForNextHand() {
  killGameClock();
  // Unlike resetGameEngine(), this keeps queue_ and ownStatus_, so items already received are
  // still shown.
  table_ = {};
  view_->clearTable();
  view_->onSetTrusteeFlag(INVALID_CHAIR);
}
