/*
 * Sells diamonds in the pop-up, through the App Store on iOS and by order otherwise. The pay
 * methods known at the start are added in the constructor; on iOS WeChat pay may follow once
 * onLoadList has its answers. Results are shown as toasts that do not depend on the tab.
 */
#include "plaza/shop/view/PopupRechargeLayer.h"

#include "client/Profile.h"
#include "floor/widget/Toast.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/shop/ShopActions.h"

using funex::WebResult;

static constexpr int AlipayStation = 2009;  // offers no WeChat pay

PopupRechargeLayer::PopupRechargeLayer(Node& host) : DiamondLayer(host, CBT_APPLE) {
  auto first = onIos() ? PayWay::Apple : PayWay::Alipay;
  bool weChat = !onIos() && appdf.STATION_ID != AlipayStation;
  addPayWay(first);
  if (weChat) addPayWay(PayWay::WeChat);
  // Off iOS, WeChat is the first choice wherever it is offered, though its box stands second; at
  // AlipayStation only Alipay remains.
  choose(weChat ? PayWay::WeChat : first);
}

void PopupRechargeLayer::onLoadList() {
  if (!products().empty()) return;
  auto redraw = [this](const WebResult& answer) { bringsList(answer) ? onUpdateRechargeList() : grid_.refresh(); };
  load(_tableList, appdf.DEVICE_TYPE, [=, this](const WebResult& answer) {
    redraw(answer);
    // This list and the pay configuration are asked for side by side. Either may come first,
    // because each redraw goes by what products() returns at that time.
    if (onIos() && _tableListWX.empty()) load(_tableListWX, shop::AndroidDevice, redraw);
    onGetWXConfig([this] { offerWeChatPay(); });
  });
}

void PopupRechargeLayer::buy(const Product& product) {
  static constexpr double CancelAfter = 20;  // the App Store may never answer, and the pop-up may cover a running hand
  // Everything but Apple takes the common way by order. Apple needs no order from the web host,
  // but a wait that IAPResult ends.
  if (_paySelect != PayWay::Apple) return PurchaseLayer::buy(product);
  appStore_ = above<ClientScene>()->hold({.cancel = bind([] {}), .delay = CancelAfter});
  onPayByIAPurchase(product, thenRefresh(bind([this](const PayOutcome& outcome) { IAPResult(outcome); })));
}

// Outcomes are shown on the scene: the pop-up may have been closed while the player paid.
void PopupRechargeLayer::IAPResult(const PayOutcome& outcome) {
  appStore_.end();
  showToast(nullptr, outcome.paid ? "交易成功" : outcome.words, 1, outcome.alarming ? Red : White);
}

void PopupRechargeLayer::onPayCallBack(const PayOutcome& outcome) {
  if (outcome.paid) return showToast(nullptr, "支付成功");
  // On iOS each failure is shown in red; elsewhere only an alarming one is.
  showToast(nullptr, outcome.words, 1, outcome.alarming || onIos() ? Red : White);
}
