/*
 * Unpacks a replay into its room, players and packets. Limits on the packet count and the inflated
 * size are applied before the packets are read, and a file that breaks off keeps the packets
 * completed by then.
 */
#include "plaza/room/VideoFile.h"

#include "floor/base/Log.h"
#include "floor/store/Archive.h"

// A long hand has some ten thousand bytes, and a thousand packets. All of them are played again at every jump.
static constexpr std::size_t Largest = 4 << 20;  // inflated
static constexpr int MostPackets = 10'000;

static std::optional<std::string> bodyOf(const VideoHead& head, std::string_view file) {
  auto body = file.substr(wireSize<VideoHead>);
  if (head.cbCompressKind == df::COMPRESS_KIND_NONE) return std::string(body);
  // dwSize includes the head, so a smaller value would wrap round in the subtraction below.
  if (head.cbCompressKind != df::COMPRESS_KIND_ZIP || head.dwSize < wireSize<VideoHead>) return std::nullopt;
  return inflated(body.substr(0, head.dwSize - wireSize<VideoHead>), Largest);
}

std::optional<VideoFile> VideoFile::read(std::string_view bytes) {
  auto head = readRecord<VideoHead>(bytes);
  if (!head || head->wPacketCount > MostPackets) return std::nullopt;
  if (!head->cbUserCount) return say("GameFrameEngine", "m_videoUserCount is 0"), std::nullopt;
  auto body = bodyOf(*head, bytes);
  if (!body) return std::nullopt;

  VideoFile file;
  wiring::Reader io(*body);
  io(file.room);
  file.players.resize(head->cbUserCount);
  for (auto& player : file.players) io(player);
  // Stops at the first packet that cannot be read in full, and does not add it: if 100 are
  // announced and 60 are complete, the result has 60 packets and whole is false.
  while (io.good() && file.packets.size() < head->wPacketCount) {
    VideoPacket packet;
    io(packet);
    if (io.good()) file.packets.push_back(std::move(packet));
  }
  file.whole = io.good();
  if (!file.whole && file.packets.empty()) return std::nullopt;
  return file;
}
