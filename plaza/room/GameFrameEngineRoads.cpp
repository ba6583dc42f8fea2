// The room link's transitions: entering the room, taking and leaving a table, reconnecting, and trying other rooms.
#include <algorithm>

#include "client/AgentManage.h"
#include "client/Profile.h"
#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/stage/Stage.h"
#include "plaza/link/LogonFrame.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/room/PrivateTableLink.h"
#include "plaza/user/ServerManage.h"

// ---- Coming and going

void GameFrameEngine::onEnterRoom() {
  switch (m_nLogonMode) {
    case BATTLE:
      return void(sitDown(ServerManage.wBattleTableID, df::ANY_CHAIR, ServerManage.szBattlePassword));
    case DISTRIBUTE:
      return void(queryDistributeMode());
    case MATCH:
      if (view_) view_->onEnterRoom();
      return;
    case NORMAL:
      return await(Seat);  // the server seats the player by itself
    case VIDEO:
      return;
  }
}

void GameFrameEngine::onEnterTable() {
  if (!host_.showsGame())
    host_.openGame();
  else if (view_)
    view_->onEnterTable();
  if (!isSocketServer()) return;  // the game has left the room in its hook
  if (m_nLogonMode == DISTRIBUTE) host_.dismissDistribute();
  sendGameOption();
}

void GameFrameEngine::sendGameOption() {
  sendSocketData({df::MDM_GF_FRAME, df::SUB_GF_GAME_OPTION, GameOption{0, df::CLIENT_VERSION, m_dwKindVersion}});
  await(Scene);
}

void GameFrameEngine::onExitTable() {
  if (view_ && view_->onExitTable()) return;
  if (m_nLogonMode != DISTRIBUTE) onExitRoom();
}

void GameFrameEngine::onExitRoom(const std::string& reason) {
  if (view_ && view_->onExitRoom(reason)) {
    view_ = nullptr;
    return;
  }
  onCleanRoom();
  if (host_.showsGame()) {
    host_.toast(reason);
    return returnFromGame();
  }
  if (reTryLogonRoom()) return;
  m_TryList.reset();
  host_.toast(reason);
  host_.dismissPopWait();
}

void GameFrameEngine::onLeaveDistribute() {
  m_TryList.reset();  // no other room either
  onExitRoom();
}

void GameFrameEngine::onCleanRoom() {
  for (auto& part : parts_) part->onCleanRoom();
  onStopWorking();
  host_.dismissDistribute();
  view_ = nullptr;
}

void GameFrameEngine::returnFromGame() {
  if (isVideoMode()) return host_.leaveGame(RoomHost::PageBelow);
  if (!isBattleMode()) return host_.leaveGame(m_nLogonMode == MATCH || isMatchMode() ? RoomHost::MatchList : RoomHost::RoomList);
  auto group = std::exchange(ServerManage.nCurGroupID, std::nullopt);
  host_.leaveGame(group ? RoomHost::TeaHouse : RoomHost::GameList, group.value_or(0));
}

void GameFrameEngine::onGameCallBack(const FrameResult& result) {
  bool timedOut = result.error == ERROR_SOCKET_TIMEOUT || result.error == ERROR_SOCKET_TIMEOUT_EX;
  bool alone = m_nLogonMode == DISTRIBUTE && host_.isDistributing() && timedOut;
  onExitRoom(alone ? "当前匹配不到合适的玩家，请重试。" : result.message);
}

// ---- What the room has to answer

void GameFrameEngine::await(Awaited next) {
  static constexpr const char* names[] = {"nothing", "the log-on", "a seat", "the scene", "that he is ready"};
  if (next != awaited_) say(TAG.c_str(), "awaits", names[next]);
  awaited_ = next;
  if (next == Nothing || next == Logon)  // a log-on brings long lists, so only silence ends it: see owesMore()
    answerTimeout_.stop();
  else
    answerTimeout_.after(LongWait, [this] { onSocketError(ERROR_SOCKET_TIMEOUT); });
}

void GameFrameEngine::endWait() {
  await(Nothing);
  host_.dismissPopWait();
}

// ---- Lost connections

