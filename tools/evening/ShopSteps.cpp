#include "tools/evening/ShopSteps.h"

#include <cstdlib>

#include "plaza/home/view/GameListLayer.h"
#include "plaza/shop/view/BankLayer.h"
#include "plaza/shop/view/ItemDetailLayer.h"
#include "plaza/shop/view/ShopLayer.h"
#include "plaza/user/GlobalUserItem.h"
#include "tools/evening/Touches.h"

static bool succeeds(Evening& evening, const std::string& words) {  // the balance alone also changes when the answer was lost
  return evening.reachWords(words, words) && evening.reachPage(words, df::SCENE_SHOP);
}

bool openShop(Evening& evening, ShopTab tab) {
  static constexpr const char* Buttons[] = {"银行", "购买钻石", "金币兑换", "礼品兑换", "购买房卡"};
  return (evening.shows(df::SCENE_SHOP) || openPage(evening, GameListLayer::BT_RECHARGE, "shop", df::SCENE_SHOP)) &&
         choose(evening, {Buttons[int(tab) - 1]}) && evening.reachPage("shop-tab-" + std::to_string(int(tab)), df::SCENE_SHOP);
}

bool buyRoomCards(Evening& evening) {
  auto before = GlobalUserItem.lUserRoomCard;
  return openShop(evening, ShopTab::RoomCards) && choose(evening, {"18"}) &&
         evening.reach("paid", [&] { return GlobalUserItem.lUserRoomCard != before && evening.shows(df::SCENE_SHOP); }) &&
         press(evening, "确定");
}

bool exchangeDiamonds(Evening& evening) {
  return openShop(evening, ShopTab::Coins) && choose(evening, {"10"}) && press(evening, "确定") && succeeds(evening, "兑换成功");
}

bool bankCoins(Evening& evening, int64_t coins) {
  return openShop(evening, ShopTab::Bank) && fill(evening, BankLayer::EDIT_SCORE, std::to_string(std::abs(coins))) &&
         press(evening, "the bank", coins > 0 ? BankLayer::BT_SAVE : BankLayer::BT_TAKE) &&
         succeeds(evening, coins > 0 ? "存款成功" : "取款成功");
}

bool fillPrizeForm(Evening& evening) {
  return openShop(evening, ShopTab::Prizes) && press(evening, "150") && fill(evening, ItemDetailLayer::EDIT_NAME, "青岚") &&
         fill(evening, ItemDetailLayer::EDIT_MOBILE, "13800138000") &&
         fill(evening, ItemDetailLayer::EDIT_ADDRESS, "棋舟路1号") && press(evening, "确认兑换");
}

bool leaveShop(Evening& evening) { return openPage(evening, ShopLayer::BT_BACK, "home", df::SCENE_GAMELIST); }
