// Decides for a seat by what that seat can see. It plays the practice table's computers, and any client that shall play by
// itself.
#pragma once
#include <random>

#include "game/sparrowkvmj/rules/Choices.h"

struct PlayerView {
  OwnCards own;
  CardIndex seen;        // discards and melds of everybody
  CardData drawn = 0;    // the card just drawn, or 0
  CardData offered = 0;  // another player's discard
  uint8_t offer = cmd::WIK_NULL;
  bool ownTurn = false, reported = false;
  bool mayReport = false, banker = false;  // the report decision is open
};

struct Decision {
  uint8_t code = cmd::WIK_NULL;  // on the own turn WIK_NULL discards the card, elsewhere it passes
  CardData card = 0;
};

Decision decide(const PlayerView&, std::mt19937&);
Decision standIn(const PlayerView&);  // for a player who is away: wins, and otherwise plays what it drew
