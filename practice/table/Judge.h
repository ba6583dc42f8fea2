// What a seat may do with a card, and what its win is worth, circumstances included.
#pragma once
#include "game/sparrowkvmj/rules/GameLogic.h"

namespace judge {

// Of the best wait of a hand between turns; 0: not ready. Four pairs wait for the fifth.
int readyFan(const CardIndex&, const Melds&);
bool isRequest(const CardIndex&, const Melds&);  // five pairs and one odd card
uint32_t fivePairs(const CardIndex&);            // the CHR_* pattern of such a hand
std::vector<CardData> waitingFor(const CardIndex&, const Melds&);
std::vector<CardData> noGangs(const CardIndex&, const Melds&);  // kinds whose gang would change what a reported hand waits for

}  // namespace judge
