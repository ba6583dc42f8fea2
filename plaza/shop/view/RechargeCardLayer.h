// Room cards for money.
#pragma once
#include "plaza/shop/view/PurchaseLayer.h"

// Chooses its pay methods once, in the constructor, and checks them again in buy.
class RechargeCardLayer : public PurchaseLayer {
 public:
  enum { CBT_APPLE = 18, CBT_WECHAT, CBT_ALIPAY };
  explicit RechargeCardLayer(Node& host);
  void onLoadList() override;

 private:
  void buy(const Product&) override;
};
