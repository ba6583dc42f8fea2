#include "plaza/room/GameFrameEngine.h"

#include "client/AgentManage.h"
#include "client/Profile.h"
#include "client/df.h"
#include "plaza/link/LogonFrame.h"
#include "plaza/room/MatchFrameEngine.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

static constexpr char NoRoom[] = "获取房间信息失败！";
static constexpr double OtherServerPause = 1.5;  // the old server gives the seat up first

GameFrameEngine::GameFrameEngine(RoomHost& host) : host_(host) {
  TAG = "GameFrameEngine";
  longLived_ = true;
  setCallBack(life_.bind([this](const FrameResult& result) { onGameCallBack(result); }));
  onReConnectEvent = life_.bind([this](int count, int max) {
    if (view_) view_->onReConnectEvent(count, max);
  });
  listenToRoom();
  listenToUsers();
  listenToTable();
  for (auto make : RoomPart::registry()) parts_.push_back(make(*this));
}
GameFrameEngine::~GameFrameEngine() = default;

GameFrameEngine& GameFrameEngine::setKindInfo(uint16_t wKindID, uint32_t dwKindVersion) {
  m_wKindID = wKindID;
  m_dwKindVersion = dwKindVersion;
  return *this;
}

void GameFrameEngine::onStopWorking() {
  fastDesk_.stop();
  retryDelay_.stop();
  reconnecting_ = lostInBackground_ = false;
  TIME_OVER = LongWait;  // no fail-over is running any more
  connectLimit = ConnectLimit;
  if (_logonFrame) _logonFrame->onCloseSocket();
  onCloseSocket();
}

// ---- Entering

bool GameFrameEngine::begin(const std::string& host, uint16_t port) {
  onStopWorking();                                // the room that was asked for last is the one that counts
  for (auto& part : parts_) part->onCleanRoom();  // a table whose page was replaced has not done it
  return onCreateSocket(host, port);
}

bool GameFrameEngine::onLogonRoom() {
  _logonList.clear();
  m_TryList.reset();
  auto* room = ServerManage.GetRoomInfo();
  if (!room) {
    report({FrameResult::Failed, NoRoom});
    return false;
  }
  if (!room->IsYueZhan() && room->wServerID != GlobalUserItem.wLockServerID)
    m_TryList = TryList{room->lCellScore, {room->wServerID}};
  m_nLogonMode = room->wServerType & df::TABLE_GENRE_DISTRIBUTE ? DISTRIBUTE : room->IsYueZhan() ? BATTLE : NORMAL;
  m_szRoomName = room->szServerName;
  return begin(room->szServerDomain, room->wServerPort);
}

bool GameFrameEngine::onLogonBattleRoom() {
  _reConnectCount = 0;
  _logonList.clear();
  m_TryList.reset();
  auto& table = ServerManage;
  if (!table.szServerDomain.empty() && table.wServerPort)
    _logonList.push_back({table.szServerDomain, table.dwServerAddrDX, table.wServerPort});
  for (auto& agent : AgentManage.getServerAgent(uint16_t(table.nCurServerID.value_or(0))))
    _logonList.push_back({agent.szServiceDomain, agent.dwServiceAddr, agent.wServicePort, true});
  if (_logonList.empty()) {
    report({FrameResult::Failed, NoRoom});
    return false;
  }
  m_nLogonMode = BATTLE;
  m_szRoomName = "约战房";
  m_bReConnect = false;
  auto& first = _logonList.front();
  first.bUsed = true;
  return begin(first.domain, first.port);
}

bool GameFrameEngine::onLogonMatch(const MS_MatchGroupItem& group) {
  part<MatchFrameEngine>().begin(ServerManage.MatchItem, group.id);
  _logonList.clear();
  m_TryList.reset();
  m_nLogonMode = MATCH;
  m_szRoomName.clear();
  return begin(group.szServerDomain, group.wServerPort);
}

void GameFrameEngine::onChangeBattleRoom(bool sameServer) {
  standUp(true);
  onStopWorking();
  reconnecting_ = true;  // the table's clock runs on
  auto onFastLogonBattleRoom = [this] { onLogonBattleRoom(); };
  sameServer ? onFastLogonBattleRoom() : fastDesk_.after(OtherServerPause, onFastLogonBattleRoom);
}

void GameFrameEngine::resetRoom() {
  room_ = {{}, RoomUsers(GlobalUserItem.dwUserID)};
  for (auto& part : parts_) part->onConnected();
}

void GameFrameEngine::onConnectCompeleted() {
  static constexpr uint16_t Behaviour = 0x0102, SeatMe = 0x1000;
  resetRoom();
  RoomLogon me;
  me.wKindID = m_wKindID;
  me.dwPlazaVersion = df::CLIENT_VERSION;
  me.dwKindVersion = m_dwKindVersion;
  me.cbDeviceType = appdf.DEVICE_TYPE;
  me.wBehaviorFlags = m_nLogonMode == NORMAL ? Behaviour | SeatMe : Behaviour;
  me.dwAccountStationID = GlobalUserItem.dwStationID;
  me.dwStationID = stationID();
  me.dwUserID = GlobalUserItem.dwUserID;
  me.szLogonPass = GlobalUserItem.szLogonPass;
  me.szMachineID = GlobalUserItem.szMachine;
  me.dLongitude = appdf.longitude;
  me.dLatitude = appdf.latitude;
  me.dwMappedNum = ServerManage.dwCurMappedNum;
  if (m_nLogonMode == MATCH)
    part<MatchFrameEngine>().sendLogonMatch(me);
  else
    sendSocketData({df::MDM_GR_LOGON, df::SUB_GR_LOGON_MOBILE_NEW, me});
  await(Logon);
}

// ---- The room's first messages

void GameFrameEngine::listenToRoom() {
  messages_.on(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FINISH, [this] { onLogonFinish(); });
  messages_.on<RoomLogonFailure>(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FAILURE, [this](auto& refusal) { onLogonFailure(refusal); });
  messages_.on(df::MDM_GR_LOGON, df::SUB_GR_UPDATE_NOTIFY, [this] { onUpdateNotify(); });
  messages_.on<RoomConfig>(df::MDM_GR_CONFIG, df::SUB_GR_CONFIG_SERVER, [this](auto& config) { room_.config = config; });
  messages_.on(df::MDM_GR_CONFIG, df::SUB_GR_CONFIG_FINISH, [] {});
}

void GameFrameEngine::onLogonFinish() {
  await(Nothing);
  GlobalUserItem.wLockServerID = df::INVALID_ITEM;
  getTableID() == df::INVALID_TABLE ? onEnterRoom() : onEnterTable();
}

void GameFrameEngine::onLogonFailure(const RoomLogonFailure& refusal) {
  GlobalUserItem.wLockServerID = refusal.wLockServerID;
  finish({FrameResult::Failed, refusal.szDescribe});
}

void GameFrameEngine::onUpdateNotify() {
  GlobalUserItem.wLockServerID = df::INVALID_ITEM;
  onOldVersion();
}

void GameFrameEngine::onSocketEvent(const CCmd_Data& message) {
  if (message.main == df::MDM_GF_GAME) return onGameMessage(message);
  if (message.main == df::MDM_GF_FRAME && message.sub == df::SUB_GF_GAME_SCENE) return onGameScene(message);
  if (messages_.take(message) != MessageTable::Handled) logUntaken(message);
}
