// The replay file of one hand: a head, then (perhaps compressed) the room, its players, and every packet the table was sent.
#pragma once
#include "wire/RoomRecords.h"

struct VideoHead {
  uint32_t dwStartTime = 0, dwSize = 0;  // of the whole file
  uint16_t wPacketCount = 0;
  uint8_t cbUserCount = 0, cbCompressKind = df::COMPRESS_KIND_NONE;
  constexpr void wire(auto& io) { io(dwStartTime, dwSize, wPacketCount, cbUserCount, cbCompressKind); }
};
static_assert(wireSize<VideoHead> == 12);

struct VideoRoom {
  uint16_t wKindID = 0, wChairCount = 0;
  Text<df::LEN_PROCESS> szProcessName = {};
  uint16_t wServerID = 0, wServerType = 0;
  uint32_t dwServerRule = 0;
  Text<df::LEN_SERVER> szServerName = {};
  constexpr void wire(auto& io) { io(wKindID, wChairCount, szProcessName, wServerID, wServerType, dwServerRule, szServerName); }
};
static_assert(wireSize<VideoRoom> == 140);

struct VideoPlayer {
  uint32_t dwUserID = 0;
  uint16_t wChairID = 0;
  Text<df::LEN_NICKNAME> szNickName;
  constexpr void wire(auto& io) { io(dwUserID, wChairID, szNickName); }
};
static_assert(wireSize<VideoPlayer> == 70);

struct VideoPacket {
  uint16_t wPacketSize = 0;
  uint32_t dwPacketPos = 0, dwInsertTime = 0;
  uint16_t wChairID = df::INVALID_CHAIR;  // to whom it was sent
  uint16_t wMainCmdID = 0, wSubCmdID = 0;
  Counted<uint16_t, char> data;
  constexpr void wire(auto& io) { io(wPacketSize, dwPacketPos, dwInsertTime, wChairID, wMainCmdID, wSubCmdID, data); }
  bool sound() const { return data.whole; }
};
static_assert(wireSize<VideoPacket> == 18);

// SUB_GR_USER_ENTER as it is recorded. Its counts are not the player's: those stay 0 until a score is recorded.
struct VideoUserEnter : UserEnter {
  uint32_t dwGroupID = 0;
  uint8_t cbAge = 0, cbMasterOrder = 0;
  uint32_t lWinCount = 0, lLostCount = 0, lDrawCount = 0, lFleeCount = 0, lExperience = 0, lLoveLiness = 0;
  constexpr void wire(auto& io) {
    io(dwGameID, dwUserID, dwGroupID, wFaceID, dwCustomID, cbAge, cbGender, cbMemberOrder, cbMasterOrder, wTableID, wChairID);
    io(cbUserStatus, lGold, lScore, lWinCount, lLostCount, lDrawCount, lFleeCount, lExperience, lLoveLiness, blocks);
  }
};
static_assert(wireSize<VideoUserEnter> == 67);
