// The pop-up's diamond tab: the only place that sells through the App Store.
#pragma once
#include "plaza/shop/view/DiamondLayer.h"

class PopupRechargeLayer : public DiamondLayer {
 public:
  enum { CBT_APPLE = 5, CBT_WECHAT, CBT_ALIPAY };
  explicit PopupRechargeLayer(Node& host);
  void onLoadList() override;

 private:
  void buy(const Product&) override;
  void onPayCallBack(const PayOutcome&) override;
  void IAPResult(const PayOutcome&);
  WaitHold appStore_;  // while the App Store works
};
