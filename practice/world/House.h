// What the practice servers know of each other.
#pragma once
#include <vector>

#include "wire/LogonRecords.h"

struct House {
  std::vector<GameServerItem> rooms;
  std::vector<RoomAgent> roomAgents;
  uint16_t gatewayPort = 0, logonAgentPort = 0;
};

inline constexpr uint16_t Mahjong = 57;  // the one game that is played here
inline constexpr char Here[] = "127.0.0.1";
inline constexpr uint32_t HereAsNumber = 0x0100007F;  // the lowest byte comes first
