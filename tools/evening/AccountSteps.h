// The profile, the benefits and the leaderboards, by touch.
#pragma once
#include "tools/evening/Touches.h"

void switchOnAllBenefits(Evening&);  // on the home page: the wheel, cards and leaderboards, which the edition leaves off

// From the home page:
bool openProfile(Evening&), openBenefits(Evening&), openLeaderboards(Evening&);
// On the profile page; each ends with its dialog closed:
bool changePassword(Evening&, const std::string& before, const std::string& after);
bool bindPhone(Evening&, const std::string& phone), unbindPhone(Evening&);
// From the benefits hub:
bool openSubsidy(Evening&), openWheel(Evening&), openCardPage(Evening&);
// On these pages; each ends when the player has read and confirmed what he got:
bool claimSubsidy(Evening&), spinWheel(Evening&), checkIn(Evening&);
bool redeemCard(Evening&, int number);

// Parts of the above that wait for no answer:
bool sendPassword(Evening&, const std::string& before, const std::string& after);
bool sendCard(Evening&, int number);
