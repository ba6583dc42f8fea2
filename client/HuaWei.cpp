#include "client/HuaWei.h"

#include <algorithm>

#include "client/Profile.h"
#include "client/Web.h"
#include "floor/base/Log.h"
#include "phone/Phone.h"

static constexpr const char* NATIVE_CLASS = "HuaWeiLuaAssert";

bool HuaWeiAssert::init() {
  auto receiver = Always.bind([this](const Value& text) { receive(Value::fromJson(text.text())); });
  return android(NATIVE_CLASS, "setCallBack", {receiver}).made;
}

bool HuaWeiAssert::checkUpdate(Reply<> callback) {
  UPDATE_CALLBACK = std::move(callback);
  return android(NATIVE_CLASS, "checkUpdate").made;
}

bool HuaWeiAssert::queryProduct(Reply<> callback, const std::vector<std::string>& productIds) {
  QUERY_CALLBACK = std::move(callback);
  Value config = Value::List(productIds.begin(), productIds.end());
  return android(NATIVE_CLASS, "onQueryProductList", {config.toJson(), int(IN_APP_CONSUMABLE)}).made;
}

bool HuaWeiAssert::pay2(Reply<HuaWeiPurchase> callback, const std::string& productId, uint32_t dwUserID) {
  PAY_CALLBACK = std::move(callback);
  buyer_ = dwUserID;
  return android(NATIVE_CLASS, "onHuaWeiPayDeposit", {productId, "", int(IN_APP_CONSUMABLE)}).made;
}

bool HuaWeiAssert::queryPurchases(Reply<HuaWeiPurchase> callback, uint32_t dwUserID) {
  PAY_CALLBACK = std::move(callback);
  buyer_ = dwUserID;
  return android(NATIVE_CLASS, "queryPurchases").made;
}

bool HuaWeiAssert::signin(Reply<HuaWeiSignIn> callback) {
  SIGNIN_CALLBACK = std::move(callback);
  return android(NATIVE_CLASS, "signIn").made;
}

void HuaWeiAssert::receive(const Value& event) {
  auto kind = event["methon"].text();
  if (kind == "checkupdate") UPDATE_CALLBACK();
  if (kind == "signin" && SIGNIN_CALLBACK) onSignIn(event);
  if (kind == "userinfo") onUserEvent(event);
  if (kind == "hw_pay_result") onPayResult(event);
  if (kind == "query_product_list" && QUERY_CALLBACK) {
    ProductList = event["data"];
    QUERY_CALLBACK();
  }
}

// ---- Signing in

void HuaWeiAssert::onSignIn(const Value& event) {
  auto &Player = event["Player"], &ExtraInfo = event["ExtraInfo"];
  if (event["code"].number(-1) != 0 || !Player || !ExtraInfo) return SIGNIN_CALLBACK({false, event["message"].text()});
  if (!ExtraInfo["IsRealName"].yes()) return void(android(NATIVE_CLASS, "getCertificateIntent"));
  if (!ExtraInfo["IsAdult"].yes()) return SIGNIN_CALLBACK({false, "当前帐号的实名认证未满18岁，暂无法登录游戏。"});
  checkLogon(Player);
}

// The verdict goes to the sign-in that asked for it, together with the player it is about: a later sign-in never gets it.
void HuaWeiAssert::checkLogon(const Value& Player) {
  HuaWeiPlayer player{Player["DisplayName"].text(), Player["PlayerId"].text(), Player["IconImage"].text()};
  funex::WebAction check{funex::webUrl(appdf.WebAddress, "/HuaWei/ProService.ashx?action=CheckLogon"),
                         {{"ts", Player["SignTs"].text()},
                          {"playerId", player.PlayerId},
                          {"playerLevel", Player["Level"].text()},
                          {"playerSSign", Player["PlayerSign"].text()},
                          {"StationID", appdf.STATION_ID},
                          funex::servertime("ServerTime")}};
  auto checked = [player, done = SIGNIN_CALLBACK](const funex::WebResult& answer) {
    done({answer.Result, answer.answered ? answer.Message : "网络连接失败，请重试！", player});
  };
  funex::onHttpJsionTable(check, SIGNIN_CALLBACK.bind(checked));
}

// ---- Play time

namespace {
struct HUAWEI_CHECKND : Node {
  HUAWEI_CHECKND() {
    every(15 * 60, [] { android(NATIVE_CLASS, "getPlayersClient"); });
  }
};
}  // namespace

static bool countsPlayTime() { return appdf.HUAWEI_SDK == "2.00"; }

void HuaWeiAssert::gameBegin(Node& lobby, Reply<double> minorPlayed) {
  if (!countsPlayTime()) return;
  minorPlayed_ = std::move(minorPlayed);
  android(NATIVE_CLASS, "gameBegin");
  if (!lobby.child<HUAWEI_CHECKND>()) lobby.add<HUAWEI_CHECKND>();
}

void HuaWeiAssert::gameEnd(Node& lobby) {
  if (!countsPlayTime()) return;
  android(NATIVE_CLASS, "gameEnd");
  if (auto* check = lobby.child<HUAWEI_CHECKND>()) check->remove();
}

void HuaWeiAssert::onUserEvent(const Value& event) {
  auto& ExtraInfo = event["ExtraInfo"];
  if (event["code"].number(-1) != 0 || !ExtraInfo) return say("HuaWei", "no play time, code", event["code"].text());
  double minutes = ExtraInfo["PlayerDuration"].real();
  say("HuaWei", "minutes played today:", minutes);
  if (ExtraInfo["IsAdult"] && !ExtraInfo["IsAdult"].yes()) minorPlayed_(minutes);
}

// ---- Purchases

void HuaWeiAssert::onPayResult(const Value& event) {
  bool paid = event["code"].number(-1) == 0, bLastOrder = event["bLastOrder"].yes();
  if (paid && event["data"]) return deliver(event["data"], bLastOrder);
  PAY_CALLBACK({paid, event["msg"].text(), bLastOrder});
}

// A purchase is consumed only when the web host has delivered it; until then the market reports it again.
void HuaWeiAssert::deliver(const Value& purchase, bool bLastOrder) {
  auto token = purchase["purchaseToken"].text();
  // Another player may be told of it later: it stays with the one who was told first.
  auto buyer = purchases_.try_emplace(token, Purchase{buyer_}).first->second.buyer;
  funex::WebAction notice{funex::webUrl(appdf.WebAddress, "/HuaWei/notify_url.aspx?"),
                          {{"ProductId", purchase["productId"].text()},
                           {"PurchaseToken", token},
                           {"UserID", buyer},
                           {"PayType", int(PAY_TYPE_DIAMOND)}}};
  // A purchase that is begun meanwhile must not take this outcome for its own.
  auto answered = [=, this, done = PAY_CALLBACK](const funex::WebResult& answer) {
    if (!answer.text.empty()) purchases_[token].answered = true;
    bool delivered = answer.text == "0";
    if (delivered) android(NATIVE_CLASS, "consumeOwnedPurchase", {token});
    // He has paid. Without the host's word that is no failure: the market reports the purchase until it is delivered.
    bool underWay = answer.text.empty() && !bLastOrder;
    done({delivered, underWay ? "您已付款，钻石稍后到账，请勿重复购买！" : "", bLastOrder});
  };
  funex::onHttpJsionTable(notice.bare(), Always.bind(answered));
}

bool HuaWeiAssert::awaitsDelivery(uint32_t dwUserID) const {
  return std::ranges::any_of(purchases_, [=](auto& one) { return !one.second.answered && one.second.buyer == dwUserID; });
}
