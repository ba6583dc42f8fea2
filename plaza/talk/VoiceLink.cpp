/*
 * Cuts a recording into numbered parts for sending, and puts received parts together again. Each
 * received part is kept in a file named after sender, time stamp, index and count. The part whose
 * index equals the count triggers the join, so the others must have been stored before it. Only
 * then do the listeners get a path.
 */
#include "plaza/talk/VoiceLink.h"

#include <cstdio>
#include <fstream>

#include "floor/base/Log.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"
#include "plaza/room/GameFrameEngine.h"

static const std::string Folder = "tmpvoice";

std::optional<std::vector<UserVoice>> voiceParts(std::string_view recording, int64_t timeStamp, int seconds) {
  // Rounds up: one byte more than Piece makes two parts. An empty recording gives an empty list,
  // not nullopt.
  std::size_t count = (recording.size() + UserVoice::Piece - 1) / UserVoice::Piece;
  if (count > UserVoice::MostParts) return std::nullopt;
  std::vector<UserVoice> parts;
  for (std::size_t i = 0; i < count; ++i)
    parts.push_back({0, timeStamp, uint8_t(i + 1), uint8_t(count), uint8_t(seconds),
                     RestBytes(recording.substr(i * UserVoice::Piece, UserVoice::Piece))});
  return parts;
}

// Names consist of numbers alone, so no record can lead out of the folder.
static std::string voiceFile(std::initializer_list<int64_t> numbers) {
  std::string name = Folder + "/tmp";
  // Part 2 of 3 from user 7 with time stamp 1000 becomes tmp_7_1000_2_3.amr, the joined message
  // tmp_1000.amr.
  for (auto number : numbers) name += "_" + std::to_string(number);
  return writable(name + ".amr");
}
static std::string partFile(const UserVoice& of, int index) {
  return voiceFile({of.dwUserID, of.lTimeStamp, index, of.cbPartCount});
}

// Other players decide how often: waiting for the disk each time, as writeFile does, would hold the client.
static bool keep(const std::string& path, std::string_view bytes) {
  createDirectory(writable(Folder));
  std::remove(path.c_str());  // overwriting waits for the disk, too
  std::ofstream out(path, std::ios::binary);
  // flush brings a failed write to light here; otherwise it could go unnoticed until the stream
  // closes, after the result is formed.
  return bool(out.write(bytes.data(), std::streamsize(bytes.size())).flush());
}

static std::optional<std::string> join(const UserVoice& last) {
  std::string whole;
  // index must be wider than uint8_t, which would wrap from 255 to 0 and never get past a count of
  // 255.
  for (int index = 1; index <= last.cbPartCount; ++index) {
    auto part = readFile(partFile(last, index));
    if (!part) return say("VoiceLink", "can not find curpath file"), std::nullopt;
    // Starts each part at its own offset: if the one before was short, zero bytes fill the gap; if
    // it was long, its end is cut off.
    whole.resize(std::size_t(index - 1) * UserVoice::Piece);
    whole += *part;
  }
  auto path = voiceFile({last.lTimeStamp});
  return keep(path, whole) ? std::optional(path) : std::nullopt;
}

std::optional<std::string> storeVoicePart(const UserVoice& voice) {
  auto path = partFile(voice, voice.cbPartIndex);
  if (!keep(path, voice.part) || voice.cbPartIndex != voice.cbPartCount) return std::nullopt;
  return voice.cbPartCount == 1 ? path : join(voice);
}

VoiceLink::VoiceLink(GameFrameEngine& link) : RoomPart(link) {
  removeDirectory(writable(Folder));  // no list leads to the messages of an earlier time
  messages_.on<UserVoice>(df::MDM_GF_FRAME, df::SUB_GF_USER_VOICE, [this](auto& voice) { onSocketUserVoice(voice); });
}

bool VoiceLink::sendVoiceFile(const std::string& path, int seconds) {
  auto recording = readFile(path);
  auto parts = recording ? voiceParts(*recording, int64_t(Stage::the().wall() * 1000), seconds) : std::nullopt;
  if (!parts) return false;
  for (auto& part : *parts)
    if (link_.isSocketServer()) link_.sendSocketData({df::MDM_GF_FRAME, df::SUB_GF_USER_VOICE, part});
  return true;
}

void VoiceLink::onSocketUserVoice(const UserVoice& voice) {
  auto* speaker = link_.findAtTable(voice.dwUserID);
  // Parts are stored only for a speaker at the table and while there is a view frame.
  if (!speaker || !link_.getViewFrame()) return;
  if (auto path = storeVoicePart(voice)) link_.tell(&VoiceEvents::onEventUserVoice, *speaker, *path, voice.cbSeconds);
}

static const bool known = registerRoomPart<VoiceLink>();
