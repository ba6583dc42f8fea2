#include "plaza/lobby/view/ClientScene.h"

#include "client/Application.h"
#include "client/TimeControl.h"
#include "draw/Atlas.h"
#include "plaza/lobby/view/GameUpdateLayer.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/room/view/DistributeLayer.h"
#include "widget/Modal.h"

static constexpr char NotYet[] = "功能尚未开放，敬请期待！";

static std::map<int, ClientScene::Factory>& table() {
  static std::map<int, ClientScene::Factory> all;
  return all;
}
const std::map<int, ClientScene::Factory>& ClientScene::pages() { return table(); }
void ClientScene::registerPage(int tag, Factory make) { table()[tag] = std::move(make); }

ClientScene::ClientScene()
    : sceneLayer_(add<Node>(at(0, 0, BottomLeft))), _gameFrame(std::make_unique<GameFrameEngine>(roomHost_)) {
  sceneLayer_.size = Screen;
}
ClientScene::~ClientScene() = default;

ClientScene* ClientScene::current() { return dynamic_cast<ClientScene*>(Stage::the().scene()); }

Page* ClientScene::getCurScene() const {
  return changing_ || !stack_.top() ? nullptr : dynamic_cast<Page*>(sceneLayer_.child(*stack_.top()));
}

void ClientScene::onChangeView() {
  if (auto below = stack_.below()) switchTo(*below, {}, Pop);
}

void ClientScene::switchTo(int tag, std::any args, Step step) {
  if (changing_) {  // asked for inside a page's hook: its turn comes next
    after(0, [=, this] { switchTo(tag, args, step); });
    return;
  }
  if (stack_.top() == tag) return;
  if (tag == SCENE_LOGON.id || tag == SCENE_MATCHLIST.id) {  // no room goes on behind these
    _gameFrame->onStopWorking();
    _gameFrame->setViewFrame(nullptr);
  }
  dismissDistribute();
  dismissPopWait();
  auto make = table().find(tag);
  if (make == table().end()) return showToast(this, NotYet, 2);
  Atlas::the().freshen();
  changing_ = true;
  guarded("a change of pages", [&] {
    auto page = make->second(*this, args);
    page ? replace(tag, std::move(page), step) : showToast(this, NotYet, 2);
  });
  changing_ = false;
}

void ClientScene::replace(int tag, std::unique_ptr<Page> made, Step step) {
  if (auto* old = dynamic_cast<Page*>(stack_.top() ? sceneLayer_.child(*stack_.top()) : nullptr)) {
    old->onDestroy();
    old->onExitTransitionStart();
    old->onExit();
    old->remove();
  }
  made->tag = tag;
  Place here = at(0, 0, BottomLeft);
  auto& page = static_cast<Page&>(sceneLayer_.adopt(&here, std::move(made)));
  page.onSceneAniFinish();
  page.onEnter();
  page.onEnterTransitionFinish();
  step == Push ? stack_.push(tag) : stack_.pop();
}

void ClientScene::onKeyBack() {
  if (popWait_ || m_Distribute) return;
  Page* page = getCurScene();
  if (!page || !page->onKeyBack()) onChangeView();
}

void ClientScene::showPopWait(Wait wait) {
  if (!popWait_) popWait_ = &add<PopWaitEx>(at(0, 0, BottomLeft).above(254), wait.dimmed);
  if (!wait.message.empty()) popWait_->show(wait.message);
  if (!wait.cancel) {
    popWait_->setCancelListener({});
    popWait_->hideCloseButton();
    return;
  }
  popWait_->setCancelListener(bind([this, pressed = popWait_, cancel = wait.cancel] {
    cancel();
    if (popWait_ == pressed) dismissPopWait();  // the listener may have brought another page, with a layer of its own
  }));
  popWait_->showCloseButton(wait.delay);
}

void ClientScene::dismissPopWait() {
  if (popWait_) std::exchange(popWait_, nullptr)->remove();
}

void ClientScene::showDistribute() {
  if (m_Distribute) return;
  dismissPopWait();  // it would lie over the way out
  m_Distribute = &add<DistributeLayer>(at(0, 0, BottomLeft), [this] { _gameFrame->onLeaveDistribute(); });
}

void ClientScene::dismissDistribute() {
  if (m_Distribute) std::exchange(m_Distribute, nullptr)->remove();
}

void ClientScene::updataPopMessage(const std::string& message) {
  if (popWait_) popWait_->show(message);
}

void ClientScene::StartCheck(int kind, Reply<bool> mayStart) {
  if (!updates_) updates_ = &add<GameUpdateLayer>(at(0, 0, BottomLeft).above(256), *this);
  updates_->StartCheck(kind, std::move(mayStart));
}

void ClientScene::onExitClient() {
  TimeControl.Clean();
  _gameFrame->onStopWorking();
  MyApp::enterScene("WelcomeScene");
}

static const bool known = MyApp::announce("plaza.src.views.ClientScene", [] {
  auto scene = std::make_unique<ClientScene>();
  scene->onChangeView(SCENE_LOGON);
  return scene;
});
