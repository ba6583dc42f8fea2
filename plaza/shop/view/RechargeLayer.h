// The shop's diamond tab in a build that does not sell through the Huawei market.
#pragma once
#include "plaza/shop/view/DiamondLayer.h"

class RechargeLayer : public DiamondLayer {
 public:
  enum { CBT_APPLE = 15, CBT_WECHAT, CBT_ALIPAY, BT_ONLINE = 30, BT_CALL };
  explicit RechargeLayer(Node& host);
  void onLoadList() override;
  static void jumpToWeb();  // to the pay page in the browser; no button of this edition leads there

 private:
  void onGetWXAppList();
  void onUpdateRechargeList() override;
  void showServiceTip(bool show);
  void onSelectedEvent() override;
  void buy(const Product&) override;
  void onAppleClickBuy();
  Node* m_ServiceLayer = nullptr;
};
