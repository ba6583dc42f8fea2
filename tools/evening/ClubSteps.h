// The clubs' pages, by touch.
#pragma once
#include "tools/evening/Touches.h"

class CTeaHouse;

CTeaHouse* clubPage(const Evening&);       // none while another page is shown
bool openClubs(Evening&);                  // from the home page
bool enterClub(Evening&, uint32_t group);  // from the club home
bool reachClub(Evening&, uint32_t group);  // waits until the player is inside it

// Inside a club. A choice is what reads so on the create page, such as "4局".
bool addClubPreset(Evening&, const std::vector<std::string>& choices);
uint32_t openClubTable(Evening&, const std::vector<std::string>& choices = {});  // the owner's: its room number, or 0
bool tapInClubRow(Evening&, uint32_t room, const std::string& button);           // scrolls to the table's row first
bool joinClubTable(Evening&, uint32_t room);                                     // ends at the table

bool changeClubTable(Evening&, uint32_t room);  // from a club's table to another
