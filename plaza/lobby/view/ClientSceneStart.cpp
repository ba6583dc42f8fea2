// How games start from the lobby.
#include "client/GameListInfo.h"
#include "floor/widget/Toast.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/lobby/view/GameUpdateLayer.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/room/VideoLink.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/RoomGroups.h"
#include "plaza/user/ServerManage.h"

void ClientScene::StartCheck(int kind, Reply<bool> callback) {
  if (!_updataLayer) _updataLayer = &add<GameUpdateLayer>(at(0, 0, BottomLeft).above(Layers::OverWait), *this);
  _updataLayer->StartCheck(kind, std::move(callback));
}

void ClientScene::refuse(const std::string& words) {
  dismissPopWait();
  showToast(this, words);
}

void ClientScene::enterGame(std::function<void(const GameEntry&)> then) {
  StartCheck(ServerManage.nCurGameKind, bind([=, this](bool ready) {
               if (!ready) return;
               GameListInfo.SetGameFavourite(ServerManage.nCurGameKind);
               auto* game = GameListInfo.isGameSupport(ServerManage.nCurGameKind);
               game ? then(*game) : refuse("找不到游戏信息!");
             }));
}

void ClientScene::onStartGame(int kindID, int wServerID) {
  if (kindID) ServerManage.nCurGameKind = kindID;
  if (wServerID) ServerManage.nCurServerID = wServerID;
  enterGame([this](const GameEntry& game) {
    auto* room = ServerManage.GetRoomInfo();
    if (!room) return refuse("找不到房间信息!");
    bool comesBack = room->wServerID == GlobalUserItem.wLockServerID;  // returning to a running hand skips the coin limits
    auto words = comesBack ? "" : enterRefusal(*room, GlobalUserItem.lUserScore);
    if (!words.empty()) return refuse(words);
    logon(game, 2, [this] { return _gameFrame->onLogonRoom(); });
  });
}

void ClientScene::onStartBattleGame(std::optional<uint32_t> dwGroupID) {
  enterGame([=, this](const GameEntry& game) {
    bool begun = logon(game, 3, [this] { return _gameFrame->onLogonBattleRoom(); });
    if (begun) ServerManage.nCurGroupID = dwGroupID;  // where the player returns to
  });
}

ClientScene::ReplayFile ClientScene::onStartGameVideo(int kindID, const std::string& file) {
  if (shows(df::SCENE_GAME)) return ReplayFile::Keep;
  if (_gameFrame->isSocketServer()) return showToast(this, "游戏链接未关闭!"), ReplayFile::Keep;
  auto kind = _gameFrame->loadVideoData(file);
  if (!kind || (kindID && kindID != *kind)) return showToast(this, "读取录像数据失败!"), ReplayFile::Forget;
  auto verdict = _gameFrame->part<VideoLink>().isWhole() ? ReplayFile::Keep : ReplayFile::Forget;
  if (!GameListInfo.isVideoSupport(*kind)) return showToast(this, "当前客户端版本不支持此游戏录像！"), verdict;
  StartCheck(*kind, bind([this, kind](bool ready) {
    if (!ready) return;
    ServerManage.nCurGameKind = *kind;
    onChangeView(SCENE_GAME);
  }));
  return verdict;
}

void ClientScene::onStartMatch(int kindID, const MS_MatchGroupItem& group, Reply<> cancel) {
  ServerManage.nCurGameKind = kindID;
  ServerManage.nCurServerID = group.wServerID;
  enterGame([=, this](const GameEntry& game) {
    auto begin = [&] { return _gameFrame->onLogonMatch(group); };
    if (cancel) logon(game, 3, begin, cancel);  // unless whoever asked has gone meanwhile
  });
}

// From here on the room link opens the table, or shows the error.
bool ClientScene::logon(const GameEntry& game, double cancelAfter, const std::function<bool()>& begin, Reply<> cancel) {
  _gameFrame->setKindInfo(uint16_t(game.id), game.version);
  if (!cancel) cancel = bind([this] { _gameFrame->onStopWorking(); });
  showPopWait({.cancel = cancel, .delay = cancelAfter});
  bool begun = begin();
  if (!begun) dismissPopWait();
  return begun;
}

void ClientScene::OnTimeExitGame(double minutes) {
  if (minutes < 60 || shows(df::SCENE_LOGON) || child(TIME_IS_UP)) return;
  auto leave = bind([this] {
    if (shows(df::SCENE_GAME)) _gameFrame->standUp(true);  // so that the other players do not wait for him
    onChangeToDstView(SCENE_LOGON);
  });
  add<AlertLayer>(at(0, 0, BottomLeft).tagged(TIME_IS_UP).above(Layers::OverWait), "今日游戏时长已用完！", std::move(leave));
}
