#include "plaza/notice/view/HtmlModuleLayer.h"

#include "client/Profile.h"
#include "floor/net/Http.h"
#include "floor/store/Files.h"
#include "floor/widget/HtmlView.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

HtmlModuleLayer::HtmlModuleLayer(const std::string& szUrl, Size view) : view_(view) {
  if (szUrl.empty() || appdf.platform == Platform::Windows) return;
  if (szUrl.starts_with("http"))
    load(szUrl);
  else
    show(readFile(findFile(szUrl)).value_or(""));
}

void HtmlModuleLayer::load(const std::string& address) {
  httpGet(address, bind([this](const Answer& page) { show(page.good() ? page.text : ""); }));
  clear();
  add<Label>(at(0, 0).tagged(WEB_RECHARGE), "正在打开…", 24, HintInk);
}

void HtmlModuleLayer::show(const std::string& html) {
  clear();
  auto& page = add<HtmlView>(at(0, 0).tagged(WEB_RECHARGE), view_, html);
  page.linked = [this](const std::string& address) {
    if (address.starts_with("http")) load(address);
  };
  if (page.good()) return;
  page.remove();
  add<Sprite>(at(0, 0).tagged(WEB_RECHARGE), "ui/page_lost");
}
