#include "plaza/shop/view/ShopTabLayer.h"

#include <algorithm>

#include "floor/widget/Toast.h"
#include "plaza/account/BankFrame.h"
#include "plaza/lobby/view/ClientScene.h"

ShopTabLayer::ShopTabLayer(Node& host, const std::string& tip)
    : host_(host), tip_(add<Label>(at(Panel.w - 56, HeadLine, Right), "", 20, CaptionInk)) {
  size = Panel;
  anchor = BottomLeft;
  visible = false;
  setTip(tip);
}

void ShopTabLayer::setTip(const std::string& tip) { tip_.text = "温馨提示：" + tip; }

void ShopTabLayer::tell(const std::string& words, Colour colour, double seconds) {
  if (words.empty()) return;
  showToast(&host_, words, seconds, colour);
  readUntil_ = Stage::the().now() + seconds + .5;
}

void ShopTabLayer::askWeb(const funex::WebAction& action, Answered<funex::WebResult> ended, std::optional<double> cancelAfter) {
  auto failed = [this, ended](const funex::WebResult& answer) {
    tell(answer.Message);
    ended(answer);
  };
  ask(*this, action, ended, {.failed = failed, .cancelAfter = cancelAfter});
}

void ShopTabLayer::tellNoWares() {
  noWares_.after(readUntil_ - Stage::the().now(), [this] { showToast(&host_, "没有获取到道具信息，请稍后重试"); });
}

ShopTabs::ShopTabs(std::function<void(int)> selected)
    : selected_(std::move(selected)),
      buttons_(add<Choice>([this](int chosen) { ChangeToSelect(tabs_[std::size_t(chosen)].number); })) {
  buttons_.chosen = -1;
}

void ShopTabs::put(int tab, const std::string& picture, ShopTabLayer& layer) {
  tabs_.push_back({tab, buttons_.tab(at(0, 0).tagged(tab), picture), layer});
}

void ShopTabs::arrange(const std::vector<int>& fromTop) {
  for (auto& tab : tabs_) {
    auto place = std::ranges::find(fromTop, tab.number);
    tab.button.visible = place != fromTop.end();
    tab.button.pos.y = -96. * double(place - fromTop.begin());
  }
}

void ShopTabs::ChangeToSelect(int number) {
  auto chosen = std::ranges::find(tabs_, number, &Tab::number);
  if (chosen == tabs_.end()) return;
  buttons_.chosen = int(chosen - tabs_.begin());
  for (auto& tab : tabs_) tab.layer.visible = tab.number == number;
  chosen->layer.onLoadList();
  if (selected_) selected_(number);
}

void onFlushUserScore(Refresh how) {
  auto* scene = ClientScene::current();
  if (!scene) return;
  auto failed = [scene](const FrameResult&) {
    showToast(nullptr, "刷新积分失败，请稍候再试！", 2, Red);
    scene->refreshBalances();  // until they have come
  };
  ask(
      *scene, [](BankFrame& bank) { bank.onFlushWealth(); }, [](const FrameResult&) {},
      {.failed = failed, .quiet = how == Refresh::Unseen});
}
