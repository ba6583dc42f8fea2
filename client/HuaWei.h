// The Huawei market on Android phones: update check, sign-in, play time, products and purchases. Every answer comes as an event
// through one receiver and goes to the newest request of its kind.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "floor/stage/Node.h"
#include "floor/store/Value.h"

struct HuaWeiPlayer {
  std::string DisplayName = {}, PlayerId = {}, IconImage = {};
};

struct HuaWeiSignIn {
  bool ok = false;  // an adult with a certified name, whose signature the web host has checked
  std::string message = {};
  HuaWeiPlayer Player = {};
};

struct HuaWeiPurchase {
  bool ok = false;  // paid and delivered
  std::string message = {};
  bool bLastOrder = false;  // the result is that of an earlier, unfinished order
};

class HuaWeiAssert {
 public:
  enum { IN_APP_CONSUMABLE = 0, PAY_TYPE_DIAMOND = 1 };

  // Each returns whether the market could be called; if not, its callback never runs.
  bool init();  // registers the receiver
  bool checkUpdate(Reply<>);
  bool queryProduct(Reply<>, const std::vector<std::string>& productIds);
  bool pay2(Reply<HuaWeiPurchase>, const std::string& productId, uint32_t dwUserID);
  bool queryPurchases(Reply<HuaWeiPurchase>, uint32_t dwUserID);  // delivers earlier paid orders; one callback each
  bool signin(Reply<HuaWeiSignIn>);  // a player without a certified name is sent to the market's form, and no answer comes

  // The market counts play time between these two calls. Every 15 minutes the callback gets a minor's minutes of today.
  void gameBegin(Node& lobby, Reply<double>);
  void gameEnd(Node& lobby);

  bool awaitsDelivery(uint32_t dwUserID) const;  // the web host has not answered for a purchase of his

  bool HAS_QUERY_PURCHASES = false;  // in this run of the program
  Value ProductList;                 // of the last query: records with ProductId, Price and ProductDesc

 private:
  void receive(const Value& event);
  void onSignIn(const Value& event);
  void checkLogon(const Value& Player);
  void onUserEvent(const Value& event);
  void onPayResult(const Value& event);
  void deliver(const Value& purchase, bool bLastOrder);

  Reply<> UPDATE_CALLBACK, QUERY_CALLBACK;
  Reply<HuaWeiPurchase> PAY_CALLBACK;
  Reply<HuaWeiSignIn> SIGNIN_CALLBACK;
  Reply<double> minorPlayed_;
  uint32_t buyer_ = 0;
  struct Purchase {
    uint32_t buyer = 0;
    bool answered = false;  // by the web host
  };
  std::map<std::string, Purchase> purchases_;  // of this run, by their tokens
};
inline HuaWeiAssert HuaWei;
