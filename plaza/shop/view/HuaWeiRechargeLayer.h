// Diamonds from the Huawei market.
#pragma once
#include "client/HuaWei.h"
#include "plaza/shop/view/ShopTabLayer.h"
#include "plaza/shop/view/WareGrid.h"

// A purchase spans two calls: buy takes wait_, and onPayResult ends it, except when the result
// only settles an earlier order.
class HuaWeiRechargeLayer : public ShopTabLayer {
 public:
  explicit HuaWeiRechargeLayer(Node& host);
  void onLoadList() override;

 private:
  void onProductResult();
  void buy(const Product&);
  void onPayResult(const HuaWeiPurchase&);

  Products _tableList;
  WareGrid& grid_;
  WaitHold wait_;
};
