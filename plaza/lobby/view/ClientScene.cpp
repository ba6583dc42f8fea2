#include "plaza/lobby/view/ClientScene.h"

#include "client/Application.h"
#include "client/HuaWei.h"
#include "client/NotOpen.h"
#include "client/Profile.h"
#include "floor/base/Log.h"
#include "floor/draw/Atlas.h"
#include "floor/widget/Toast.h"
#include "phone/Phone.h"
#include "plaza/link/CMatchFrame.h"
#include "plaza/link/ServerNotify.h"
#include "plaza/link/club/CTeaHouseFrame.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/DistributeLayer.h"
#include "plaza/lobby/view/GlobalNotify.h"
#include "plaza/media/HeadControl.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

static constexpr double LongestHand = 600;

static std::map<int, ClientScene::Factory>& table() {
  static std::map<int, ClientScene::Factory> all;
  return all;
}
const std::map<int, ClientScene::Factory>& ClientScene::pages() { return table(); }
bool ClientScene::registerPage(int tag, Factory make) {
  table()[tag] = std::move(make);
  return true;
}

ClientScene::ClientScene()
    : _matchFrame(std::make_unique<CMatchFrame>(m_pGatewayFrame)),
      _gameFrame(std::make_unique<GameFrameEngine>(roomHost_)),
      _teaHouseFrame(std::make_unique<CTeaHouseFrame>(m_pGatewayFrame)),
      _bg(add<Sprite>(Middle)),
      _sceneLayer(add<Node>(at(0, 0, BottomLeft))),
      m_VersionTxt(add<CVersionText>(at(6, 2, BottomLeft))),
      balances_(add<Node>()) {
  _sceneLayer.size = Screen;
  m_VersionTxt.showVersionInfo();
  listen();
}
ClientScene::~ClientScene() = default;

ClientScene* ClientScene::current() { return dynamic_cast<ClientScene*>(Stage::the().scene()); }

void ClientScene::listen() {
  phone().background = bind([this](bool back) { onBackGroundCallBack(back); });
  ServerNotify.serverNotifyChange = bind([this](const StationNotify& notify) {
    if (auto* page = getCurScene()) page->serverNotifyChange(notify.info);
  });
  ServerNotify.pushNotifyChange = bind([this](const std::vector<PushNotify>&) {
    if (auto* page = getCurScene()) page->pushNotifyChange();
  });
  HeadControl.listen(bind([this](uint32_t user, uint32_t custom) {
    if (auto* page = getCurScene()) page->onCustomFaceInfo(user, int32_t(custom));
  }));
  m_pGatewayFrame.notifyMatchRemind = bind([this](const MatchRemind& match) { GlobalNotify::notifyMatchRemind(*this, match); });
  WealthChanged.listen(bind([this] {
    if (auto* page = getCurScene()) page->onSocreUpdate();
  }));
  ImageDownload.onDownloadInfo = bind([this](uint32_t match) {
    if (auto* page = getCurScene()) page->onDownloadInfo(match);
  });
  ServerNotify.updataTopNotify(int(stationID()));
}

// ---- Pages

Page* ClientScene::getCurScene() const {
  return changing_ || !stack_.top() ? nullptr : dynamic_cast<Page*>(_sceneLayer.child(*stack_.top()));
}

// A page change that is requested inside a page's hook waits until the current change is complete.
void ClientScene::onChangeView() {
  if (changing_) return after(0, [this] { onChangeView(); });
  if (auto below = stack_.below()) switchTo(*below, {}, Pop);
}

void ClientScene::returnTo(int tag, std::any args) {
  if (changing_) return after(0, [=, this] { returnTo(tag, args); });
  if (!shows(tag)) switchTo(tag, std::move(args), stack_.cutDownTo(tag) ? Pop : Push);
}

// What the pages share need not be packed again, but if the next page found no room, it would be painted twice.
static void makeRoomForPictures() {
  auto& pages = Atlas::the().pages();
  if (pages.size() > 1 || (pages.size() == 1 && pages[0].filled() > Atlas::Height * 3 / 4)) Atlas::the().empty();
}

void ClientScene::switchTo(int tag, std::any args, Step step) {
  if (changing_) return after(0, [=, this] { switchTo(tag, args, step); });
  if (stack_.top() == tag) return;
  Dialogs::close(*this, VIDEO_NUM_INPUT);
  prepareFor(tag);
  dismissDistribute();
  dismissPopWait();
  auto make = table().find(tag);
  if (make == table().end()) {
    say("ClientScene", "missing: page", tag);
    return showToast(this, NotOpen, 2);
  }
  makeRoomForPictures();
  if (shows(df::SCENE_GAME) && !_gameFrame->isVideoMode()) {
    auto* me = _gameFrame->getMeUserItem();  // none after a lost link
    bool over = me && me->cbUserStatus < df::US_PLAYING && !_gameFrame->isMatchMode();
    doubtBalances(over ? 0 : LongestHand);  // the hand or the match that he leaves may run on
  }
  changing_ = true;
  guarded("a change of pages", [&] {
    auto page = make->second(*this, args);  // none where the edition has it switched off
    page ? replace(tag, std::move(page), step) : showToast(this, NotOpen, 2);
  });
  changing_ = false;
  _bg.visible = m_VersionTxt.visible = !shows(df::SCENE_GAME);
  m_VersionTxt.showVersionInfo(shows(df::SCENE_ROOMLIST) ? ServerManage.nCurGameKind : 0);
  askForBalances();
}

