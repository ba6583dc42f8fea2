/*
 * Turns the log of a hand into a replay file: a head, then a body with the room, the players and
 * every recorded message as a packet. The body may be compressed, the head stays plain.
 * HandRecorder produces such a log by letting computers play a whole hand at its own table. Stored
 * files are kept as Base64 and decoded when asked for.
 */
#include "practice/world/Replays.h"

#include <algorithm>

#include "floor/store/Archive.h"
#include "practice/world/House.h"
#include "wire/VideoRecords.h"

using namespace cmd;

std::optional<std::string> Replays::file(uint32_t dwVideoNumber) const {
  auto found = files_.find(dwVideoNumber);
  return found == files_.end() ? std::nullopt : std::optional(fromBase64(found->second));
}

// ---- The file

namespace {

struct Tape {
  std::string bytes;
  uint16_t packets = 0;

  void add(uint16_t chair, const CCmd_Data& message) {
    auto& [main, sub, body] = message;
    auto size = uint16_t(wireSize<VideoPacket> + body.size());
    // The second field is the length so far, which is the packet's own offset in the uncompressed
    // body, with the description counted in.
    bytes += bytesOf(VideoPacket{size, uint32_t(bytes.size()), 0, chair, main, sub, {body.begin(), body.end()}});
    ++packets;
  }
  void addForEachChair(const CCmd_Data& message) {
    for (Chair c = 0; c < PLAYER_COUNT; ++c) add(c, message);
  }
  // Takes a copy of the message, since the replay's version may get additions that the log must
  // not have. Messages outside the game itself pass unchanged.
  void record(uint16_t chair, CCmd_Data message) {
    if (message.main != df::MDM_GF_GAME) return add(chair, message);
    if (message.sub == SUB_S_GAME_START) message.body += bytesOf(HeapInfo{});
    if (message.sub == SUB_S_SEND_CARD && message.read<SendCardNotify>()->wCurrentUser != chair) return;  // it hides the card
    bool request = message.sub == SUB_S_OPERATE_RESULT && message.read<cmd::OperateResult>()->cbOperateCode & WIK_QING_HU;
    // These two are written once for each chair, whomever the log names as the receiver.
    request || message.sub == SUB_S_GAME_END ? addForEachChair(message) : add(chair, message);
  }
};

std::string descriptionOf(std::vector<UserEnter> users, uint32_t dwFirstUserID) {
  auto bytes = bytesOf(VideoRoom{.wKindID = Mahjong,
                                 .wChairCount = PLAYER_COUNT,
                                 .wServerType = df::GAME_GENRE_SCORE | df::TABLE_GENRE_CREATE,
                                 .szServerName = "约战房"});
  // Puts the given user first and keeps the circle: chairs 0, 1, 2 become 1, 2, 0 for the user on
  // chair 1. An unknown user leaves the order as it is.
  std::ranges::rotate(users, std::ranges::find(users, dwFirstUserID, &UserEnter::dwUserID));
  for (auto& user : users)
    bytes += bytesOf(VideoPlayer{user.dwUserID, user.wChairID, user.blocks.text(df::DTP_GR_NICK_NAME).value_or("")});
  return bytes;
}

}  // namespace

std::string replayFile(const HandLog& log, uint32_t dwFirstUserID, df::CompressKind compression) {
  // The description opens the body but is not counted as a packet.
  Tape tape{descriptionOf(log.users, dwFirstUserID)};
  for (auto& user : log.users) tape.record(df::INVALID_CHAIR, {df::MDM_GR_USER, df::SUB_GR_USER_ENTER, VideoUserEnter{user}});
  tape.record(df::INVALID_CHAIR, {df::MDM_GF_FRAME, df::SUB_GF_TABLE_GRADE, log.grades});
  for (auto& [chair, message] : log.messages) tape.record(chair, message);
  auto body = compression == df::COMPRESS_KIND_ZIP ? deflated(tape.bytes) : tape.bytes;
  // Counts the head and the body as stored, so after compression.
  auto size = uint32_t(wireSize<VideoHead> + body.size());
  return bytesOf(VideoHead{0, size, tape.packets, uint8_t(log.users.size()), compression}) + body;
}

// ---- A hand of computers

HandRecorder::HandRecorder(const std::vector<UserScoreItem>& players, const TableSettings& settings) : table(*this, settings) {
  for (auto& player : players) {
    auto& user = log_.users.emplace_back();
    user.dwUserID = player.dwUserID, user.dwGameID = player.dwGameID, user.wFaceID = player.wFaceID;
    user.cbGender = player.cbGender, user.wTableID = 0, user.wChairID = player.wChairID, user.cbUserStatus = df::US_PLAYING;
    user.blocks.add(df::DTP_GR_NICK_NAME, player.szNickName);
    log_.grades.push_back({player.wChairID, player.dwUserID, 0, player.szNickName});
    // Every seat must be a computer's, for nobody else answers while play runs.
    table.setComputer(player.wChairID, true);
  }
}

// The log fills through toSeat while the table plays. It belongs to the recorder, which must
// outlive the returned reference.
const HandLog& HandRecorder::play() {
  table.start();
  table.playOut();
  return log_;
}

void HandRecorder::toSeat(Chair chair, uint16_t sub, std::string body) {
  log_.messages.push_back({chair, {df::MDM_GF_GAME, sub, std::move(body)}});
  // Passes on the stored entry, so a listener must copy what it wants to keep: the next message
  // may move the list.
  if (told) told(log_.messages.back());
}
