// A replay file, unpacked and cut into its packets.
#pragma once
#include "wire/VideoRecords.h"

struct VideoFile {
  VideoRoom room;
  std::vector<VideoPlayer> players;  // never empty
  std::vector<VideoPacket> packets;
  bool whole = true;  // false: it ends before its last packet

  static std::optional<VideoFile> read(std::string_view bytes);  // nothing: no part of it can be played
};
