/*
 * Counts cards per slot and splits a hand into the cards that stand together and the one shown
 * apart, for the table's drawing.
 */
#include "game/sparrowkvmj/engine/TableModel.h"

void TableModel::add(CardIndex& index, CardData card, int count) {
  if (auto slot = GameLogic::SwitchToCardIndex(card)) index[*slot] = uint8_t(std::clamp(index[*slot] + count, 0, 4));
}

LaidHand LaidHand::sorted(const CardIndex& hand, bool oneApart, CardData drawn) {
  auto all = GameLogic::SwitchToCardData(hand);
  if (!oneApart || all.empty()) return {std::move(all), 0};
  // The drawn card may have left the hand already; then the last one stands apart.
  CardData apart = GameLogic::held(hand, drawn) ? drawn : all.back();
  return {withoutFirst(std::move(all), apart), apart};
}
