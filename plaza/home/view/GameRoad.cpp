#include "plaza/home/view/GameRoad.h"

#include "client/GameListInfo.h"
#include "floor/widget/Toast.h"
#include "plaza/link/LogonFrame.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/user/ServerManage.h"

void GameRoad::onGameCheck(int kind) {
  if (!GameListInfo.isGameSupport(kind)) {  // a reload may have taken it off the list while the page still showed it
    scene_.dismissPopWait();
    return showToast(&scene_, "更多游戏，敬请期待！");
  }
  scene_.StartCheck(kind, page_.bind([=, this](bool ready) {
    if (ready) onSelectedGame(kind);
  }));
}

static bool roomsKnown() {
  auto* rooms = ServerManage.GetRoomList();
  return rooms && !rooms->empty();
}

void GameRoad::onSelectedGame(int kind) {
  ServerManage.nCurGameKind = kind;
  if (roomsKnown()) return scene_.onChangeView(SCENE_ROOMLIST);
  scene_.dismissPopWait();  // the question has a wait of its own
  ask(
      page_, [=](LogonFrame& server) { server.onReLoadRoomList(uint16_t(kind)); },
      [this](const FrameResult&) {
        bool opens = roomsKnown() || (empty_ == Shown && ServerManage.GetRoomList());
        opens ? scene_.onChangeView(SCENE_ROOMLIST) : showToast(&scene_, "当前游戏没有开放的服务器！");
      });
}
