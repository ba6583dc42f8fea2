/*
 * Plays a recorded hand through the events that a live room sends. load() takes the file,
 * onVideoAnalysis() has the game read its packets once and builds the list of actions, and
 * StartVideoFrameAction() then applies those that are not steps of the game to m_VideoUser and to
 * the page. Actions change the users in place, so playing again from the start needs rewind()
 * first.
 */
#include "plaza/room/VideoLink.h"

#include <algorithm>
#include <utility>

#include "floor/base/Log.h"
#include "floor/base/Lookup.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/room/PrivateTableLink.h"

using Made = std::optional<VideoAction>;

// ---- From packets to actions

static Made onEventVideoFrame(uint16_t sub, const std::string& body, VideoGame& game) {
  // A record that cannot be read gives an empty optional, which converts to an empty Made, and the
  // packet then yields no action.
  if (sub == df::SUB_GF_TABLE_GRADE) return readRecord<std::vector<TableGradeItem>>(body);
  if (sub == df::SUB_GF_GAME_SCENE)
    if (auto scene = game.onSceneVideoMessage(body); scene.has_value()) return VideoScene{std::move(scene)};
  say("GameFrameEngine", "warn video analysis unknow frame event:", sub);
  return std::nullopt;
}

static Made onEventVideoUserEnter(const std::string& body) {
  auto user = readRecord<VideoUserEnter>(body);
  // A cut record is logged but still used, as userOf() can do with what was read.
  if (user && user->blocks.cut) say("GameFrameEngine", "onEventVideoUserEnter error len");
  return user;
}

static Made onEventVideoUser(uint16_t sub, const std::string& body) {
  if (sub == df::SUB_GR_USER_ENTER) return onEventVideoUserEnter(body);
  if (sub == df::SUB_GR_USER_SCORE) return readRecord<UserScore>(body);
  if (sub == df::SUB_GR_USER_STATUS) return readRecord<UserStatus>(body);
  say("GameFrameEngine", "warn video analysis unknow user event:", sub);
  return std::nullopt;
}

static Made actionOf(const VideoPacket& packet, VideoGame& game) {
  std::string body(packet.data.begin(), packet.data.end());
  if (packet.wMainCmdID == df::MDM_GF_FRAME) return onEventVideoFrame(packet.wSubCmdID, body, game);
  if (packet.wMainCmdID == df::MDM_GR_USER) return onEventVideoUser(packet.wSubCmdID, body);
  if (packet.wMainCmdID == df::MDM_GF_GAME) {
    auto item = game.onGameVideoMessage(packet.wSubCmdID, body, packet.wChairID);
    return item.has_value() ? Made(VideoStep{packet.wChairID, std::move(item)}) : std::nullopt;
  }
  say("GameFrameEngine", "warn video analysis unknow event:", packet.wMainCmdID, packet.wSubCmdID);
  return std::nullopt;
}

void VideoLink::load(VideoFile file) {
  m_VideoData = std::move(file);
  // Relies on at least one player, which VideoFile::read guarantees by refusing a head with a user
  // count of 0.
  m_wVideoChair = m_VideoData.players.front().wChairID;
  rewind();
}

void VideoLink::onVideoAnalysis(VideoGame& game) {
  m_VideoCmd.clear();
  // The actions keep the order of the packets, but not their numbers: five packets of which one is
  // dropped make four actions.
  for (auto& packet : m_VideoData.packets)
    if (auto action = actionOf(packet, game)) m_VideoCmd.push_back(std::move(*action));
}

int VideoLink::getVideoGameCmdCount() const {
  return int(std::ranges::count_if(m_VideoCmd, [](auto& action) { return std::holds_alternative<VideoStep>(action); }));
}

void VideoLink::onCleanRoom() {
  m_VideoData = VideoFile();
  // Assigning a new vector gives back the memory, which clear() would keep.
  m_VideoCmd = std::vector<VideoAction>();
  m_VideoUser.clear();
}

// ---- The players

void VideoLink::rewind() {
  // Users who came in during the replay vanish, and the listed players start again with only id,
  // chair and name.
  m_VideoUser.clear();
  for (auto& [id, chair, name] : m_VideoData.players) {
    auto& user = m_VideoUser[id];
    user.dwUserID = id, user.wChairID = chair, user.szNickName = name;
  }
}

ClientUserItem* VideoLink::getVideoUserItem(uint32_t dwUserID) { return lookUp(m_VideoUser, dwUserID); }

const ClientUserItem* VideoLink::getTableUserItem(uint16_t chair) const {
  // rewind() already gives the listed players their chairs, so the chair alone does not prove that
  // somebody is seated; the status has to say so.
  for (auto& [id, user] : m_VideoUser)
    if (user.wChairID == chair && user.cbUserStatus > df::US_SIT && user.cbUserStatus != df::US_LOOKON) return &user;
  return nullptr;
}

bool VideoLink::hasPlayerAt(uint16_t chair) const {
  return getTableUserItem(chair) || std::ranges::count(m_VideoData.players, chair, &VideoPlayer::wChairID);
}

// ---- Frame actions

bool VideoLink::StartVideoFrameAction(const VideoAction& action) {
  // Without a page nothing is applied, yet the return value still tells the caller whose action it
  // is. The apply() methods can therefore use getViewFrame() without a test of their own.
  if (link_.getViewFrame()) std::visit([this](auto& record) { apply(record); }, action);
  return !std::holds_alternative<VideoStep>(action);
}

void VideoLink::apply(const VideoScene& scene) {
  // The page on show need not be a replay engine, and then the scene is passed over.
  if (auto* game = dynamic_cast<VideoGame*>(link_.getViewFrame())) game->onVideoSceneMessage(scene);
}

void VideoLink::apply(const std::vector<TableGradeItem>& rows) {
  if (!rows.empty()) link_.tell(&PrivateTableEvents::onEventTableGrade, rows);
}

void VideoLink::apply(const VideoUserEnter& record) {
  static constexpr std::size_t MostUsers = UINT8_MAX;  // the file's head counts them in a byte
  // With 255 users known, a new id is ignored, while a known one may still enter again and have
  // its record replaced.
  if (m_VideoUser.size() >= MostUsers && !m_VideoUser.contains(record.dwUserID)) return;
  link_.getViewFrame()->onEventUserEnter(m_VideoUser[record.dwUserID] = userOf(record));
}

void VideoLink::apply(const UserScore& record) {
  auto* user = getVideoUserItem(record.dwUserID);
  if (!user) return;
  keepScore(*user, record);
  link_.getViewFrame()->onEventUserScore(*user);
}

void VideoLink::apply(const UserStatus& record) {
  auto* user = getVideoUserItem(record.dwUserID);
  if (!user) return;
  // Naming UserSeat as the type swaps only the seat part of the record, so name and score stay,
  // and the old seat is returned for the event. A user who leaves keeps his record here.
  auto before = std::exchange<UserSeat>(*user, {record.wTableID, record.wChairID, record.cbUserStatus});
  link_.getViewFrame()->onEventUserStatus(*user, before);
}

static const bool known = registerRoomPart<VideoLink>();
