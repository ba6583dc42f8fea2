// The room link at a table: its users, the table's messages, and the player's requests.
#include "client/df.h"
#include "floor/base/Log.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/room/MatchFrameEngine.h"
#include "plaza/room/PrivateTableLink.h"
#include "plaza/user/GlobalUserItem.h"

// ---- Users

void GameFrameEngine::listenToUsers() {
  constexpr auto Main = df::MDM_GR_USER;
  messages_.on<UserEnter>(Main, df::SUB_GR_USER_ENTER, [this](auto& user) { onUserEnter(user); });
  messages_.on<UserScore>(Main, df::SUB_GR_USER_SCORE, [this](auto& score) { onUserScore(score); });
  messages_.on<UserStatus>(Main, df::SUB_GR_USER_STATUS, [this](auto& status) { onUserStatus(status); });
  messages_.on<RequestFailure>(Main, df::SUB_GR_REQUEST_FAILURE, [this](auto& refusal) { onRequestFailure(refusal.szDescribe); });
  messages_.on<UserWealth>(Main, df::SUB_GR_USER_WEALTH_EX, [](auto& wealth) { GlobalUserItem.apply(wealth); });
  messages_.on(Main, df::SUB_GR_USER_WAIT_DISTRIBUTE, [this] {
    await(Nothing);
    host_.showDistribute();
  });
}

const ClientUserItem* GameFrameEngine::findAtTable(uint32_t dwUserID) const {
  auto* user = findUser(dwUserID);
  return user && user->atTable() && user->wTableID == getTableID() ? user : nullptr;
}

void GameFrameEngine::onUserEnter(const UserEnter& record) {
  if (record.cbUserStatus == df::US_LOOKON && record.dwUserID == GlobalUserItem.dwUserID && !getMeUserItem())
    return finish({FrameResult::Failed, "不支持观看模式"});
  if (record.dwUserID == GlobalUserItem.dwUserID && isGoldMode()) GlobalUserItem.setWealth(Wealth::Coins, record.lScore);
  auto* user = room_.users.enter(record);
  if (user && view_) view_->onEventUserEnter(*user);
}

void GameFrameEngine::onUserScore(const UserScore& record) {
  bool own = record.dwUserID == GlobalUserItem.dwUserID;
  if (!own && isAllowAvertCheatMode() && !isMatchMode()) return;
  auto* user = room_.users.score(record);
  if (!user) return;
  if (own && isGoldMode()) GlobalUserItem.setWealth(Wealth::Coins, user->lScore);
  if (view_ && user->atTable() && user->wTableID == getTableID()) view_->onEventUserScore(*user);
}

// After a private table's results the server frees its seats, but the players stay until they have seen the summary.
void GameFrameEngine::onUserStatus(const UserStatus& record) {
  if (part<PrivateTableLink>().ended()) return;
  auto change = room_.users.status(record, isMatchMode());
  switch (change.outcome) {
    case RoomUsers::Nothing:
      return;
    case RoomUsers::Unknown:
      return void(queryUserInfo(record.wTableID, record.wChairID));
    case RoomUsers::LeaveRoom:
      return onExitRoom();
    case RoomUsers::LeaveTable:
      return onExitTable();
    case RoomUsers::EnterTable:
      return onEnterTable();
    case RoomUsers::Tell:
      if (record.dwUserID == GlobalUserItem.dwUserID) onOwnStatus(record.cbUserStatus);
      if (view_) view_->onEventUserStatus(change.now, change.before);
  }
}

// A hand that begins means that the room has ignored the request for another table. A private room answers such a request with
// the player's status, which stays "free" when the table is full.
void GameFrameEngine::onOwnStatus(uint8_t cbUserStatus) {
  if (awaited_ == Ready && cbUserStatus >= df::US_READY) await(Nothing);
  if (awaited_ == Seat && (cbUserStatus >= df::US_PLAYING || (isBattleMode() && host_.showsGame()))) endWait();
}

void GameFrameEngine::onRequestFailure(const std::string& text) {
  bool sceneDue = awaited_ == Scene;
  if (!sceneDue) await(Nothing);
  auto* me = getMeUserItem();
  if (!me || !me->seated()) {
    bool comesBack = m_bReConnect && isBattleMode() && host_.showsGame();
    return comesBack ? part<PrivateTableLink>().onChairLost(text) : onExitRoom(text);
  }
  if (sceneDue) host_.toast(text);  // the player is waiting for the table that it refuses
  if (view_) view_->onEventQuestFailure(text);
}

