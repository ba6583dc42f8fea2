/*
 * Lists the offers, has the player confirm one and carries out the exchange at the web host. A tap
 * leads through confirm and its question to exchange, which writes the new coins and diamonds into
 * GlobalUserItem.
 */
#include "plaza/shop/view/ExchangeLayer.h"

#include "client/Text.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/shop/ShopActions.h"
#include "plaza/user/GlobalUserItem.h"

using funex::WebResult;

ExchangeLayer::ExchangeLayer(Node& host)
    : ShopTabLayer(host, "金币用于金币房间进行游戏"),
      grid_(add<WareGrid>(WareGrid::Bare, [this](std::size_t index) { confirm(index); })) {}

void ExchangeLayer::onLoadList() {
  // An empty list is asked for again at each call; a filled one is kept.
  if (!_tableList.empty()) return;
  askWeb(shop::offerList(), [this](const WebResult& answer) {
    if (!answer.answered) return grid_.showFailure();
    if (answer.Result) _tableList = readOffers(answer.Data["list"]);
    grid_.offer(waresOf(_tableList));
    if (_tableList.empty() && tellsOfEmptyList(answer)) tellNoWares();
  });
}

void ExchangeLayer::confirm(std::size_t index) {
  if (index >= _tableList.size()) return tell("没有获取到选定道具，请稍后重试");
  // A copy, so that the question and the exchange keep to the same offer even if the list changes
  // meanwhile.
  auto offer = _tableList[index];
  auto question = "确定将" + funex::formatNumberThousands(offer.lIngot) + "钻石兑换为" +
                  funex::formatNumberThousands(offer.lScore) + "金币吗？";
  host_.add<AlertLayer>(question, bind([=, this] { exchange(offer); }), bind([] {}));
}

void ExchangeLayer::exchange(const Offer& offer) {
  askWeb(shop::convertScore(offer), [=, this](const WebResult& answer) {
    if (!answer.answered) return tell(OutcomeUnknown, Red, 2);
    if (!answer.Result) return;
    auto& user = GlobalUserItem;
    auto coins = readBalance(answer.Data["Score"]), diamonds = readBalance(answer.Data["Ingot"]);
    // Both reported balances are taken or neither. Otherwise they are reckoned: with 500 coins and
    // 30 diamonds, an offer of 1000 coins for 10 diamonds leaves 1500 and 20.
    bool reported = coins && diamonds;
    user.setWealth(Wealth::Coins, reported ? *coins : user.lUserScore + offer.lScore);
    user.setWealth(Wealth::Diamonds, reported ? *diamonds : user.lUserIngot - offer.lIngot);
    tell(answer.Message);
  });
}
