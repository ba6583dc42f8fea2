// The link outside the client that opened it: a club, a private room, or a replay.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "phone/Platform.h"

struct LaunchLink {
  enum Kind { None, Club, Room, Replay } kind = None;
  std::string text = {};  // a room's number or a replay's code, as it came
  uint32_t number = 0;    // of the club or room; 0 when it is none

  static LaunchLink read(std::string_view text, Platform);
};

// The phone keeps the text until somebody has used it.
LaunchLink pendingLaunchLink();
void useUpLaunchLink();

// The playback code of a replay that somebody has sent; empty without one. Android hands a record over; on iOS the launch link
// itself is the code.
std::string GetOutVideoInfo();
void CleanOutVideoInfo();
