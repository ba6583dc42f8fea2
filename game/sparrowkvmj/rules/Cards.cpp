/*
 * Builds melds, turns a pung into a gang and back in place, and lists cards as new vectors,
 * leaving the caller's own cards untouched.
 */
#include "game/sparrowkvmj/rules/Cards.h"

#include <algorithm>

WeaveItem pungOf(CardData card, uint16_t provider) { return {cmd::WIK_PENG, card, 1, provider, {card, card, card, 0}, {}}; }

WeaveItem gangOf(CardData card, uint16_t provider, bool concealed) {
  return {cmd::WIK_GANG, card, uint8_t(concealed ? 0 : 1), provider, {card, card, card, card}, {}};
}

void addFourth(WeaveItem& pung) {
  pung.wWeaveKind = cmd::WIK_JIA_GANG;
  pung.cbCardData[3] = pung.cbCenterCard;
}

void takeFourthBack(WeaveItem& gang) {
  gang.wWeaveKind = cmd::WIK_PENG;
  gang.cbCardData[3] = 0;
}

std::vector<CardData> meldFaces(const WeaveItem& meld) {
  CardData c = meld.cbCenterCard, back = cmd::CARD_BACK;
  // Comes before the isGang() test, which a concealed gang would pass as well and so show its four
  // faces.
  if (meld.isConcealed()) return {back, back, back, c};
  if (meld.isGang()) return {c, c, c, c};
  if (meld.wWeaveKind == cmd::WIK_PENG) return {c, c, c};
  return {};
}

std::vector<CardData> withoutFirst(std::vector<CardData> cards, CardData card) {
  if (auto it = std::ranges::find(cards, card); it != cards.end()) cards.erase(it);
  return cards;
}

// A suit letter colours the digits since the previous letter. "12s5t" gives 0x11, 0x12, 0x25;
// digits with no letter after them keep suit 0.
std::vector<CardData> cardsOf(std::string_view text) {
  std::vector<CardData> cards;
  std::size_t open = 0;
  for (char c : text) {
    if (c >= '1' && c <= '9') cards.push_back(CardData(c - '0'));
    if (c == 's' || c == 't')
      for (; open < cards.size(); ++open) cards[open] = CardData(cards[open] | (c == 's' ? 0x10 : 0x20));
  }
  return cards;
}
