/*
 * Shows two waiting boxes and an alert over the lobby backdrop. Each exhibit asks the helper for a
 * new scene, so no box is left over from another.
 */
#include "client/PopWait.h"
#include "floor/widget/Sprite.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/ClientScene.h"
#include "tests/gallery/Gallery.h"

static ClientScene& lobby(Driver& run) {
  auto& scene = run.show<ClientScene>();
  scene.add<Sprite>(Middle, "ui/lobby");
  return scene;
}

static Exhibit waiting{"wait", "plaza/lobby/view/PopWaitEx.cpp", [](Driver& run) {
                         auto& scene = lobby(run);
                         scene.showPopWait({.cancel = scene.bind([] {}), .message = "正在登录"});
                       }};
// Added to the scene directly, while the exhibit above goes through the scene's own showPopWait.
static Exhibit plainWait{"wait-plain", "client/PopWait.cpp", [](Driver& run) { lobby(run).add<PopWait>(); }};
static Exhibit alert{"alert", "plaza/lobby/view/AlertLayer.cpp", [](Driver& run) {
                       auto& scene = lobby(run);
                       scene.add<AlertLayer>("是否确定发起解散房间的投票？", scene.bind([] {}), scene.bind([] {}));
                     }};
