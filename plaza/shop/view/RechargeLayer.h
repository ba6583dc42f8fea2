// The three tabs that sell by order: diamonds in the shop, diamonds in its pop-up, and room cards.
#pragma once
#include "plaza/shop/view/PurchaseLayer.h"

// On iOS diamonds have two lists: the App Store's, and the one for WeChat pay where the web host allows it.
class DiamondLayer : public PurchaseLayer {
 protected:
  DiamondLayer(Node& host, int appleTag);
  const Products& products() const override;
  virtual void onUpdateRechargeList();
  void onSelectedEvent() override;
  void offerWeChatPay();
  Products _tableListWX;
};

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
  Node* m_ServiceLayer = nullptr;
};

class PopupRechargeLayer : public DiamondLayer {
 public:
  enum { CBT_APPLE = 5, CBT_WECHAT, CBT_ALIPAY };
  explicit PopupRechargeLayer(Node& host);
  void onLoadList() override;

 private:
  void buy(const Product&) override;
  void onPayCallBack(const PayOutcome&) override;
  WaitHold appStore_;  // while the App Store works
};

class RechargeCardLayer : public PurchaseLayer {
 public:
  enum { CBT_APPLE = 18, CBT_WECHAT, CBT_ALIPAY };
  explicit RechargeCardLayer(Node& host);
  void onLoadList() override;

 private:
  void buy(const Product&) override;
};
