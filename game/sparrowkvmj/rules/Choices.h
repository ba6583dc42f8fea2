// The ways in which an offered action can be carried out with the cards of one player.
#pragma once
#include "game/sparrowkvmj/rules/Cards.h"

struct SelectCardInfo {
  uint8_t cbActionMask = cmd::WIK_NULL;  // the one action of this choice
  CardData cbActionCard = 0;
  uint8_t cbCardCount = 0;  // own cards that it uses
  std::array<CardData, 4> cbCardData{};
  bool operator==(const SelectCardInfo&) const = default;
};

struct OwnCards {
  CardIndex hand;
  Melds melds;
  std::vector<CardData> noGang;  // a gang of these would change what a reported hand waits for
};

// The own turn: gangs from the hand, reports, the card of a requested win. Otherwise the offer is about another player's discard.
std::vector<SelectCardInfo> getSelectCardInfo(uint8_t code, const OwnCards&, CardData offered, bool ownTurn);
