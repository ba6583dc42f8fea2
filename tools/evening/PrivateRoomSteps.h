// The private rooms' pages, by touch. Each step begins on the home page, unless it says otherwise.
#pragma once
#include "tools/evening/Evening.h"

bool openCreatePage(Evening&);
// Takes the choices that read so, such as "4局" or "房卡", and ends at the new table, whose number ServerManage holds.
bool createPrivateRoom(Evening&, const std::vector<std::string>& choices = {});

bool openJoinPage(Evening&);
bool confirmRoomNumber(Evening&, uint32_t number);  // on the join page
bool joinPrivateRoom(Evening&, uint32_t number);    // ends at the table

bool openOwnRooms(Evening&);
bool openRecords(Evening&);
bool openSummary(Evening&);  // from the records page, like the next: of the newest record
bool openReplays(Evening&);
