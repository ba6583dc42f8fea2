// A user in the game room, as the room's server reports him.
#pragma once
#include <cstdint>
#include <string>

#include "wire/Codes.h"

struct UserSeat {
  uint16_t wTableID = df::INVALID_TABLE, wChairID = df::INVALID_CHAIR;
  uint8_t cbUserStatus = df::US_NULL;
  bool seated() const { return cbUserStatus > df::US_FREE; }
  bool atTable() const { return wTableID != df::INVALID_TABLE; }
};

struct ClientUserItem : UserSeat {
  uint32_t dwUserID = 0, dwGameID = 0;  // dwGameID is the ID that players see
  uint16_t wFaceID = 0;
  uint32_t dwCustomID = 0;  // his custom avatar
  uint8_t cbGender = df::GENDER_MANKIND, cbMemberOrder = 0;
  int64_t lScore = 0;
  uint32_t dwWinCount = 0, dwLostCount = 0, dwDrawCount = 0, dwFleeCount = 0, dwExperience = 0;
  std::string szNickName;
  double dGlobalPosLng = 0, dGlobalPosLat = 0;  // 0: unknown
};
