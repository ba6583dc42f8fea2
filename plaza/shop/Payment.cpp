/*
 * Passes an order to the payment service of Android or iOS and turns its answer into a PayOutcome.
 * onPayByOrder chooses the platform, and the platform's function packs the arguments for WeChat or
 * Alipay; a purchase by Apple takes its own way through onPayByIAPurchase. A call that cannot be
 * made ends in refuse, so that the caller hears of it too.
 */
#include "plaza/shop/Payment.h"

#include "client/Web.h"
#include "floor/loop/Loop.h"
#include "phone/Phone.h"
#include "plaza/user/GlobalUserItem.h"

using Done = Reply<PayOutcome>;

// Posted to the loop, so done runs after the paying function has returned and not inside the call.
static void refuse(const Done& done, const char* words, bool alarming = true) {
  Loop::the().post([=] { done({false, words, alarming}); });
}

static bool paid(const Value& outcome) { return outcome["result"] == Value(true); }  // an error number is no success

// Android answers with JSON in a text. If that is no map there is no msg to show, and a general
// complaint stands in. The words are marked alarming here; iOS leaves them plain.
static Reply<Value> androidOutcome(const Done& done) {
  return done.bind([done](const Value& text) {
    auto said = Value::fromJson(text.text());
    done({paid(said), said.isMap() ? said["msg"].text() : "未知原因，调用支付失败！", true});
  });
}

static Reply<Value> iosOutcome(const Done& done) {
  return done.bind([done](const Value& said) { done({paid(said), said["describe"].text()}); });
}

// The two platforms spell the key's name differently (payKey, paykey) and use different callback
// addresses, so both come from the caller.
static Value::Map alipayFields(const Product& product, const std::string& order, const char* keyName, const std::string& notify) {
  return {{"partner", df::ZFB_PARTNER},
          {"seller", df::ZFB_SELLER},
          {keyName, df::ZFB_PAYKEY},
          {"callbackurl", funex::webUrl(notify, "")},
          {"returnshowurl", df::ZFB_RETURNSHOW_URL},
          {"name", product.name},
          {"describe", product.description},
          {"price", product.wholePrice()},
          {"order", order}};
}

static void onPayByOrderAndroid(PayWay way, const Product& product, const std::string& order, const Done& done) {
  if (way == PayWay::WeChat) {
    if (!android(MainActivity, "onWeChatPay", {androidOutcome(done), order}).made) refuse(done, "调用微信支付接口失败！");
    return;
  }
  auto config = Value(alipayFields(product, order, "payKey", df::ZFB_CALLBACK_URL)).toJson();
  if (!android(MainActivity, "onAliPayPay", {androidOutcome(done), config}).made) refuse(done, "调用支付接口失败！");
}

static void onPayByOrderIOS(PayWay way, const Product& product, const std::string& order, const Done& done) {
  if (way == PayWay::WeChat) {
    if (!ios("onWeChatPay", {{"handler", iosOutcome(done)}, {"orderinfo", order}}).made) refuse(done, "调用微信支付接口失败！");
    return;
  }
  NamedArguments arguments{{"handler", iosOutcome(done)}, {"appid", df::ZFB_APPID}};
  for (auto& [name, value] : alipayFields(product, order, "paykey", df::ZFB_CALLBACK_URL_2)) arguments.emplace(name, value);
  if (!ios("onAlipayPay", arguments).made) refuse(done, "调用支付宝接口失败！");
}

// On both phones whatever is not WeChat is handled as Alipay, so PayWay::Apple belongs in
// onPayByIAPurchase and must not be passed here.
void onPayByOrder(PayWay way, const Product& product, const std::string& order, Done done) {
  switch (phone().platform) {
    case Platform::Android:
      return onPayByOrderAndroid(way, product, order, done);
    case Platform::iOS:
      return onPayByOrderIOS(way, product, order, done);
    case Platform::Windows:
      return refuse(done, "当前平台暂不支持支付！", false);
  }
}

void onPayByIAPurchase(const Product& product, Done done) {
  NamedArguments arguments{{"handler", iosOutcome(done)},
                           {"url", funex::webUrl("/AppPay/CheckReceipt.aspx")},
                           {"userid", GlobalUserItem.dwUserID},
                           {"productid", product.productID},
                           {"buytype", 1}};
  if (!ios("IAPurchase", arguments).made) refuse(done, "调用苹果内购支付接口失败！");
}
