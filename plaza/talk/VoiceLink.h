// Voice messages on the room link: a recorded file travels in parts, which are stored as they come and joined after the last.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "plaza/room/ClientUserItem.h"
#include "plaza/room/RoomPart.h"
#include "wire/RoomRecords.h"

struct VoiceEvents {
  virtual ~VoiceEvents() = default;
  virtual void onEventUserVoice(const ClientUserItem& speaker, const std::string& path, int seconds) = 0;
};

// Nothing: it needs more parts than a message may have.
std::optional<std::vector<UserVoice>> voiceParts(std::string_view recording, int64_t timeStamp, int seconds);
std::optional<std::string> storeVoicePart(const UserVoice&);  // the path of the message's file, once it is whole

class VoiceLink : public RoomPart {
 public:
  explicit VoiceLink(GameFrameEngine&);
  bool sendVoiceFile(const std::string& path, int seconds);  // false: the file cannot be read, or is too large

 private:
  void onSocketUserVoice(const UserVoice&);
};
