// The Huawei market on Android phones: update check, products and purchases. Every answer comes as an event through one receiver,
// and only the newest request of a kind is answered.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "floor/base/Life.h"
#include "floor/store/Value.h"

struct HuaWeiPurchase {
  bool ok = false;  // paid and delivered
  std::string message = {};
  bool bLastOrder = false;  // it concerns an earlier, unfinished order
};

class HuaWeiAssert {
 public:
  enum { IN_APP_CONSUMABLE = 0, PAY_TYPE_DIAMOND = 1 };

  // Each answers whether the market could be asked; if not, its callback never runs.
  bool init();  // registers the receiver
  bool checkUpdate(Reply<>);
  bool queryProduct(Reply<>, const std::vector<std::string>& productIds);
  bool pay2(Reply<HuaWeiPurchase>, const std::string& productId, uint32_t dwUserID);

  Value ProductList;  // of the last query: records with ProductId, Price and ProductDesc

 private:
  void receive(const Value& event);
  void onPayResult(const Value& event);
  void deliver(const Value& purchase, bool bLastOrder);

  Reply<> UPDATE_CALLBACK, QUERY_CALLBACK;
  Reply<HuaWeiPurchase> PAY_CALLBACK;
  uint32_t buyer_ = 0;
};
inline HuaWeiAssert HuaWei;