// A server that accepts and disconnects at once must not be retried without a delay.
bool GameFrameEngine::onReConnect(LinkState before) {
  static constexpr double RetryDelay = 1;
  static constexpr double WithoutNetwork = 60;        // a lift or a tunnel must not cost a hand or a match
  if (part<PrivateTableLink>().ended()) return true;  // there is no table to return to, and its summary must stay
  if (lastError_ == ERROR_SOCKET_DELAY_STOP && before != None) return reconnecting_ = lostInBackground_ = true;
  double now = Stage::the().now();
  if (before == Connected && now - lastReconnect_ < RetryDelay) {
    reconnecting_ = true;
    onReConnectEvent(_reConnectCount, _reConnectMax);
    retryDelay_.after(RetryDelay, [this] {
      reconnecting_ = false;
      onReConnect(None);
    });
    return true;
  }
  lastReconnect_ = now;
  if (view_) connectLimit = WithoutNetwork;
  return BaseFrame::onReConnect(before);
}

static double lifeOutOfSight(bool battle, int kind) {
  static constexpr int QuickGame = 28;
  switch (appdf.platform) {
    case Platform::Android:
      return battle ? 660 : kind == QuickGame ? 30 : 120;
    case Platform::Windows:
      return 0;
    case Platform::iOS:
      return -1;  // the system decides
  }
  return -1;
}

void GameFrameEngine::onBackGround(bool away) {
  setDelayStop(away ? lifeOutOfSight(isBattleMode(), m_wKindID) : -1);
  if (away || !std::exchange(lostInBackground_, false)) return;
  reconnecting_ = false;
  onReConnect(None);
}

void GameFrameEngine::onFlushAgent() {
  reconnecting_ = true;
  if (!_logonFrame)
    _logonFrame = std::make_unique<LogonFrame>(life_.bind([this](const FrameResult& result) { onAgents(result); }));
  _logonFrame->onCloseSocket();
  _logonFrame->connectLimit = connectLimit;
  _logonFrame->onQueryServerAgent(uint16_t(ServerManage.nCurGameKind));
}

void GameFrameEngine::onAgents(const FrameResult& result) {
  if (!std::exchange(reconnecting_, false)) return;
  std::vector<Candidate> fresh;
  auto known = [this](auto& agent) {
    return std::ranges::any_of(_logonList, [&](auto& candidate) {
      return candidate.addr == agent.dwServiceAddr && candidate.port == agent.wServicePort;
    });
  };
  if (result.code == LogonFrame::LOGON_MODE_RELOADAGENT)
    for (auto& agent : AgentManage.getServerAgent(uint16_t(ServerManage.nCurServerID.value_or(0))))
      if (!known(agent)) fresh.push_back({agent.szServiceDomain, agent.dwServiceAddr, agent.wServicePort, true});
  onFlushAgentResult(std::move(fresh));
}

void GameFrameEngine::onReConnectFail() {
  m_bReConnect = false;
  BaseFrame::onReConnectFail();
}

// ---- Rooms that cannot be entered

bool GameFrameEngine::reTryLogonRoom() {
  auto* rooms = ServerManage.GetRoomList();
  if (!m_TryList || !rooms || (m_nLogonMode != NORMAL && m_nLogonMode != DISTRIBUTE)) return false;
  auto& tried = m_TryList->servers;
  auto alike = [&](const GameServerItem& room) {
    bool allots = room.wServerType & df::TABLE_GENRE_DISTRIBUTE;
    return !(room.wServerType & (df::TABLE_GENRE_CREATE | df::GAME_GENRE_MATCH)) && allots == (m_nLogonMode == DISTRIBUTE) &&
           room.lCellScore == m_TryList->lCellScore && std::ranges::find(tried, room.wServerID) == tried.end();
  };
  auto next = std::ranges::find_if(*rooms, alike);
  if (next == rooms->end()) return false;
  tried.push_back(next->wServerID);
  ServerManage.nCurServerID = next->wServerID;
  m_szRoomName = next->szServerName;
  _logonList.clear();
  host_.showPopWait([this] { onStopWorking(); });
  begin(next->szServerDomain, next->wServerPort);  // what fails here leads to the next room
  return true;
}
