/*
 * Sells room cards through the order steps of PurchaseLayer, with its own choice of pay methods
 * and a check before buying. There is one list for all methods, so changing the method needs no
 * redraw.
 */
#include "plaza/shop/view/RechargeCardLayer.h"

#include "client/Profile.h"
#include "client/df.h"
#include "plaza/shop/ShopActions.h"

using funex::WebResult;

static constexpr int DiscountStation = 2004;

RechargeCardLayer::RechargeCardLayer(Node& host)
    : PurchaseLayer(host, Goods::RoomCards,
                    appdf.STATION_ID == DiscountStation ? "更多折扣咨询微信:" + df::ServiceWeChat : "房卡用于约战开房记录战绩",
                    CBT_APPLE) {
  // On iOS Alipay needs both the build's support and the one station; elsewhere it is always
  // offered.
  if (!onIos() || (df::AliPaySupport && appdf.STATION_ID == RoomCardStation)) addPayWay(PayWay::Alipay);
  if (!onIos()) addPayWay(PayWay::WeChat);
  // On iOS WeChat has no box but is chosen all the same, so buy uses it until the player picks
  // another method.
  choose(PayWay::WeChat);
}

void RechargeCardLayer::onLoadList() {
  if (!_tableList.empty()) return;
  load(_tableList, onIos() ? shop::AndroidDevice : appdf.DEVICE_TYPE,
       [this](const WebResult&) { grid_.offer(waresOf(_tableList)); });
}

void RechargeCardLayer::buy(const Product& product) {
  // Only Alipay on iOS depends on the app's version; the check comes before an order is made.
  bool tooOld = onIos() && _paySelect == PayWay::Alipay && !appdf.AliPayVersionNew;
  tooOld ? tell("当前版本不支持，请前往公众号下载最新版本。", White, 2) : PurchaseLayer::buy(product);
}
