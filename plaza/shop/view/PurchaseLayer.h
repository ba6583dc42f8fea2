// What the tabs that sell for money have in common: pay methods, products, and the steps from the buy button to the new balance.
#pragma once
#include <optional>

#include "plaza/shop/Payment.h"
#include "plaza/shop/view/ShopTabLayer.h"
#include "plaza/shop/view/WareGrid.h"

class PurchaseLayer : public ShopTabLayer {
 protected:
  // The boxes of Apple, WeChat and Alipay have the tag `appleTag` and the two after it.
  PurchaseLayer(Node& host, Goods, const std::string& tip, int appleTag);
  static bool onIos();     // its store rules decide which pay methods are offered
  void addPayWay(PayWay);  // in the next place of the head line
  void choose(PayWay);
  int tagOf(PayWay way) const { return appleTag_ + int(way); }
  void load(Products& list, int device, Answered<funex::WebResult> then);  // `then` runs only when something was answered
  void onGetWXConfig(std::function<void()> allowed);

  virtual const Products& products() const { return _tableList; }  // those on show
  virtual void onSelectedEvent() {}                                // the player has chosen another pay method
  virtual void buy(const Product&);
  virtual void onPayCallBack(const PayOutcome&);
  Reply<PayOutcome> thenRefresh(Reply<PayOutcome>);  // also refreshes the wealth after a success

  Products _tableList;
  std::optional<PayWay> _paySelect;
  WareGrid& grid_;

 private:
  void onGetOrder(PayWay, const Product&);
  Goods goods_;
  int appleTag_;
  std::vector<PayWay> ways_;
  Choice& boxes_;
};
