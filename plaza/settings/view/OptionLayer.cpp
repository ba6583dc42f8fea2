#include "plaza/settings/view/OptionLayer.h"

#include "client/Profile.h"
#include "floor/store/Files.h"
#include "floor/widget/Modal.h"
#include "floor/widget/Toast.h"
#include "phone/Phone.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/settings/view/LastErrorView.h"
#include "plaza/settings/view/OptionRows.h"

OptionDialog::OptionDialog() : Dialog({.frame = "ui/panel", .title = "ui/dialog_settings", .close = OptionLayer::BT_CLOSE}) {
  frame.add<OptionRows>(at(frame.middle() - Point{0, 16}), Size{740, 380});
}

OptionLayer::OptionLayer(ClientScene& scene) {
  if (scene.shows(df::SCENE_LOGON))
    addPage(scene);
  else
    add<OptionDialog>().setCloseListener(bind([&scene] { scene.onChangeView(); }));
}

void OptionLayer::addPage(ClientScene& scene) {
  auto& ground = add<Modal>(0);
  ground.add<Sprite>(Middle, "ui/page");
  back_ = &addPageHead(ground, "ui/title_system", BT_CLOSE, [&scene] { scene.onKeyBack(); });
  back_->visible = false;  // until the page has come to rest
  auto& frame = ground.add<Sprite>(at(667, 326), "ui/panel_page");
  frame.add<OptionRows>(at(frame.middle()), Size{1060, 460});
}

void OptionLayer::onSceneAniFinish() {
  if (back_) back_->visible = true;
}

void OptionLayer::showLastError() {
  auto file = writable("plaza/res/match_game.plist");
  if (appdf.platform == Platform::Android) {
    file = android(MainActivity, "getLastCrashFile").value.text();
    showToast(this, file.empty() ? "获取错误文件失败！" : file, 2);
  }
  auto text = file.empty() ? std::nullopt : readFile(file);
  if (!text) return;
  auto* open = child<LastErrorView>();
  (open ? *open : add<LastErrorView>()).show(*text);
}

static const bool known = ClientScene::registerPage<OptionLayer>(SCENE_OPTION) && Dialogs::announce<OptionDialog>(OPTIONS);
