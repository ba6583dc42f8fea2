#include "plaza/lobby/view/SceneHost.h"

#include "floor/base/Log.h"
#include "floor/widget/Toast.h"
#include "plaza/lobby/GameRegistry.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/user/ServerManage.h"

bool SceneHost::showsGame() const { return scene_.shows(df::SCENE_GAME); }
void SceneHost::openGame() { scene_.onChangeView(SCENE_GAME); }

void SceneHost::leaveGame(Way way, uint32_t group) {
  switch (way) {
    case PageBelow:
      break;
    case GameList:
      scene_.onChangeToDstView(SCENE_GAMELIST);
      break;
    case RoomList:
      scene_.onChangeToDstView(SCENE_ROOMLIST);
      break;
    case TeaHouse:
      scene_.onChangeToDstView(SCENE_TEAHOUSE, {group});
      break;
    case MatchList:
      scene_.onChangeToDstView(SCENE_MATCHLIST);
      break;
  }
  if (showsGame()) scene_.onChangeView();  // leaves the closed table even if the wanted page could not open
}

void SceneHost::toast(const std::string& text) { showToast(&scene_, text); }
void SceneHost::showPopWait(std::function<void()> cancel) {
  scene_.showPopWait({.cancel = scene_.bind(std::move(cancel)), .delay = 2});
}
void SceneHost::dismissPopWait() { scene_.dismissPopWait(); }
void SceneHost::showDistribute() { scene_.showDistribute(); }
void SceneHost::dismissDistribute() { scene_.dismissDistribute(); }
bool SceneHost::isDistributing() const { return scene_.isDistributing(); }

static std::unique_ptr<Page> gamePage(ClientScene& scene, const std::any&) {
  auto& frame = scene.gameFrame();
  auto* game = findGame(ServerManage.nCurGameKind);
  auto* make = !game ? nullptr : frame.isVideoMode() ? &game->replay : &game->live;
  if (make && *make) return (*make)(frame, scene);
  say("ClientScene", "no page is registered for game", ServerManage.nCurGameKind);
  return nullptr;
}
static const bool known = ClientScene::registerPage(SCENE_GAME.id, gamePage);
