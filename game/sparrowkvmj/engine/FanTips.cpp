// What the own hand waits for, and what it would wait for after each discard.
#include <algorithm>

#include "game/sparrowkvmj/engine/TableEngine.h"

using namespace cmd;

void TableEngine::onFanAnalysis(bool anew) {
  if (table_.m_cbChiHuCard[me()]) return;
  // A changed hand needs the full analysis. Otherwise only the number left of each waited-for card
  // is counted again, and the discards and winning cards found before are kept.
  if (anew) {
    table_.m_FanTips = GameLogic::AnalyseTingCard(table_.m_cbCardIndex, table_.m_cbDisCard, table_.m_WeaveItemArray[me()]);
    return;
  }
  for (auto& item : table_.m_FanTips)
    for (std::size_t i = 0; i < item.cbTipsCount; ++i)
      item.cbLastCount[i] = uint8_t(GameLogic::cardsLeft(table_.m_cbCardIndex, table_.m_cbDisCard, item.cbChiHuCard[i]));
}

void TableEngine::onUpdateFanTips() {
  onCloseFanTips();
  bool plays = !table_.m_cbChiHuCard[me()];
  view_->showTipsButton(plays);
  if (!plays) return;
  view_->m_HandCard->SetTingCardFlag();
  // The CARD_BACK entry names no discard, so no card of the hand is flagged for it.
  for (auto& item : table_.m_FanTips)
    if (item.cbOutCardData != CARD_BACK) view_->m_HandCard->SetTingCardFlag(item.cbOutCardData);
}

void TableEngine::onShowFanTips(int slot, CardData card) {
  auto item = std::ranges::find_if(table_.m_FanTips, [=](auto& one) { return one.cbOutCardData == card; });
  // Slot 0, card 0 or a card without tips closes the panel.
  if (slot && card && item != table_.m_FanTips.end())
    view_->showFanTips(slot, *item);
  else
    onCloseFanTips();
}

void TableEngine::onCloseFanTips() { view_->showFanTips(); }
