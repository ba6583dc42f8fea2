#include "plaza/lobby/view/GlobalNotify.h"

#include "floor/widget/Toast.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/room/GameFrameEngine.h"

static void mention(ClientScene& scene, const std::string& text) {
  auto* table = scene.gameFrame().getViewFrame();
  if (!table || !table->onNotice(text)) showToast(&scene, text, 5);
}

void GlobalNotify::notifyMatchRemind(ClientScene& scene, const MatchRemind& match) {
  if (scene.shows(df::SCENE_GAME) || scene.shows(df::SCENE_MATCHWAIT)) return mention(scene, match.szMatchName + "即将开始！");
  if (!scene.getCurSceneTag() || scene.shows(df::SCENE_LOGON) || scene.child(MatchRemindTag)) return;
  MatchRemindArgs reminder{match};
  if (!scene.shows(df::SCENE_MATCHLIST))
    reminder.enter = scene.bind([&scene, match] {
      if (!scene.shows(df::SCENE_LOGON)) scene.onChangeToDstView(SCENE_MATCHLIST, {match});
    });
  Dialogs::open(scene, MATCH_REMIND, reminder, at(0, 0, BottomLeft).tagged(MatchRemindTag));
}
