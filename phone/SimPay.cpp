// The simulated phone's payment services. No money moves: they tell the practice web that it did, as a provider would.
#include "floor/base/Chance.h"
#include "floor/net/Http.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "phone/SimPhone.h"

static std::string newReceipt() { return std::to_string(roll(0, 999'999'999)) + "-" + std::to_string(roll(0, 999'999'999)); }

namespace {
struct Notice {
  std::string address, form;
};
}  // namespace

static Notice noticeOf(const std::string& method, const Value& arguments) {
  Value given = arguments.list().size() > 1 ? Value::fromJson(arguments.list()[1].text()) : arguments;
  if (given["orderinfo"]) given = Value::fromJson(given["orderinfo"].text());
  auto field = [&](const char* key) { return percentEncoded(given[key].text()); };
  if (method == "onWeChatPay") return {given["notify_url"].text(), "order=" + field("prepayid") + "&price=" + field("price")};
  if (method == "IAPurchase")
    return {given["url"].text(), "userid=" + field("userid") + "&productid=" + field("productid") + "&receipt=" + newReceipt()};
  return {given["callbackurl"].text(), "order=" + field("order") + "&price=" + field("price")};
}

// True: a notice is on its way, and the outcome follows it. A host that is not this machine never gets one.
bool SimPhone::pay(const std::string& method, const Value& arguments, const Value& outcome) {
  static const std::set<std::string> payments{"onWeChatPay", "onAliPayPay", "onAlipayPay", "IAPurchase"};
  Value said = outcome.isMap() ? outcome : Value::fromJson(outcome.text());
  if (!payments.contains(method) || said["result"] != Value(true)) return false;
  auto notice = noticeOf(method, arguments);
  if (!notice.address.starts_with("http://127.0.0.1:") && !notice.address.starts_with("http://localhost:")) return false;
  httpPost(notice.address, notice.form, life_.bind([=, this](const Answer& answer) {
    bool unverified = method == "IAPurchase" && answer.text != "success";
    tell(method, unverified ? Value(Value::Map{{"result", false}, {"describe", "订单验证失败"}}) : outcome);
  }));
  return true;
}

// The market keeps what was paid and not consumed, also while the client does not run: products by purchase token.
static std::string unconsumed() { return writable("simulated_market.plist"); }

void SimPhone::sell(const std::string& product) {
  auto sale = events.find("onHuaWeiPayDeposit");
  Value event = sale == events.end() ? Value() : Value::fromJson(sale->second.text());
  if (!event["data"]) return;
  auto token = newReceipt();
  event.at("data") = Value::Map{{"productId", product}, {"purchaseToken", token}};
  sale->second = event.toJson();
  Value kept = Value::load(unconsumed());
  kept.at(token) = product;
  kept.save(unconsumed());
}

void SimPhone::consume(const std::string& purchaseToken) {
  auto kept = Value::load(unconsumed()).entries();
  kept.erase(purchaseToken);
  Value(kept).save(unconsumed());
}

void SimPhone::remindOfPurchases() {
  Value event = Value::Map{{"methon", "hw_pay_result"}, {"code", 0}, {"bLastOrder", true}}, kept = Value::load(unconsumed());
  if (kept.entries().empty()) tell(MarketReceiver, event.toJson());
  for (auto& [token, product] : kept.entries()) {
    event.at("data") = Value::Map{{"productId", product}, {"purchaseToken", token}};
    tell(MarketReceiver, event.toJson());
  }
}

// A product's identifier ends in its price, and a yuan buys ten diamonds.
void SimPhone::offer(const std::string& wanted) {
  Value event = Value::Map{{"methon", "query_product_list"}, {"data", Value::List()}}, ids = Value::fromJson(wanted);
  for (auto& id : ids.list()) {
    auto price = id.text().substr(id.text().find_last_not_of("0123456789") + 1);
    event.at("data").add(Value::Map{{"ProductId", id}, {"Price", "¥" + price + ".00"}, {"ProductDesc", price + "0钻石"}});
  }
  events["onQueryProductList"] = event.toJson();
}
