#include "plaza/settings/view/ServiceLayer.h"

#include "client/Profile.h"
#include "client/Text.h"
#include "client/df.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Toast.h"
#include "phone/IntentHelp.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/settings/view/AboutPanel.h"

std::vector<int> ServiceLayer::boxes(int station, bool market) {
  std::vector<int> shown{CBT_NOTICE, CBT_QUESTION, CBT_SERVICE, CBT_ABOUTUS};
  if (station == MainStation || station == 2004 || station == 2009) std::erase(shown, CBT_QUESTION);
  if (station == 2009) std::erase(shown, CBT_ABOUTUS);
  if (market) std::erase(shown, CBT_SERVICE);
  return shown;
}

ServiceLayer::ServiceLayer(ClientScene& scene) : TabbedPage(scene, "ui/title_service", BT_EXIT) {
  bool market = appdf.HUAWEI_SDK.has_value();
  addTabs("ui/service_tab_", boxes(appdf.STATION_ID, market), market ? CBT_ABOUTUS : CBT_SERVICE);
}

void ServiceLayer::open(int tab, Node& content) {
  switch (tab) {
    case CBT_QUESTION:
      Dialogs::open(content, NOTICE, {NoticeArgs::QuestionsTab});
      break;
    case CBT_NOTICE:
      Dialogs::open(content, NOTICE, {NoticeArgs::NoticesTab});
      break;
    case CBT_SERVICE:
      addContacts(content);
      break;
    case CBT_ABOUTUS:
      content.add<AboutPanel>(at(667, 310));
      break;
  }
}

void ServiceLayer::addContacts(Node& content) {
  auto phone = textOr(df::ServicePhone, "4000000000"), qq = textOr(df::ServiceQQ, "10000");
  content.add<Sprite>(at(400, 310), "ui/service_egret");
  auto way = [&](double y, int tag, const char* art, const std::string& note, std::function<void()> tapped) -> Node& {
    content.add<Label>(at(960, y + 2, Left), note, 24, CaptionInk);
    return content.add<Button>(at(790, y).tagged(tag), art, std::move(tapped));
  };
  auto& online = way(430, BT_ONLINE, "ui/bt_online", "在浏览器里聊", [] { IntentHelp::gotoWebService(); });
  online.add<Sprite>(at(online.width() - 20, online.height() - 10), "ui/service_badge");
  way(310, BT_CALL, "ui/bt_call", textOr(df::ServicePhoneShow, phone), [=] { IntentHelp::onCallPhone(IntentHelp::Dial, phone); });
  way(190, BT_COPY, "ui/bt_copy", qq, [=] { IntentHelp::copyAndConfirm(qq); });
}

static const bool known = ClientScene::registerPage<ServiceLayer>(SCENE_SERVICE);
