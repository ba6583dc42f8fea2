// Founding, joining and managing a club, by touch. ClubSteps.h leads to the pages on which these steps begin and end.
#pragma once
#include "tools/evening/Touches.h"

// On the club home.
uint32_t foundClub(Evening&, const std::string& name, const std::vector<std::string>& choices = {});  // its number, or 0
bool applyToClub(Evening&, uint32_t group);

// Inside a club, as its owner.
bool readLowWealth(Evening&);  // the warning with which a new club greets its owner
bool admitApplicant(Evening&, uint32_t dwGameID);
bool putIntoClub(Evening&, int64_t amount);
bool removeMember(Evening&, uint32_t dwGameID);
bool dissolveClub(Evening&);  // ends on the club home

bool openClubRecords(Evening&);                // as owner or member; ends on today's results
bool openClubResult(Evening&, uint32_t room);  // from a list of results to that room's hands
