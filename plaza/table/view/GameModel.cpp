#include "plaza/table/view/GameModel.h"

#include <cmath>

#include "floor/widget/Toast.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/table/view/SysExitGameLayer.h"
#include "plaza/user/ServerManage.h"

GameModel::GameModel(GameFrameEngine& frame, ClientScene& scene) : m_pGameFrame(frame), m_pScene(scene) {}

void GameModel::entered() {
  m_pGameFrame.setViewFrame(this);
  m_GameView = onCreateView();
  initGameEngine();
  onInitControl();
  onInitFinish();
  if (getTableID() != df::INVALID_TABLE) showPopWait();  // until the first scene
}

void GameModel::leaving() {
  closeControls();
  if (m_pGameFrame.getViewFrame() != this) return;
  m_pGameFrame.onStopWorking();  // the page is removed while still in the room: no view would get its messages
  m_pGameFrame.setViewFrame(nullptr);
}

void GameModel::resetTable() {
  resetGameEngine();
  if (m_GameView) m_GameView->resetGameView();
}

void GameModel::showPopWait() { wait(BaseFrame::LongWait, !m_pScene.isWaiting()); }

// A wait that replaces another must not hide the close button again: the first countdown counts.
void GameModel::wait(double closableAfter, bool anew, const std::string& message) {
  double now = Stage::the().now();
  closableFrom_ = anew ? now + closableAfter : std::min(closableFrom_, now + closableAfter);
  lastWait_ = now;
  m_pScene.showPopWait(
      {.cancel = bind([this] { giveUpWaiting(); }), .delay = std::max(0., closableFrom_ - now), .message = message});
}

void GameModel::giveUpWaiting() {
  m_pGameFrame.onStopWorking();
  m_pGameFrame.onExitRoom();
}

void GameModel::dismissPopWait() { m_pScene.dismissPopWait(); }
void GameModel::onShowPopShop(bool show) { m_pScene.showPopShop(show); }

// ---- Leaving

void GameModel::onExitGame(const std::string& reason) {
  if (m_pScene.getCurScene() != this) return after(0, [=, this] { onExitGame(reason); });  // wait until the page is current
  showToast(&m_pScene, reason);
  m_pGameFrame.onExitRoom();
}

void GameModel::onCleanGame() {
  stopActions();
  killGameClock();
  if (m_GameView) m_GameView->exitClean();
}

bool GameModel::onExitRoom(const std::string&) {
  killGameClock();
  if (m_pGameFrame.isSocketServer()) m_pGameFrame.standUp(true);
  closeControls();
  if (m_GameView) m_GameView->exitClean();
  return false;
}

bool GameModel::onKeyBack() {
  for (auto* control : controls_)
    if (control->onKeyBack()) return true;
  if (!exitDialog_) onQueryExitGame();
  return true;
}

// ---- Other tables

bool GameModel::userReady() {
  m_bChangeDesk = m_pGameFrame.mode() == GameFrameEngine::DISTRIBUTE;  // there "ready" means: at any table
  readyAsked_ = true;
  return m_pGameFrame.userReady();
}

void GameModel::changeDesk(uint16_t chair) {
  if (m_pGameFrame.mode() == GameFrameEngine::DISTRIBUTE) {
    m_bChangeDesk = true;
    m_pGameFrame.queryDistributeMode();
  } else if (isBattleMode()) {
    m_bChangeDesk = true;
    m_pGameFrame.sitDown(getTableID(), chair, ServerManage.szBattlePassword);
  } else {
    changePublicDesk();
  }
}

void GameModel::changePublicDesk() {
  double now = std::floor(Stage::the().now());
  if (now - m_lChangeDeskTime < 2) return showToast(&m_pScene, "亲，换的太频繁啦！");
  m_lChangeDeskTime = now;
  auto* me = getMeUserItem();
  m_bChangeDesk = me && me->cbUserStatus < df::US_PLAYING && m_pGameFrame.queryChangeDesk();
  if (m_bChangeDesk) showPopWait();
}

void GameModel::onEnterTable() {
  for (auto* control : controls_) control->onEnterTable();
  if (std::exchange(m_bChangeDesk, false)) resetTable();
  if (m_pGameFrame.mode() == GameFrameEngine::DISTRIBUTE && !m_pScene.isWaiting()) showPopWait();  // until the scene
}

bool GameModel::onExitTable() {
  if (isMatchMode()) return true;
  if (m_bChangeDesk) resetTable();
  return m_bChangeDesk;
}

void GameModel::onEventQuestFailure(const std::string& text) {
  bool asked = m_bChangeDesk || readyAsked_;
  for (auto* control : controls_) asked |= control->endRequest();
  if (asked) showToast(&m_pScene, text);  // else it is about nothing that the player asked for
  if (m_bChangeDesk) dismissPopWait();
  m_bChangeDesk = readyAsked_ = false;
}

// ---- Messages of the room

bool GameModel::onSystemMessage(bool close, uint16_t type, const std::string& text) {
  if (close || !(type & df::SMT_RUNNING))
    for (auto* control : controls_) control->endRequest();
  if (!m_GameView || !type || text.empty()) return false;
  if (close && !exitDialog_) {
    killGameClock();
    exitDialog_ = &add<SysExitGameLayer>(text, [this] { onExitGame(); });
  } else if (type & df::SMT_RUNNING) {
    if (!isMatchMode() && !m_GameView->notifyMessage(text)) showToast(this, text);
  } else if (type & df::SMT_DIALOG) {
    add<AlertLayer>(text);
  }
  return true;
}

void GameModel::onReConnectEvent(int, int) {
  static constexpr double SteadyTime = 10;  // a line lost again sooner is still the same trouble
  wait(3, !m_pScene.isWaiting() && Stage::the().now() - lastWait_ >= SteadyTime, "重连中...");
}

// The hand that was on the table is over, and no scene will come until the match seats the player again.
void GameModel::onEnterRoom() {
  dismissPopWait();
  onReInit();
}

void GameModel::onReInit() {
  killGameClock();
  resetTable();
}
