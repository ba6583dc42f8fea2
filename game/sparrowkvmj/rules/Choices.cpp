/*
 * Turns a mask of offered actions into the concrete choices a player can pick from, each with the
 * cards the own hand gives for it. The mask is trusted for pungs and claimed gangs; own gangs,
 * reports and the five pairs win are worked out from the hand.
 */
#include "game/sparrowkvmj/rules/Choices.h"

#include <algorithm>

#include "game/sparrowkvmj/rules/GameLogic.h"

using namespace cmd;

namespace {

void addOwnGangs(std::vector<SelectCardInfo>& list, const OwnCards& own) {
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    CardData c = GameLogic::SwitchToCardData(s);
    if (own.hand[s] == 1)
      for (auto& meld : own.melds)
        if (meld.wWeaveKind == WIK_PENG && meld.cbCenterCard == c) list.push_back({WIK_JIA_GANG, c, 1, {c}});
    if (own.hand[s] == 4) list.push_back({WIK_GANG, c, 4, {c, c, c, c}});
  }
  for (CardData banned : own.noGang) {
    // Removing one match is enough: a kind is listed either with one card in hand or with four.
    auto it = std::ranges::find_if(list, [=](const auto& choice) { return choice.cbActionCard == banned; });
    if (it != list.end()) list.erase(it);
  }
}

}  // namespace

std::vector<SelectCardInfo> getSelectCardInfo(uint8_t code, const OwnCards& own, CardData c, bool ownTurn) {
  std::vector<SelectCardInfo> list;
  if (code & WIK_PENG && c) list.push_back({WIK_PENG, c, 2, {c, c}});
  if (code & (WIK_GANG | WIK_JIA_GANG)) {
    if (ownTurn)
      addOwnGangs(list, own);
    else if (c)
      list.push_back({WIK_GANG, c, 3, {c, c, c}});
  }
  if (code & WIK_BAO_HU)
    for (CardData discard : GameLogic::AnalyseBaoCard(own.hand, own.melds)) list.push_back({WIK_BAO_HU, discard, 1, {discard}});
  if (code & WIK_QING_HU) {
    // Five pairs leave one card over: with counts 2, 2, 2, 2, 3 the kind held three times is the
    // one offered.
    auto odd = std::ranges::find_if(own.hand, [](int count) { return count % 2 == 1; });
    CardData card = GameLogic::SwitchToCardData(int(odd - own.hand.begin()));
    if (card) list.push_back({WIK_QING_HU, card, 1, {card}});
  }
  return list;
}
