#include "game/sparrowkvmj/engine/TableModel.h"

void TableModel::add(CardIndex& index, CardData card, int count) {
  if (auto slot = GameLogic::SwitchToCardIndex(card)) index[*slot] = uint8_t(std::clamp(index[*slot] + count, 0, 4));
}
