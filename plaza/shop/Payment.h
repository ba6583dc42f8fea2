// Hands an order to the phone's payment service, and reads each platform's result.
#pragma once
#include <string>

#include "floor/base/Life.h"
#include "plaza/shop/Wares.h"

enum class PayWay { Apple, WeChat, Alipay };

struct PayOutcome {
  bool paid = false;
  std::string words = {};  // why not
  bool alarming = false;   // the words are shown in red
};

// Each reports once, also when the service cannot be called; but a service that was called may never answer.
void onPayByOrder(PayWay, const Product&, const std::string& order, Reply<PayOutcome>);
void onPayByIAPurchase(const Product&, Reply<PayOutcome>);
