/*
 * Carries a purchase from the product grid to the refreshed balance. A tap goes to buy, then
 * onGetOrder fetches an order from the web host, onPayByOrder hands it to the payment service, and
 * thenRefresh takes the outcome to the tab and the scene. Subclasses decide which pay methods
 * exist and which list products() returns; the grid's index counts in that list. ways_ and the
 * options of boxes_ must stay in the same order.
 */
#include "plaza/shop/view/PurchaseLayer.h"

#include <algorithm>

#include "client/Profile.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/shop/ShopActions.h"

using funex::WebResult;

static constexpr int OfficialAccountStation = 1008;  // sends small payments to its WeChat official account

bool PurchaseLayer::onIos() { return appdf.platform == Platform::iOS; }

PurchaseLayer::PurchaseLayer(Node& host, Goods goods, const std::string& tip, int appleTag)
    : ShopTabLayer(host, onIos() && appdf.STATION_ID == OfficialAccountStation ? "小额充值请前往公众号支付" : tip),
      grid_(add<WareGrid>(
          goods == Goods::Diamonds ? WareGrid::Framed : WareGrid::Bare,
          [this](std::size_t index) { index < products().size() ? buy(products()[index]) : tell("无法找到道具信息！"); })),
      goods_(goods),
      appleTag_(appleTag),
      boxes_(add<Choice>([this](int chosen) {
        // The index of a box is its index in ways_, since addPayWay extends both together.
        // _paySelect is set before the event because the handlers read it.
        _paySelect = ways_[std::size_t(chosen)];
        onSelectedEvent();
      })) {}

void PurchaseLayer::addPayWay(PayWay way) {
  static constexpr const char* Captions[] = {"苹果支付", "微信支付", "支付宝"};
  // A second call for the same method changes nothing, so callers need not check.
  if (std::ranges::count(ways_, way)) return;
  // Each box stands 210 to the right of the last: the first at 56, the second at 266.
  auto place = at(56 + 210 * double(ways_.size()), HeadLine, Left).tagged(tagOf(way));
  boxes_.option(place, "Battle/cbt_new_0", "Battle/cbt_new_1", Captions[int(way)]);
  ways_.push_back(way);
}

void PurchaseLayer::choose(PayWay way) {
  _paySelect = way;
  // A method without a box can still be chosen: _paySelect holds it and buy uses it, while -1
  // leaves every box unmarked.
  boxes_.chosen = std::ranges::count(ways_, way) ? int(std::ranges::find(ways_, way) - ways_.begin()) : -1;
}

void PurchaseLayer::load(Products& list, int device, Answered<WebResult> then) {
  // The list is held by reference until the answer comes, so it must live as long as the tab, as a
  // member does.
  askWeb(shop::productList(goods_, device), [=, this, &list](const WebResult& answer) {
    // Failure is shown only if nothing is on show; a second list that fails to load must not cover
    // the first.
    if (!answer.answered && products().empty()) grid_.showFailure();
    if (!answer.answered) return;
    // An answer that reports no success empties the list, and `then` still runs.
    list = answer.Result ? readProducts(answer.Data["list"], goods_) : Products();
    then(answer);
  });
}

void PurchaseLayer::onGetWXConfig(std::function<void()> allowed) {
  auto onWXConfigAnalysis = [=](const WebResult& config) {
    // Has an effect on iOS only, and only if the web host's configuration allows WeChat pay;
    // otherwise `allowed` is never called.
    if (onIos() && config.Result && allowsWeChatPay(config.Data)) allowed();
  };
  askWeb(shop::payConfig(), onWXConfigAnalysis, 3);  // the wait may be closed: the shop has just waited for the same answer
}

void PurchaseLayer::buy(const Product& product) {
  // With no pay method chosen yet, a tap on a product does nothing.
  if (_paySelect) onGetOrder(*_paySelect, product);
}

void PurchaseLayer::onGetOrder(PayWay way, const Product& product) {
  bool weChat = way == PayWay::WeChat;
  auto onOrderAnalysis = [=, this](const WebResult& answer) {
    if (!answer.answered) return tell("获取订单失败!");
    if (!answer.Result) return;
    // WeChat needs the whole payment package, Alipay just the order's number. If it is empty, the
    // web host's message is shown and no payment starts.
    auto order = answer.Data[weChat ? "PayPackage" : "OrderID"].text();
    if (order.empty()) return tell(answer.Message);
    onPayByOrder(way, product, order, thenRefresh(bind([this](const PayOutcome& outcome) { onPayCallBack(outcome); })));
  };
  askWeb(weChat ? shop::weChatOrder(product) : shop::alipayOrder(product), onOrderAnalysis);
}

// No wait layer is shown while the payment service runs, so the shop may be gone when it answers.
Reply<PayOutcome> PurchaseLayer::thenRefresh(Reply<PayOutcome> tab) {
  auto& scene = *above<ClientScene>();
  // Bound to the scene, so the balance is refreshed even if the tab is gone. The tab hears the
  // outcome first.
  return scene.bind([&scene, tab](const PayOutcome& outcome) {
    tab(outcome);
    if (!outcome.paid) return scene.refreshBalances();  // the phone may not know of its success
    // The wait layer is shown only while the tab is still there, and not on iOS.
    onFlushUserScore(tab && !onIos() ? Refresh::UnderWaitLayer : Refresh::Unseen);
  });
}

void PurchaseLayer::onPayCallBack(const PayOutcome& outcome) {
  if (outcome.paid)
    host_.add<AlertLayer>("支付成功。如因网络延时，支付未及时到账。请重登进行刷新。");
  else
    tell(outcome.words, outcome.alarming ? Red : White);
}
