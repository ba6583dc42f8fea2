// What a seat shows of its player.
#pragma once
#include <cstdint>
#include <string>

struct SeatUser {
  std::string szNickName;
  uint32_t dwGameID = 0;
  int64_t lScore = 0;
  bool ready = false, offline = false;
  std::string head = "Head/face_x_00";  // picture of the face
  std::string member = {};              // picture of the badge; empty: none
};