// ---- The table

void GameFrameEngine::listenToTable() {
  messages_.on<GameStatus>(df::MDM_GF_FRAME, df::SUB_GF_GAME_STATUS, [this](auto& status) { room_.status = status.wGameStatus; });
  auto system = [this](auto& message) { onSystemMessage(message.wType, message.szString); };
  messages_.on<SystemMessage>(df::MDM_GF_FRAME, df::SUB_GF_SYSTEM_MESSAGE, system);
  messages_.on<SystemMessage>(df::MDM_CM_SYSTEM, df::SUB_CM_SYSTEM_MESSAGE, system);
  messages_.on<ActionMessage>(df::MDM_GF_FRAME, df::SUB_GF_ACTION_MESSAGE, system);
  messages_.on<ActionMessage>(df::MDM_CM_SYSTEM, df::SUB_CM_ACTION_MESSAGE, system);
}

void GameFrameEngine::onGameScene(const CCmd_Data& scene) {
  if (!view_ || !view_->playsGame()) return onExitRoom();
  endWait();
  if (m_bReConnect) view_->onReInit();
  if (view_) view_->onEventSceneMessage(room_.status, scene);
}

void GameFrameEngine::onGameMessage(const CCmd_Data& message) {
  if (!view_ || !view_->playsGame()) return onExitRoom();
  view_->onEventGameMessage(message);
}

// The room may refuse in words. If it spoke of something else, the answer still follows, and the table takes it.
void GameFrameEngine::endRefused() {
  auto* me = getMeUserItem();
  if (awaited_ == Seat && me && me->seated()) endWait();
  if (awaited_ != Ready) return;
  await(Nothing);
  if (view_) view_->onEventQuestFailure({});
}

void GameFrameEngine::onSystemMessage(uint16_t type, const std::string& text) {
  bool close = type & (df::SMT_CLOSE_ROOM | df::SMT_CLOSE_GAME | df::SMT_CLOSE_LINK);
  say(TAG.c_str(), "系统消息:[", close, type, text, "]");
  if (!close && !(type & df::SMT_RUNNING)) endRefused();
  if (close) {
    onCloseSocket();
    host_.dismissDistribute();
    endWait();
    if (part<PrivateTableLink>().ended()) return host_.toast(text);  // the summary leads out of the room
  }
  if (view_ && view_->onSystemMessage(close, type, text)) return;
  if (close && host_.showsGame()) {
    onCleanRoom();
    host_.leaveGame(RoomHost::PageBelow);
  }
  host_.toast(text);
}

// ---- Requests

bool GameFrameEngine::sendSocketData(const CCmd_Data& data) {
  bool ended = part<PrivateTableLink>().ended() || part<MatchFrameEngine>().ended();
  if (!isSocketServer() && ended) return false;  // a failure would leave the room before the player has seen his result
  return !reconnecting_ && BaseFrame::sendSocketData(data);
}

bool GameFrameEngine::sitDown(uint16_t table, uint16_t chair, const std::string& password) {
  await(Seat);
  return sendSocketData({df::MDM_GR_USER, df::SUB_GR_USER_SITDOWN, UserSitDown{table, chair, password}});
}
bool GameFrameEngine::queryUserInfo(uint16_t table, uint16_t chair) {
  return sendSocketData({df::MDM_GR_USER, df::SUB_GR_USER_CHAIR_INFO_REQUEST, ChairInfoRequest{table, chair}});
}
bool GameFrameEngine::queryUserInfoID(uint32_t dwUserID, uint16_t table) {
  return sendSocketData({df::MDM_GR_USER, df::SUB_GR_USER_INFO_REQ, UserInfoRequest{dwUserID, table}});
}
bool GameFrameEngine::queryChangeDesk() {
  await(Seat);
  return sendSocketData({df::MDM_GR_USER, df::SUB_GR_USER_CHAIR_REQ});
}
bool GameFrameEngine::standUp(bool forced) {
  return sendSocketData({df::MDM_GR_USER, df::SUB_GR_USER_STANDUP, UserStandUp{getTableID(), getChairID(), forced}});
}
bool GameFrameEngine::userReady() {
  auto* me = getMeUserItem();
  bool changes = !me || me->cbUserStatus < df::US_READY;  // else no answer will come
  if (changes && awaited_ == Nothing) await(Ready);
  return sendSocketData({df::MDM_GF_FRAME, df::SUB_GF_USER_READY});
}
