// The room link without a server: a replay file stands in for the room, and its players for the room's users.
#include "plaza/room/GameFrameEngine.h"
#include "plaza/room/VideoLink.h"

std::optional<uint16_t> GameFrameEngine::loadVideoData(std::string_view bytes) {
  auto file = VideoFile::read(bytes);
  if (!file) return std::nullopt;
  auto& room = file->room;
  onStopWorking();
  resetRoom();
  m_nLogonMode = VIDEO;
  m_wKindID = room.wKindID;
  m_szRoomName = room.szServerName;
  room_.config = {.wChairCount = room.wChairCount, .wServerType = room.wServerType, .dwServerRule = room.dwServerRule};
  part<VideoLink>().load(std::move(*file));
  return m_wKindID;
}

uint16_t GameFrameEngine::getChairID() const {
  return isVideoMode() ? part<VideoLink>().getVideoChair() : room_.users.getChairID();
}

const ClientUserItem* GameFrameEngine::getMeUserItem() const {
  return isVideoMode() ? getTableUserItem(getChairID()) : room_.users.getMeUserItem();
}

const ClientUserItem* GameFrameEngine::getTableUserItem(uint16_t chair) const {
  return isVideoMode() ? part<VideoLink>().getTableUserItem(chair) : room_.users.getTableUserItem(getTableID(), chair);
}
