// The clubs of the first start. qinglan owns the first; he and qizhou are members of both; the third is there to be found.
#pragma once
#include "practice/world/Clubs.h"

inline constexpr uint32_t OwnClub = 620518, JoinedClub = 208816, OtherClub = 775230;

Clubs& furnishedClubs(World&);  // makes them, with their computer members and two applications, unless that has been done
