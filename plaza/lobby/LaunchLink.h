// The deep link that opened the client: a club, a private room, or a replay.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "phone/Platform.h"

struct LaunchLink {
  enum Kind { None, Club, Room, Replay } kind = None;
  std::string text = {};  // a room's number or a replay's code, as it came
  uint32_t number = 0;    // the club's or room's number; 0 when the text is no number

  static LaunchLink read(std::string_view text, Platform);
};

// The phone keeps the link until useUpLaunchLink() is called.
LaunchLink pendingLaunchLink();
void useUpLaunchLink();

// The playback code of a replay that somebody has sent; empty without one. Android hands a record over; on iOS the launch link
// itself is the code.
std::string GetOutVideoInfo();
void CleanOutVideoInfo();
