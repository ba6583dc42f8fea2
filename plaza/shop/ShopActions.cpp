/*
 * Builds the shop's web requests: the lists of products, offers and prizes, the payment settings,
 * the orders and the exchanges. Nothing is sent here; each function returns a WebAction for its
 * caller to run. Orders and exchanges go through sign, the lists and settings do not.
 */
#include "plaza/shop/ShopActions.h"

#include "client/Profile.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WebActions.h"

using namespace funex;

// An unwanted field becomes an empty form, so it can be added to an order without changing it.
static Form when(bool wanted, Field field) { return wanted ? Form{std::move(field)} : Form{}; }
static Form payType(const Product& product) { return when(product.goods == Goods::RoomCards, {"PayType", 2}); }

WebAction shop::productList(Goods goods, int device) {
  return proService(goods == Goods::Diamonds ? "GetLuaAppList" : "getroomcardlist",
                    {servertime(), userid(), stationid(), {"deviceid", device}, version()});
}

WebAction shop::payConfig() {
  return proService("PayWxConfig", {servertime(), userid(), stationid(), deviceid(), version(), password()});
}

WebAction shop::alipayOrder(const Product& product) {
  // An Alipay order states the amount to pay, where a WeChat order names the product. For room
  // cards the station is added after signing.
  auto order = sign({accounts(), {"orderamount", product.wholePrice()}, privatekey(), servertime()}, payType(product));
  return proService("requestzfborder", order + when(product.goods == Goods::RoomCards, stationid()));
}

WebAction shop::weChatOrder(const Product& product) {
  // Either switch is enough, but ENTERPRISE_LEVEL counts only with APP_VERSION 1.20.
  bool enterprise = (appdf.ENTERPRISE_LEVEL && appdf.APP_VERSION == "1.20") || appdf.ENTERPRISE_WECHAT;
  auto order = sign({accounts(), {"productid", product.productID}, privatekey(), servertime(), stationid()}, payType(product));
  return proService("RequestLuaWXOrder", order + when(enterprise, {"PlatformID", 1}));
}

WebAction shop::offerList() {
  return proService("GetIngotList", {servertime(), userid(), {"stationid", stationID()}, deviceid(), version()}).bare();
}

WebAction shop::convertScore(const Offer& offer) {
  // The price alone names the offer; the coins it brings are not sent.
  return proService("ConvertScore", sign({password(), {"price", offer.lIngot}, privatekey(), servertime(), userid()}));
}

WebAction shop::prizeList() {
  return proService("GetAwardList", {servertime(), userid(), password(), stationid(), deviceid(), version()}).bare();
}

// The delivery is sent as given; complaintAbout holds the rules for it and is not called here.
WebAction shop::convertAward(const Prize& prize, int64_t count, const Delivery& to) {
  return proService("ConvertAward", sign({{"awardcount", count},
                                          {"awardid", prize.id},
                                          {"compellation", to.name},
                                          {"dwellingplace", to.address},
                                          {"mobilephone", to.mobile},
                                          password(),
                                          privatekey(),
                                          {"qq", to.qq},
                                          servertime(),
                                          userid()}));
}
