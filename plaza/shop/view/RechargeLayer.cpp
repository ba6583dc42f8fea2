/*
 * The shop's full diamond tab: it remembers the pay method on Android and on iOS moves from Apple
 * to WeChat pay where that is allowed. On iOS the loads run one after the other, first the App
 * Store's list, then the WeChat list, then where needed the pay configuration. Each step ends in
 * onUpdateRechargeList, which also shows or hides the service panel to suit the method.
 */
#include "plaza/shop/view/RechargeLayer.h"

#include "client/Profile.h"
#include "client/df.h"
#include "floor/store/Files.h"
#include "floor/widget/Toast.h"
#include "phone/IntentHelp.h"
#include "plaza/share/view/QRCodeNode.h"
#include "plaza/shop/ShopActions.h"

using funex::WebResult;

static constexpr char SavedChoice[] = "shop_payselect.plist";

RechargeLayer::RechargeLayer(Node& host) : DiamondLayer(host, CBT_APPLE) {
  if (!onIos()) {
    addPayWay(PayWay::Alipay);
    addPayWay(PayWay::WeChat);
    // The file holds the tag of a box, not the number of a PayWay. Whatever is not CBT_WECHAT,
    // such as a choice never saved, leads to Alipay.
    choose(Value::load(writable(SavedChoice))["payselect"].number() == CBT_WECHAT ? PayWay::WeChat : PayWay::Alipay);
  } else if (!appdf.ENTERPRISE_LEVEL) {
    addPayWay(PayWay::Apple);
    choose(PayWay::Apple);
  }
}

void RechargeLayer::onLoadList() {
  if (!products().empty()) return;
  load(_tableList, appdf.DEVICE_TYPE, [this](const WebResult&) {
    onUpdateRechargeList();
    // Waits for the first answer, and is skipped if the WeChat list is already there.
    if (onIos() && _tableListWX.empty()) onGetWXAppList();
  });
}

void RechargeLayer::onGetWXAppList() {
  load(_tableListWX, shop::AndroidDevice, [this](const WebResult&) {
    // Here WeChat pay is offered without asking for the configuration. Otherwise both the web host
    // and WechatPaySupport must allow it.
    if (appdf.ENTERPRISE_LEVEL) return offerWeChatPay();
    onUpdateRechargeList();
    onGetWXConfig([this] {
      if (df::WechatPaySupport) offerWeChatPay();
    });
  });
}

// This tab sells nothing through Apple: it shows three products and the way to the customer service.
void RechargeLayer::onUpdateRechargeList() {
  DiamondLayer::onUpdateRechargeList();
  bool apple = _paySelect == PayWay::Apple;
  // Runs before the return, so that the panel disappears when the player changes from Apple to
  // WeChat.
  showServiceTip(apple);
  if (!apple) return;
  auto first = waresOf(products());
  first.resize(3);
  grid_.offer(first);
}

void RechargeLayer::showServiceTip(bool show) {
  // The panel is built the first time it is needed; after that only its visibility changes, so its
  // widgets are never added twice.
  if (m_ServiceLayer) m_ServiceLayer->visible = show;
  if (m_ServiceLayer || !show) return;
  auto& panel = add<Sprite>(at(552, 158), "ui/well", Size{1008, 236}, PlateCaps);
  panel.add<QRCodeNode>(at(128, 118), df::ServiceUrl).fit(180);
  panel.add<Label>(at(256, 176, Left), "充值遇到问题？扫码或联系客服为您办理", 28, StrongInk).strong();
  panel.add<Button>(at(390, 80).tagged(BT_ONLINE), "ui/bt_online", [] { IntentHelp::gotoWebService(); });
  panel.add<Button>(at(690, 80).tagged(BT_CALL), "ui/bt_call",
                    [] { IntentHelp::onCallPhone(IntentHelp::Dial, df::ServicePhone); });
  m_ServiceLayer = &panel;
}

void RechargeLayer::onSelectedEvent() {
  DiamondLayer::onSelectedEvent();
  // The box's callback has set _paySelect before this runs, so it holds a value. The tag is saved
  // because the constructor compares with CBT_WECHAT.
  if (appdf.platform == Platform::Android) Value(Value::Map{{"payselect", tagOf(*_paySelect)}}).save(writable(SavedChoice));
}

// Under Apple a tap only leads to the customer service message; no order is made.
void RechargeLayer::buy(const Product& product) { _paySelect == PayWay::Apple ? onAppleClickBuy() : PurchaseLayer::buy(product); }

void RechargeLayer::onAppleClickBuy() { tell("未获取到请求的道具信息，请联系客服咨询！"); }

void RechargeLayer::jumpToWeb() {
  // Without IntentVersionEX the player gets only this advice. With it the web page opens on
  // Android, and nothing happens on other platforms.
  if (!appdf.IntentVersionEX) return showToast(nullptr, "因线路原因，请您选择支付宝支付，或前往微信公众号：连环扣-zezo充值。");
  if (appdf.platform == Platform::Android) IntentHelp::viewPage(funex::webUrl(appdf.MobileHost, "/Mobile/PayIndex.aspx"));
}