void ClientScene::prepareFor(int tag) {
  if (tag != df::SCENE_GAME) VoiceControl.playMusic("sound/background.mp3");
  bool entering = !_gameFrame->getViewFrame() && tag != df::SCENE_GAME && tag != df::SCENE_MATCHWAIT;
  if (entering) _gameFrame->onStopWorking();  // its wait goes with the page, and no table may open over the next one
  auto leaveRoom = [this] {
    _gameFrame->onStopWorking();
    _gameFrame->setViewFrame(nullptr);
  };
  switch (tag) {
    case df::SCENE_LOGON:
      leaveRoom();
      _teaHouseFrame->stopService();
      m_pGatewayFrame.clearSocketAgent();
      _matchFrame->stopService();
      m_pGatewayFrame.onCloseSocket();
      break;
    case df::SCENE_GAMELIST:
      _teaHouseFrame->stopService();
      m_pGatewayFrame.clearSocketAgent();
      m_pGatewayFrame.onConnectGateway();
      break;
    case df::SCENE_MATCHLIST:
      leaveRoom();
      _teaHouseFrame->stopService();
      break;
    case df::SCENE_TEAHOUSE:
      m_pGatewayFrame.setSocketAgent(*_teaHouseFrame);
      break;
    case df::SCENE_GAME:
      _matchFrame->stopService();
      break;
  }
}

// The way back leads past these pages: it would build them without their link, match, record or club.
static bool opensOnce(const PageStack& pages) {
  bool clubs = pages.top() == df::SCENE_BATTLE_CREATE && pages.below() == df::SCENE_TEAHOUSE;
  return clubs || pages.top() == df::SCENE_GAME || pages.top() == df::SCENE_MATCHWAIT || pages.top() == df::SCENE_BATTLE_SCORE;
}

void ClientScene::replace(int tag, std::unique_ptr<Page> made, Step step) {
  if (auto* old = dynamic_cast<Page*>(stack_.top() ? _sceneLayer.child(*stack_.top()) : nullptr)) {
    old->onDestroy();
    old->onExitTransitionStart();
    old->onExit();
    old->remove();
  }
  say("ClientScene", "shows page", tag);
  made->tag = tag;
  _bg.picture = made->background;
  Place here = at(0, 0, BottomLeft);
  auto& page = static_cast<Page&>(_sceneLayer.adopt(&here, std::move(made)));
  guarded("a page's beginning", [&page] {
    page.onSceneAniFinish();
    page.onEnter();
    page.onEnterTransitionFinish();
  });
  if (step == Pop)
    stack_.pop();
  else if (opensOnce(stack_))
    stack_.replaceTop(tag);
  else
    stack_.push(tag);
}

void ClientScene::onKeyBack() {
  if (isWaiting() || m_Distribute) return;
  Page* page = getCurScene();
  if (!page || !page->onKeyBack()) onChangeView();
}

void ClientScene::onExitClient() {
  HuaWei.gameEnd(*this);
  _gameFrame->onStopWorking();
  _teaHouseFrame->onCloseSocket();
  m_pGatewayFrame.onCloseSocket();
  VoiceControl.releaseVoice();
  stopActions();
  phone().background = {};
  MyApp::run();
}

// ---- Over all pages

void ClientScene::showPopShop(bool show) {
  if (!m_PopShop) m_PopShop = &Dialogs::open(*this, POP_SHOP);
  m_PopShop->visible = show;
}

void ClientScene::showPopWait(Wait wait) {
  popCancel_ = wait.cancel;
  _popWait = hold(std::move(wait));
}

void ClientScene::cancelPopWait() {
  if (!_popWait) return;
  dismissPopWait();
  popCancel_();
}

void ClientScene::onShowActive() {
  if (df::ActiveSupport) Dialogs::open(*this, EVENTS, {}, at(0, 0, BottomLeft).above(Layers::Wait + 1));
}

void ClientScene::showDistribute() {
  dismissPopWait();  // the wait layer would cover the leave button
  if (m_Distribute) return;
  m_Distribute = &add<DistributeLayer>([this] { _gameFrame->onLeaveDistribute(); });
}

void ClientScene::dismissDistribute() {
  if (m_Distribute) std::exchange(m_Distribute, nullptr)->remove();
}

static const bool known = MyApp::announce("plaza.src.views.ClientScene", [] {
  auto scene = std::make_unique<ClientScene>();
  scene->onChangeView(SCENE_LOGON);
  return scene;
});
