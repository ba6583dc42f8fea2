// On the web: products, orders, and the notices of the payment services.
#include "practice/PracticeServers.h"
#include "practice/world/Orders.h"

namespace {

HttpAnswer GetLuaAppList(const HttpRequest&) {
  Value list;
  // The badge moves on only for goods with diamonds, because the others are skipped before it is
  // used. CardTypeID runs 1, 2, 3, 4 and starts again: the fifth product gets 4 % 4 + 1 = 1.
  for (int badge = 0; auto& one : Shelf) {
    if (!one.diamonds) continue;
    auto name = std::to_string(one.diamonds) + "钻石";
    list.add(Value::Map{{"ProductID", one.id()},
                        {"PresentIngot", one.diamonds},
                        {"Price", one.price},
                        {"ProductName", name},
                        {"Description", name},
                        {"CardTypeID", badge++ % 4 + 1}});
  }
  return Web::yes(Value::Map{{"list", list}});
}

HttpAnswer getroomcardlist(const HttpRequest& request) {
  constexpr int Ios = 64;  // its list is the App Store's, where there are no room cards
  Value list;
  for (auto& one : Shelf)
    if (one.roomCards && request.number("deviceid") != Ios)
      list.add(Value::Map{{"CardID", one.id()}, {"PresentCard", one.roomCards}, {"Price", one.price}});
  return Web::yes(Value::Map{{"list", list}});
}

HttpAnswer PayWxConfig(const HttpRequest&, Account&) { return Web::yes(Value::Map{{"AllowWxPay", 1}, {"AllowWxUserPay", 1}}); }

// Success and failure both go out with status 200, so the outcome is in the body alone. The word
// for success differs by service, while "fail" is the same for all.
HttpAnswer receipt(bool good, const char* yes) { return {200, "text/plain", good ? yes : "fail"}; }

// Payment takes one of two ways. For Alipay and WeChat an order is placed first and a later notice
// settles it; for the other two services nothing is placed before, and the notice itself names
// player, product and proof of purchase.
class PayDesk {
 public:
  explicit PayDesk(PracticeServers& servers)
      : web_(servers.web), accounts_(servers.accounts), orders_(servers.world.get<Orders>()) {
    web_.on("GetLuaAppList", GetLuaAppList);
    web_.on("getroomcardlist", getroomcardlist);
    web_.onPlayer("PayWxConfig", PayWxConfig);
    web_.on("requestzfborder", [this](auto& request) { return alipayOrder(request); });
    web_.on("RequestLuaWXOrder", [this](auto& request) { return weChatOrder(request); });
    // These notices identify an order by its number, the one order() handed to the client,
    // together with the price.
    for (auto* service : {"/ZFB/", WeChatNotice})
      web_.onFolder(service,
                    [this](auto& notice) { return receipt(orders_.settle(notice["order"], notice.number("price")), "success"); });
    web_.onFolder("/AppPay/CheckReceipt", [this](auto& notice) { return receipt(redeem(notice, "receipt"), "success"); });
    web_.onFolder("/HuaWei/notify_url", [this](auto& notice) { return receipt(redeem(notice, "purchasetoken"), "0"); });
  }

 private:
  // Used both to register the handler and to build the notify_url in the order, so the two cannot
  // drift apart.
  static constexpr const char* WeChatNotice = "/WeChat/notify_url.aspx";

  HttpAnswer alipayOrder(const HttpRequest& request) {
    if (!Web::isSigned(request, {"accounts", "orderamount", "privatekey", "servertime"})) return Web::no(BadSignature);
    // The request names an amount instead of a product, so the goods are found by price; a paytype
    // of 2 sets the second argument of the search.
    auto* wanted = merchandise(request.number("orderamount"), request.number("paytype") == 2);
    return order(request, wanted, [](const std::string& number) { return Value::Map{{"OrderID", number}}; });
  }

  HttpAnswer weChatOrder(const HttpRequest& request) {
    if (!Web::isSigned(request, {"accounts", "productid", "privatekey", "servertime", "stationid"})) return Web::no(BadSignature);
    auto* wanted = merchandise(request["productid"]);
    // wanted may be null here, yet the function can read its price: order() calls it only once the
    // goods are known to exist.
    return order(request, wanted, [&](const std::string& number) {
      Value package =
          Value::Map{{"prepayid", number}, {"price", wanted->price}, {"notify_url", "http://" + web_.host() + WeChatNotice}};
      // The package goes out as JSON text inside the JSON answer, so the client has to parse it a
      // second time.
      return Value::Map{{"PayPackage", package.toJson()}};
    });
  }

  // The shared end of both order requests; data shapes the answer from the new order number. Buyer
  // and goods are checked before place(), so a refused request leaves no order behind.
  HttpAnswer order(const HttpRequest& request, const Merchandise* wanted, const std::function<Value(const std::string&)>& data) {
    auto* buyer = accounts_.byName(request["accounts"]);
    if (!buyer) return Web::no(NotYou);
    return wanted ? Web::yes(data(orders_.place(*buyer, *wanted))) : Web::no("没有这件商品！");
  }

  // The services differ only in the field that holds their proof of purchase, and key is the name
  // of that field.
  bool redeem(const HttpRequest& notice, const char* key) {
    return orders_.redeem(notice[key], uint32_t(notice.number("userid")), notice["productid"]);
  }

  Web& web_;
  Accounts& accounts_;
  Orders& orders_;
};

const bool known = Desks<PracticeServers>::add<PayDesk>();

}  // namespace
