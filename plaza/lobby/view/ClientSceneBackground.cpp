// What the lobby does when the app goes to the background and returns, and with the deep link that brought it back.
#include "plaza/lobby/LaunchLink.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

static constexpr double LongAbsence = 900;

void ClientScene::onBackGroundCallBack(bool back) {
  if (m_bBack != back) return;  // a repeated notification
  m_bBack = !back;
  _gameFrame->onBackGround(!back);
  double away = Stage::the().now() - std::exchange(CheckTime, Stage::the().now());
  if (!back) {
    Stage::the().cancelTouch();
    recordVoice = VoiceControl.bVoiceAble || VoiceControl.isMusicDelayed();
    return VoiceControl.setVoiceAble(false);
  }
  if (recordVoice) VoiceControl.DelayMusic();
  if (away > LongAbsence) {
    GlobalUserItem.bHasLogon = false;
    return onExitClient();
  }
  followLaunchLink();
}

void ClientScene::followLaunchLink() {
  auto link = pendingLaunchLink();
  if (shows(df::SCENE_GAME)) {
    bool there = _gameFrame->mode() == GameFrameEngine::BATTLE && link.number == ServerManage.dwCurMappedNum;
    if (link.number && there) useUpLaunchLink();
    CleanOutVideoInfo();  // no replay opens during a game, nor by surprise after it
    return;
  }
  if (shows(df::SCENE_LOGON) || !getCurScene()) return;  // the home page follows it after the log-on
  switch (link.kind) {
    case LaunchLink::Room:
      useUpLaunchLink();
      ServerManage.dwCurMappedNum = link.number;
      if (!getCurScene()->onStartMapNum(link.text)) onChangeView(SCENE_BATTLE_FIND, {link.text});
      return;
    case LaunchLink::Club:
      useUpLaunchLink();
      if (link.number && !getCurScene()->onStartGroup(link.number)) onChangeToDstView(SCENE_TEAHOUSE, {link.number});
      return;
    case LaunchLink::Replay:
      cancelPopWait();
      [[fallthrough]];
    case LaunchLink::None:
      CheckOutVideoInfo();
  }
}

bool ClientScene::CheckOutVideoInfo() {
  auto code = GetOutVideoInfo();
  CleanOutVideoInfo();
  if (code.empty()) return false;
  Dialogs::close(*this, VIDEO_NUM_INPUT);
  Dialogs::open(*this, REPLAY_CODE, {code}, at(0, 0, BottomLeft).tagged(VIDEO_NUM_INPUT));
  return true;
}
