/*
 * Shows the prizes and opens the order form for the one tapped. The same answer brings the prizes
 * and the saved delivery details, and the form calls onLoadList again when an order has been
 * answered, so that both are renewed.
 */
#include "plaza/shop/view/ItemLayer.h"

#include "plaza/shop/ShopActions.h"
#include "plaza/shop/view/ItemDetailLayer.h"

ItemLayer::ItemLayer(Node& host)
    : ShopTabLayer(host, "成功兑换实物奖品后72小时内发货，节假日顺延。话费将直充您预留的手机号码！"),
      grid_(add<WareGrid>(WareGrid::Bare, [this](std::size_t index) { openForm(_tableList[index]); }, WareGrid::BT_ITEM)) {}

void ItemLayer::onLoadList() {
  grid_.showBlank();
  askWeb(shop::prizeList(), [this](const funex::WebResult& answer) {
    if (!answer.answered) tell("网络连接失败，请稍后再试");
    // A failure leaves data empty, so the old prizes and details are not kept.
    Value data = answer.Result ? answer.Data : Value();
    _tableList = readPrizes(data["list"]);
    _userInfo = readDelivery(data["userinfo"]);
    grid_.offer(waresOf(_tableList));
  });
}

void ItemLayer::openForm(const Prize& prize) {
  host_.add<ItemDetailLayer>(prize, _userInfo, bind([this] { onLoadList(); }));
}
