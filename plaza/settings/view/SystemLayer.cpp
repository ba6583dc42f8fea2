#include "plaza/settings/view/SystemLayer.h"

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/media/view/HeadImage.h"
#include "plaza/settings/view/AboutPanel.h"
#include "plaza/settings/view/OptionRows.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WeChatHelp.h"

SystemLayer::SystemLayer(ClientScene& scene) : TabbedPage(scene, "ui/title_system", BT_BACK) {
  std::vector<int> tabs{BT_OPTION, BT_EXCHANGE};
  if (df::StationSupport) tabs = {BT_SERVICE, BT_CERTIFICATION, BT_ABOUT, BT_OPTION, BT_EXCHANGE};
  addTabs("ui/system_tab_", tabs, BT_OPTION);
}

void SystemLayer::open(int tab, Node& content) {
  certification_.visible = tab == BT_CERTIFICATION;
  switch (tab) {
    case BT_OPTION:
      content.add<OptionRows>(at(667, 300), Size{1060, 460});
      break;
    case BT_CERTIFICATION:
      certification_.onGetUserCertify();
      break;
    case BT_EXCHANGE:
      addExchange(content);
      break;
    case BT_SERVICE:
      content.add<Sprite>(at(667, 330), "ui/service_egret");
      content.add<Label>(at(667, 130), "客服电话 " + df::ServicePhoneShow + "　　客服QQ " + df::ServiceQQ, 24, CaptionInk);
      break;
    case BT_ABOUT:
      content.add<AboutPanel>(at(667, 310));
      break;
  }
}

void SystemLayer::addExchange(Node& content) {
  content.add<HeadImage>(at(667, 440), GlobalUserItem, 140);
  content.add<Label>(at(667, 316), "当前账号：" + GlobalUserItem.szNickName, 32, StrongInk).strong();
  if (!GlobalUserItem.szPassword.empty())
    content.add<Label>(at(667, 264), "账号和密码会记在登录页，随时可以回来。", 24, CaptionInk);
  content.add<Button>(at(667, 166).tagged(BT_EXIT), "ui/bt_switch", [this] { onExchange(); });
}

void SystemLayer::onExchange() {
  GlobalUserItem.bAutoLogon = GlobalUserItem.bSavePassword = false;
  GlobalUserItem.onSaveAccountConfig();
  WeChatHelp.reSetInfo();
  scene_.onChangeView(SCENE_LOGON);
}

static const bool known = ClientScene::registerPage<SystemLayer>(SCENE_SYSTEM);
