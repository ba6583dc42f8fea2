// Hands as people write them.
#pragma once
#include "game/sparrowkvmj/rules/GameLogic.h"

// Only the first card counts; empty text gives 0 because front() needs a card.
inline CardData cardOf(std::string_view text) { return text.empty() ? CardData{0} : cardsOf(text).front(); }
inline CardIndex handOf(std::string_view text) {
  CardIndex hand;
  GameLogic::SwitchToCardIndex(cardsOf(text), hand);
  return hand;
}
