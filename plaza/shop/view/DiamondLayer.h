// Diamonds by order. On iOS they have two lists: the App Store's, and the one for WeChat pay where the web host allows it.
#pragma once
#include "plaza/shop/view/PurchaseLayer.h"

class DiamondLayer : public PurchaseLayer {
 protected:
  DiamondLayer(Node& host, int appleTag);
  const Products& products() const override;
  virtual void onUpdateRechargeList();
  void onSelectedEvent() override;
  void offerWeChatPay();
  Products _tableListWX;
};
