// What the client knows of the player's clubs. A club is a "tea house" on screen and a "group" on the wire.
#pragma once
#include <map>
#include <optional>
#include <vector>

#include "wire/ClubRecords.h"

using ClubMap = std::map<uint32_t, tagIMGroupProperty>;          // by club
using ClubMembers = std::map<uint32_t, tagIMGroupMemberUser>;    // by member
using ClubApplications = std::map<uint32_t, tagIMApplyMessage>;  // by message
using GroupBattleConfig = tagCreateConfig;
using ClubPresets = std::map<uint32_t, GroupBattleConfig>;  // by dwConfigID

struct ClubTable : TH_TableInfo {
  std::optional<TH_TableParam> tagTableParam;  // none until the progress list has named the table
};
using ClubTables = std::vector<ClubTable>;  // in the order of arrival

struct TeaHouseOption {  // what the station lets a club choose
  bool byOwner = false, byUser = false, byDiamond = false, byRoomCard = false;
};
