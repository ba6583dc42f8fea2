/*
 * Lists the market's products and sells them through the HuaWei object. The query's result is read
 * from HuaWei.ProductList once onProductResult is called. A purchase holds the scene's wait layer,
 * and its result goes first to a callback bound to the scene, which sees to the balance, and from
 * there to onPayResult, which ends the wait.
 */
#include "plaza/shop/view/HuaWeiRechargeLayer.h"

#include "client/Text.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/GlobalUserItem.h"

HuaWeiRechargeLayer::HuaWeiRechargeLayer(Node& host)
    : ShopTabLayer(host, DiamondTip),
      grid_(add<WareGrid>(WareGrid::Framed, [this](std::size_t index) { buy(_tableList[index]); })) {}

void HuaWeiRechargeLayer::onLoadList() {
  if (!_tableList.empty()) return;
  // If the query could not be started, the grid gets an empty list at once rather than a loading
  // sign.
  bool asked = HuaWei.queryProduct(bind([this] { onProductResult(); }), df::HuaWeiProductID);
  asked ? grid_.showLoading() : grid_.offer({});
}

void HuaWeiRechargeLayer::onProductResult() {
  _tableList = readHuaWeiProducts(HuaWei.ProductList);
  grid_.offer(waresOf(_tableList));
}

void HuaWeiRechargeLayer::buy(const Product& product) {
  auto& scene = *above<ClientScene>();
  wait_ = scene.hold({.cancel = bind([] {}), .delay = 5, .message = "请稍候!"});
  // Bound to the tab, while the callback below is bound to the scene; testing it there tells
  // whether the refresh can run under a wait layer or must go unseen.
  Reply<HuaWeiPurchase> tab = bind([this](const HuaWeiPurchase& purchase) { onPayResult(purchase); });
  auto ended = scene.bind([&scene, tab](const HuaWeiPurchase& purchase) {  // the player may have left the shop by then
    if (purchase.ok && !purchase.bLastOrder) onFlushUserScore(tab ? Refresh::UnderWaitLayer : Refresh::Unseen);
    if (!purchase.ok) scene.refreshBalances();  // the diamonds may have come all the same
    tab(purchase);
  });
  // A purchase that does not start is reported directly with a default result, so that the wait
  // taken above is released.
  if (!HuaWei.pay2(std::move(ended), product.productID, GlobalUserItem.dwUserID)) onPayResult({});
}

void HuaWeiRechargeLayer::onPayResult(const HuaWeiPurchase& purchase) {
  if (purchase.ok && purchase.bLastOrder) return;  // an earlier order was settled first; ours is still to come
  wait_.end();
  if (purchase.ok) return;
  auto* otherwise = purchase.bLastOrder ? "上次订单信息获取失败，请检测网络链接或稍后尝试！" : "支付失败!";
  tell(textOr(purchase.message, otherwise), White, 2);
}
