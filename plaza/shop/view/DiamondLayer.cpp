/*
 * Decides which diamond list is on show and redraws the grid from it. On iOS products() depends on
 * _paySelect, so a change of pay method has to be followed by a redraw.
 */
#include "plaza/shop/view/DiamondLayer.h"

DiamondLayer::DiamondLayer(Node& host, int appleTag) : PurchaseLayer(host, Goods::Diamonds, DiamondTip, appleTag) {}

const Products& DiamondLayer::products() const { return onIos() && _paySelect == PayWay::WeChat ? _tableListWX : _tableList; }

void DiamondLayer::onUpdateRechargeList() {
  grid_.offer(waresOf(products()));
  if (products().empty() && !child<Question>()) tellNoWares();  // not while a list is still on its way
}

void DiamondLayer::onSelectedEvent() {
  if (onIos()) onUpdateRechargeList();
}

void DiamondLayer::offerWeChatPay() {
  setTip(DiamondTip);
  // The box must be there before choose looks up its index, and the redraw comes last because the
  // choice switches products() to the WeChat list.
  addPayWay(PayWay::WeChat);
  choose(PayWay::WeChat);
  onUpdateRechargeList();
}
