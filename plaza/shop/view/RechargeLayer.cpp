#include "plaza/shop/view/RechargeLayer.h"

#include "client/Profile.h"
#include "floor/store/Files.h"
#include "floor/widget/Toast.h"
#include "phone/IntentHelp.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/share/view/QRCodeNode.h"
#include "plaza/shop/ShopActions.h"

using funex::WebResult;

static constexpr char DiamondTip[] = "钻石用于约战开房记录战绩", SavedChoice[] = "shop_payselect.plist";

// ---- Diamonds

DiamondLayer::DiamondLayer(Node& host, int appleTag) : PurchaseLayer(host, Goods::Diamonds, DiamondTip, appleTag) {}

const Products& DiamondLayer::products() const { return onIos() && _paySelect == PayWay::WeChat ? _tableListWX : _tableList; }

void DiamondLayer::onUpdateRechargeList() {
  grid_.offer(waresOf(products()));
  if (products().empty() && !child<Question>()) tellNoWares();  // not while a list is still on its way
}

void DiamondLayer::onSelectedEvent() {
  if (onIos()) onUpdateRechargeList();
}

void DiamondLayer::offerWeChatPay() {
  setTip(DiamondTip);
  addPayWay(PayWay::WeChat);
  choose(PayWay::WeChat);
  onUpdateRechargeList();
}

// ---- In the shop

RechargeLayer::RechargeLayer(Node& host) : DiamondLayer(host, CBT_APPLE) {
  if (!onIos()) {
    addPayWay(PayWay::Alipay);
    addPayWay(PayWay::WeChat);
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
    if (onIos() && _tableListWX.empty()) onGetWXAppList();
  });
}

void RechargeLayer::onGetWXAppList() {
  load(_tableListWX, shop::AndroidDevice, [this](const WebResult&) {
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
  showServiceTip(apple);
  if (!apple) return;
  auto first = waresOf(products());
  first.resize(3);
  grid_.offer(first);
}

void RechargeLayer::showServiceTip(bool show) {
  if (m_ServiceLayer) m_ServiceLayer->visible = show;
  if (m_ServiceLayer || !show) return;
  auto& panel = add<Sprite>(at(552, 158), "ui/well", Size{1008, 236}, Caps{24, 24, 24, 24});
  panel.add<QRCodeNode>(at(128, 118), df::ServiceUrl).fit(180);
  panel.add<Label>(at(256, 176, Left), "充值遇到问题？扫码或联系客服为您办理", 28, StrongInk).strong();
  panel.add<Button>(at(390, 80).tagged(BT_ONLINE), "ui/bt_online", [] { IntentHelp::gotoWebService(); });
  panel.add<Button>(at(690, 80).tagged(BT_CALL), "ui/bt_call",
                    [] { IntentHelp::onCallPhone(IntentHelp::Dial, df::ServicePhone); });
  m_ServiceLayer = &panel;
}

void RechargeLayer::onSelectedEvent() {
  DiamondLayer::onSelectedEvent();
  if (appdf.platform == Platform::Android) Value(Value::Map{{"payselect", tagOf(*_paySelect)}}).save(writable(SavedChoice));
}

void RechargeLayer::buy(const Product& product) {
  _paySelect == PayWay::Apple ? tell("未获取到请求的道具信息，请联系客服咨询！") : PurchaseLayer::buy(product);
}

void RechargeLayer::jumpToWeb() {
  if (!appdf.IntentVersionEX) return showToast(nullptr, "因线路原因，请您选择支付宝支付，或前往微信公众号：连环扣-zezo充值。");
  if (appdf.platform == Platform::Android) IntentHelp::viewPage(funex::webUrl(appdf.MobileHost, "/Mobile/PayIndex.aspx"));
}

// ---- In the pop-up

PopupRechargeLayer::PopupRechargeLayer(Node& host) : DiamondLayer(host, CBT_APPLE) {
  auto first = onIos() ? PayWay::Apple : PayWay::Alipay;
  bool weChat = !onIos() && appdf.STATION_ID != 2009;
  addPayWay(first);
  if (weChat) addPayWay(PayWay::WeChat);
  choose(weChat ? PayWay::WeChat : first);
}

void PopupRechargeLayer::onLoadList() {
  if (!products().empty()) return;
  auto redraw = [this](const WebResult& answer) {
    answer.Result&& answer.Data["list"].isList() ? onUpdateRechargeList() : grid_.refresh();
  };
  load(_tableList, appdf.DEVICE_TYPE, [=, this](const WebResult& answer) {
    redraw(answer);
    if (onIos() && _tableListWX.empty()) load(_tableListWX, shop::AndroidDevice, redraw);
    onGetWXConfig([this] { offerWeChatPay(); });
  });
}

void PopupRechargeLayer::buy(const Product& product) {
  static constexpr double Patience = 20;  // the App Store may never answer, and the pop-up may lie over a running hand
  if (_paySelect != PayWay::Apple) return PurchaseLayer::buy(product);
  appStore_ = above<ClientScene>()->hold({.cancel = bind([] {}), .delay = Patience});
  onPayByIAPurchase(product, outcomeOfPayment());
}

void PopupRechargeLayer::onPayCallBack(const PayOutcome& outcome) {
  bool apple = _paySelect == PayWay::Apple;
  appStore_.end();
  if (outcome.paid) return tell(apple ? "交易成功" : "支付成功");
  tell(outcome.words, outcome.alarming || (onIos() && !apple) ? Red : White);
}

// ---- Room cards

RechargeCardLayer::RechargeCardLayer(Node& host)
    : PurchaseLayer(host, Goods::RoomCards,
                    appdf.STATION_ID == 2004 ? "更多折扣咨询微信:" + df::ServiceWeChat : "房卡用于约战开房记录战绩", CBT_APPLE) {
  if (!onIos() || (df::AliPaySupport && appdf.STATION_ID == RoomCardStation)) addPayWay(PayWay::Alipay);
  if (!onIos()) addPayWay(PayWay::WeChat);
  choose(PayWay::WeChat);
}

void RechargeCardLayer::onLoadList() {
  if (!_tableList.empty()) return;
  load(_tableList, onIos() ? shop::AndroidDevice : appdf.DEVICE_TYPE,
       [this](const WebResult&) { grid_.offer(waresOf(_tableList)); });
}

void RechargeCardLayer::buy(const Product& product) {
  bool tooOld = onIos() && _paySelect == PayWay::Alipay && !appdf.AliPayVersionNew;
  tooOld ? tell("当前版本不支持，请前往公众号下载最新版本。", White, 2) : PurchaseLayer::buy(product);
}
