// Replays, by touch.
#pragma once
#include "tools/evening/Evening.h"

bool reachReplay(Evening&);                               // after a tap on a hand's button
bool watchFirstHand(Evening&);                            // from a room's hands on the records page (openReplays)
bool enterReplayCode(Evening&, const std::string& code);  // on the records page
bool findAnyReplay(Evening&);                             // the same, with the code of a hand from a club's past
bool watchFoundReplay(Evening&);                          // from the code's dialog
bool watchClubHand(Evening&);                             // from a club room's hands (openClubResult)

bool skipToEnd(Evening&);  // jumps forward until the score sheet is shown
bool leaveReplay(Evening&, int page);
