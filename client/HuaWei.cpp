#include "client/HuaWei.h"

#include "client/Profile.h"
#include "client/Web.h"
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

void HuaWeiAssert::receive(const Value& event) {
  auto kind = event["methon"].text();
  if (kind == "checkupdate") UPDATE_CALLBACK();
  if (kind == "hw_pay_result") onPayResult(event);
  if (kind == "query_product_list" && QUERY_CALLBACK) {
    ProductList = event["data"];
    QUERY_CALLBACK();
  }
}

void HuaWeiAssert::onPayResult(const Value& event) {
  bool paid = event["code"].number(-1) == 0, bLastOrder = event["bLastOrder"].yes();
  if (paid && event["data"]) return deliver(event["data"], bLastOrder);
  PAY_CALLBACK({paid, event["msg"].text(), bLastOrder});
}

// A purchase is consumed only when the web host has delivered it; until then the market reports it again.
void HuaWeiAssert::deliver(const Value& purchase, bool bLastOrder) {
  auto token = purchase["purchaseToken"].text();
  funex::WebAction notice{funex::webUrl(appdf.WebAddress, "/HuaWei/notify_url.aspx?"),
                          {{"ProductId", purchase["productId"].text()},
                           {"PurchaseToken", token},
                           {"UserID", buyer_},
                           {"PayType", int(PAY_TYPE_DIAMOND)}}};
  auto answered = [=, this](const funex::WebResult& answer) {
    bool delivered = answer.text == "0";
    if (delivered) android(NATIVE_CLASS, "consumeOwnedPurchase", {token});
    PAY_CALLBACK({delivered, "", bLastOrder});
  };
  funex::onHttpJsionTable(notice.bare(), Always.bind(answered));
}
