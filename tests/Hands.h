// Cards as people write them: "112233444s5t" is suit 1 (s) and suit 2 (t).
#pragma once
#include <string_view>

#include "game/sparrowkvmj/rules/GameLogic.h"

inline std::vector<CardData> cardsOf(std::string_view text) {
  std::vector<CardData> cards;
  std::size_t open = 0;
  for (const char c : text) {
    if (c >= '1' && c <= '9') cards.push_back(static_cast<CardData>(c - '0'));
    // A letter gives its suit to all digits since the letter before: "112s5t" becomes 0x11, 0x11,
    // 0x12, 0x25. Digits after the last letter stay without a suit.
    if (c == 's' || c == 't')
      for (; open < cards.size(); ++open) cards[open] = static_cast<CardData>(cards[open] | (c == 's' ? 0x10 : 0x20));
  }
  return cards;
}
// A text that is not empty must hold a digit, since front() needs a card.
inline CardData cardOf(std::string_view text) { return text.empty() ? CardData{0} : cardsOf(text).front(); }
inline CardIndex handOf(std::string_view text) {
  CardIndex hand;
  GameLogic::SwitchToCardIndex(cardsOf(text), hand);
  return hand;
}
