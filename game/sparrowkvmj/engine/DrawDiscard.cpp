// The ordinary course of a hand: a card is drawn, a card is let go.
#include <algorithm>

#include "game/sparrowkvmj/engine/TableEngine.h"

using namespace cmd;

Ending TableEngine::startOutCard(DiscardAction& action) {
  Chair c = action.record.wOutCardUser;
  CardData card = action.record.cbOutCardData;
  closeOffer();
  killGameClock();
  table_.hold(c, -1);
  TableModel::add(table_.m_cbDisCard, card, 1);
  if (isMe(c)) {
    view_->m_HandCard->setPositively(false);
    TableModel::add(table_.m_cbCardIndex, card, -1);
    table_.m_cbSendCardData = 0;
  }
  // Needs the changes to m_cbCardIndex and m_cbDisCard above: the analysis reads both.
  onFanAnalysis(isMe(c));
  table_.m_wCurrentUser = INVALID_CHAIR;
  table_.noOffer();
  playCardSound(c, card);
  drawHand(c);
  if (action.special != OUT_CARD_JIA_GANG) table_.layDiscard(c, card);  // a fourth card goes on to its pung
  // The view ends the step through this reply; whenCalled adds a timeout in case it never does.
  view_->userOutCard(switchViewChairID(c), card, action.pos, action.special, queue_.called());
  return ActionQueue::whenCalled();
}

void TableEngine::finishOutCard(DiscardAction&) { onUpdateFanTips(); }

Ending TableEngine::startSendCard(SendCardNotify& send) {
  killGameClock();
  closeOffer();  // of a player who let it run out
  table_.noOffer();
  // The count stops at 0 even if more draws arrive than it allows.
  view_->setLastCard(table_.m_cbLeftCardCount = std::max(0, table_.m_cbLeftCardCount - 1));
  playSound("sound/ak_send_card.wav");
  // Another player's draw has no animation here: finishSendCard follows at once and redraws that
  // hand.
  if (!isMe(send.wCurrentUser)) return {};
  table_.m_cbSendCardData = send.cbCardData;
  TableModel::add(table_.m_cbCardIndex, send.cbCardData, 1);
  // The hand takes no touch until finishSendCard allows it again.
  view_->m_HandCard->setTouchEnabled(false);
  onFanAnalysis(true);
  view_->drawCard(send.cbCardData, queue_.called());
  return ActionQueue::whenCalled();
}

void TableEngine::finishSendCard(SendCardNotify& send) {
  Chair c = table_.m_wCurrentUser = send.wCurrentUser;
  // The number held grows here, while m_cbCardIndex took the own card in startSendCard, ahead of
  // the animation.
  table_.hold(c, 1);
  if (isMe(c)) {
    table_.m_cbActionMask = send.cbActionMask;
    table_.m_cbActionCard = send.cbCardData;
    onUpdateFanTips();
    view_->m_HandCard->setTouchEnabled(true);
  } else {
    drawHand(c);
  }
  beginTurn(c);
}

Ending TableEngine::startNoGangCard(NoGangInfo& info) {
  table_.m_noGangCard.clear();
  // Zero entries are no cards and are dropped; each notice replaces the former list.
  std::ranges::copy_if(info.cbNoGangCard, std::back_inserter(table_.m_noGangCard), [](CardData card) { return card != 0; });
  return {};
}
