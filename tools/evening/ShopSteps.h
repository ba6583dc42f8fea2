// The shop by touch. Each step is false when it did not lead where it should.
#pragma once
#include <cstdint>

#include "plaza/lobby/SceneTags.h"
#include "tools/evening/Evening.h"

bool openShop(Evening&, ShopTab);         // from the home page, or from another tab
bool buyRoomCards(Evening&);              // the second product, by the pay method that is chosen; until the purse has them
bool exchangeDiamonds(Evening&);          // at the first offer
bool bankCoins(Evening&, int64_t coins);  // below 0: takes them out
bool fillPrizeForm(Evening&);             // ends on the sheet that confirms it
bool leaveShop(Evening&);                 // to the home page
