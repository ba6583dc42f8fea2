#include "tools/evening/ShopSteps.h"

#include <cstdlib>

#include "plaza/home/view/GameListLayer.h"
#include "plaza/shop/view/BankLayer.h"
#include "plaza/shop/view/ShopLayer.h"
#include "plaza/user/GlobalUserItem.h"

static bool inShop(Evening& evening, const std::string& place) {
  return evening.reach(place, [&] { return evening.shows(df::SCENE_SHOP); });
}

static bool changes(Evening& evening, Wealth kind, int64_t from, const std::string& place) {
  return evening.reach(place, [&] { return GlobalUserItem.wealth(kind) != from && evening.shows(df::SCENE_SHOP); });
}

bool openShop(Evening& evening, ShopTab tab) {
  static constexpr const char* Buttons[] = {"银行", "购买钻石", "金币兑换", "礼品兑换", "购买房卡"};
  auto& run = evening.run;
  if (!evening.shows(df::SCENE_SHOP) && !(evening.touch("商城", run.tap(GameListLayer::BT_RECHARGE)) && inShop(evening, "shop")))
    return false;
  auto* button = Buttons[int(tab) - 1];
  return evening.touch(button, run.tap(button)) && inShop(evening, "shop-tab-" + std::to_string(int(tab)));
}

bool buyRoomCards(Evening& evening) {
  auto& run = evening.run;
  auto before = GlobalUserItem.lUserRoomCard;
  if (!openShop(evening, ShopTab::RoomCards) || !evening.touch("the price", run.tap("18"))) return false;
  bool done = changes(evening, Wealth::RoomCards, before, "paid") && evening.touch("确定", run.tap("确定"));
  run.pass(1);
  return done;
}

bool exchangeDiamonds(Evening& evening) {
  auto& run = evening.run;
  auto before = GlobalUserItem.lUserIngot;
  return openShop(evening, ShopTab::Coins) && evening.touch("the price", run.tap("10")) &&
         evening.touch("确定", run.tap("确定")) && changes(evening, Wealth::Diamonds, before, "exchanged") && (run.pass(1), true);
}

bool bankCoins(Evening& evening, int64_t coins) {
  auto& run = evening.run;
  auto before = GlobalUserItem.lUserInsure;
  if (!openShop(evening, ShopTab::Bank) || !evening.touch("the amount", run.tap(BankLayer::EDIT_SCORE))) return false;
  run.stage.press(Key::End);
  for (int i = 0; i < 10; ++i) run.stage.press(Key::Backspace);
  run.type(std::to_string(std::abs(coins)));
  run.pass(1);  // else two moves in a row would be a double tap
  return evening.touch("the bank", run.tap(coins > 0 ? BankLayer::BT_SAVE : BankLayer::BT_TAKE)) &&
         changes(evening, Wealth::Bank, before, "banked");
}

bool leaveShop(Evening& evening) {
  return evening.touch("back", evening.run.tap(ShopLayer::BT_BACK)) &&
         evening.reach("home", [&] { return evening.shows(df::SCENE_GAMELIST); });
}
