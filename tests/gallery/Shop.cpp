#include "client/HuaWei.h"
#include "client/Profile.h"
#include "phone/SimPhone.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/shop/view/ItemDetailLayer.h"
#include "plaza/user/GlobalUserItem.h"
#include "practice/PracticeServers.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleLobby.h"

namespace {
struct Visit {
  const char* platform = "android";
  Switches switches = Switches::Everything;
  bool empty = false, unanswered = false, inDebt = false;
  std::vector<const char*> taps = {};
};

// The practice web runs only until the lists have come.
void visit(Driver& run, const Visit& how, const std::function<void(ClientScene&)>& open) {
  auto& scene = sampleLobby(run, how.switches, how.platform);
  HuaWei.init();
  PracticeServers servers;
  df::WEBADDRESS = servers.host();
  auto& player = *servers.accounts.byName("qinglan");
  GlobalUserItem.dwUserID = player.dwUserID;
  GlobalUserItem.szLogonPass = player.szLogonPass;
  GlobalUserItem.lUserInsure = 12'500'000;
  GlobalUserItem.lUserMedal = 860;
  if (how.empty)
    for (auto* list : {"GetLuaAppList", "getroomcardlist", "GetIngotList", "GetAwardList"})
      servers.web.on(list, [](auto&) { return Web::yes(Value::Map{{"list", Value::List()}}); });
  if (how.unanswered) servers.luck.add("web:drop");
  if (how.inDebt) GlobalUserItem.lUserScore = -2500;
  open(scene);
  run.pass(.1);
  for (auto* words : how.taps) run.tap(words), run.pass(.1);
}

Exhibit tab(const char* name, const std::string& file, ShopTab index, Visit how = {}) {
  return {name, "plaza/shop/view/" + file + ".cpp",
          [=](Driver& run) { visit(run, how, [=](ClientScene& scene) { scene.onChangeView(SCENE_SHOP, {index}); }); }};
}

Exhibit popup(const char* name, Visit how = {}) {
  return {name, "plaza/shop/view/PopupShopLayer.cpp", [=](Driver& run) {
            visit(run, how, [](ClientScene& scene) {
              scene.onChangeView(SCENE_ROOMLIST);
              scene.showPopShop(true);
            });
          }};
}

Exhibit tabs[] = {
    tab("shop-diamonds", "ShopLayer", ShopTab::Diamonds),
    tab("shop-diamonds-empty", "RechargeLayer", ShopTab::Diamonds, {.empty = true}),
    tab("shop-apple", "RechargeLayer", ShopTab::Diamonds, {.platform = "ios", .taps = {"苹果支付"}}),
    tab("shop-market", "HuaWeiRechargeLayer", ShopTab::Diamonds, {.switches = Switches::Edition}),
    tab("shop-market-empty", "HuaWeiRechargeLayer", ShopTab::Diamonds, {.platform = "ios", .switches = Switches::Edition}),
    tab("shop-bank", "BankLayer", ShopTab::Bank),
    tab("shop-bank-debt", "BankLayer", ShopTab::Bank, {.inDebt = true}),
    tab("shop-coins-unanswered", "ExchangeLayer", ShopTab::Coins, {.unanswered = true, .inDebt = true}),
    tab("shop-coins", "ExchangeLayer", ShopTab::Coins),
    tab("shop-coins-question", "ExchangeLayer", ShopTab::Coins, {.taps = {"500"}}),
    tab("shop-coins-empty", "ExchangeLayer", ShopTab::Coins, {.empty = true}),
    tab("shop-room-cards", "RechargeCardLayer", ShopTab::RoomCards),
    tab("shop-room-cards-empty", "RechargeCardLayer", ShopTab::RoomCards, {.empty = true}),
    tab("shop-prizes", "ItemLayer", ShopTab::Prizes),
    tab("shop-prizes-empty", "ItemLayer", ShopTab::Prizes, {.empty = true}),
    tab("shop-delivery-blank", "ItemDetailLayer", ShopTab::Prizes, {.taps = {"150"}}),
    popup("shop-popup"),
    popup("shop-popup-coins", {.taps = {"金币兑换"}}),
    popup("shop-popup-empty", {.empty = true}),
};

void fillForm(Driver& run) {
  auto& scene = sampleLobby(run);
  GlobalUserItem.lUserMedal = 860;
  Delivery to{"欧阳青岚", "13800138000", "10000", "贵州省贵阳市南明区青岚街道棋舟路一百二十八号听雨小区十二栋三单元一二零八室"};
  scene.add<ItemDetailLayer>(Prize{"3", "青岚手绘青瓷茶杯与茶托六件套礼盒装", 150, 1200}, to, Reply<>());
}
Exhibit form{"shop-delivery", "plaza/shop/view/ItemDetailLayer.cpp", fillForm};
Exhibit sheet{"shop-delivery-sheet", "plaza/shop/view/ItemDetailLayer.cpp", [](Driver& run) {
                fillForm(run);
                run.tap(ItemDetailLayer::BT_CONFIRM);
              }};
}  // namespace
