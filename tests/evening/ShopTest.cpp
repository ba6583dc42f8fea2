// The shop by touch, against the practice servers.
#include <gtest/gtest.h>

#include "client/HuaWei.h"
#include "client/Profile.h"
#include "floor/store/Files.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/shop/view/BankLayer.h"
#include "plaza/shop/view/ItemDetailLayer.h"
#include "plaza/shop/view/PopupShopLayer.h"
#include "plaza/shop/view/RechargeLayer.h"
#include "plaza/shop/view/ShopLayer.h"
#include "tests/support/BadLuckEvening.h"
#include "tests/support/ShopEvening.h"
#include "tools/evening/Touches.h"
#include "tools/evening/WaysInSteps.h"

namespace {
struct Shop : testing::Test, ShopEvening {
  Shop() : ShopEvening("android") {}
  void write(int field, const std::string& text) { ASSERT_TRUE(fillField(run, field, text)); }
  double heightOf(const char* tab) { return run.find(tab) ? run.find(tab)->pos.y : 1; }
};
}  // namespace

TEST_F(Shop, CardsCoinsAndTheBankAgreeWithTheServer) {
  auto before = account;
  ASSERT_TRUE(buyRoomCards(evening) && exchangeDiamonds(evening) && bankCoins(evening, 5000) && bankCoins(evening, -1200) &&
              leaveShop(evening))
      << evening.trouble();
  EXPECT_EQ(account.lUserRoomCard, before.lUserRoomCard + 10);
  EXPECT_EQ(account.lUserIngot, before.lUserIngot - 10);
  EXPECT_EQ(account.lUserInsure, before.lUserInsure + 3800);
  EXPECT_EQ(account.lUserScore + account.lUserInsure, before.lUserScore + before.lUserInsure + 1000);
  for (auto* words : {"您拥有 20 张房卡", "90", "197/200"}) EXPECT_TRUE(run.sees(words)) << words;
  EXPECT_TRUE(orders.settle(orders.all.begin()->first, 18)) << "a provider may repeat its notice";
  EXPECT_EQ(account.lUserRoomCard, before.lUserRoomCard + 10);
}

TEST_F(Shop, OpensAtTheRightTab) {
  struct Case {
    ShopArgs args;
    bool cards;
    const char* tip;
  };
  for (auto [args, cards, tip] : {Case{{}, true, "存款会预留"},
                                  {{ShopTab::Prizes}, true, "存款会预留"},
                                  {{ShopTab::Coins, ShopTab::RoomCards}, true, "房卡用于"},
                                  {{ShopTab::Coins, ShopTab::RoomCards}, false, "金币用于"}}) {
    df::RoomCardSupport = cards;
    open(args);
    EXPECT_TRUE(run.sees(tip)) << tip;
    EXPECT_EQ(run.sees("购买房卡"), cards);
    EXPECT_LT(cards ? heightOf("购买房卡") : -999, heightOf("银行"));
    run.stage.keyBack();
  }
  df::RoomCardSupport = true;
  appdf.STATION_ID = RoomCardStation;
  run.pass(.1);
  ASSERT_TRUE(run.tap("商城") && reads("房卡用于"));
  EXPECT_GT(heightOf("购买房卡"), heightOf("购买钻石"));
}

TEST_F(Shop, RefreshesByHandOnceAVisit) {
  open({ShopTab::Coins});
  account.lUserIngot = 4321;
  evening.servers.luck.add("logon:wealth:refuse*1");
  for (auto* words : {Maintenance, "已成功手动刷新金币、钻石和奖牌信息！", "请不要频繁操作哦"}) {
    run.tap(ShopLayer::BT_RELOAD);
    EXPECT_TRUE(reads(words)) << words;
  }
  EXPECT_TRUE(run.sees("4/321"));
}

TEST_F(Shop, TheBankSaysWhatIsWrongWithAnAmount) {
  open({});
  struct Case {
    const char* typed;
    int button;
    const char* words;
  };
  for (auto [typed, button, words] : {Case{"", BankLayer::BT_TAKE, "请输入操作金额！"},
                                      {"0.5", BankLayer::BT_SAVE, "请输入正确金额！"},
                                      {"200001", BankLayer::BT_SAVE, "超过携带数额！"},
                                      {"50001", BankLayer::BT_TAKE, "超过存款数额！"},
                                      {"12.9", BankLayer::BT_SAVE, "50/012"}}) {
    write(BankLayer::EDIT_SCORE, typed);
    run.doubleTap(button);
    EXPECT_TRUE(reads(words)) << words;
  }
  run.pass(1);
  EXPECT_EQ(account.lUserInsure, 50012) << "the second tap of a double tap moves nothing";
  evening.servers.luck.add("logon:deposit:silent");
  run.tap(BankLayer::BT_SAVE);
  run.pass(3.1);
  ASSERT_TRUE(run.tap(PopWaitEx::BT_CLOSE));
  EXPECT_FALSE(reads("网络")) << "an abandoned request has no outcome";
}

TEST_F(Shop, AnExchangeTakesBothBalancesOrAppliesTheOffer) {
  struct Case {
    const char* data;
    int64_t coins, diamonds;
  };
  for (auto& one : {Case{R"({"Score":5})", 201000, 90},
                    {R"({"Score":9223372036854775807,"Ingot":1})", 202000, 80},
                    {R"({"Score":-500,"Ingot":"7"})", -500, 7}}) {
    evening.servers.web.on("ConvertScore", [&](auto&) { return Web::yes(Value::fromJson(one.data), "兑换成功！"); });
    ASSERT_TRUE(exchangeDiamonds(evening)) << evening.trouble();
    EXPECT_EQ(GlobalUserItem.lUserScore, one.coins);
    EXPECT_EQ(GlobalUserItem.lUserIngot, one.diamonds);
  }
}

TEST_F(Shop, RemembersThePayMethodOfDiamondsAndSurvivesADamagedChoice) {
  df::HuaWeiRechargeSupport = false;
  auto paysBy = [&](const char* box) {
    open({ShopTab::Diamonds});
    EXPECT_TRUE(run.tap("30") && reads("支付成功") && run.tap("确定"));
    auto method = device().calls.back().method;
    run.pass(1);
    run.tap(box);
    run.stage.keyBack();
    return method;
  };
  Value(Value::Map{{"payselect", 99}}).save(writable("shop_payselect.plist"));
  EXPECT_EQ(paysBy("微信支付"), "onAliPayPay");
  EXPECT_EQ(paysBy(""), "onWeChatPay");
}

TEST_F(Shop, APrizeIsSentToTheAddressAsItWasTyped) {
  const std::string address = "棋舟路1号 A&B座 1+1 100%";
  df::ItemSupport = true;
  GlobalUserItem.lUserMedal = account.lUserMedal = 449;
  open({ShopTab::Prizes});
  ASSERT_TRUE(run.tap("150"));
  for (int i = 0; i < 2; ++i) run.tap(ItemDetailLayer::BT_PLUS);
  for (auto [medals, words] : {std::pair{449, "剩余奖牌数目不足！"}, {450, "姓名必须"}}) {
    GlobalUserItem.lUserMedal = medals;
    run.tap("确认兑换");
    EXPECT_TRUE(reads(words)) << medals;
  }
  run.tap(ItemDetailLayer::BT_MIN);
  write(ItemDetailLayer::EDIT_NAME, "青岚");
  write(ItemDetailLayer::EDIT_MOBILE, "13800138000");
  write(ItemDetailLayer::EDIT_ADDRESS, address);
  run.tap("确认兑换");
  evening.servers.luck.add("web:ConvertAward:drop*1");
  account.lUserMedal = 448;
  ASSERT_TRUE(run.doubleTap("确定") && reads(OutcomeUnknown));
  run.pass(1);
  EXPECT_TRUE(run.sees("2件 青岚茶杯")) << "without an answer the sheet stays, and a double tap does not send again";
  EXPECT_TRUE(run.sees("448") && !run.sees("449")) << "by his medals he sees whether it was ordered";
  ASSERT_TRUE(run.tap("确定") && reads("兑换成功，") && run.tap("确定"));
  ASSERT_EQ(orders.parcels.size(), 1U);
  EXPECT_EQ(orders.parcels[0].address, address);
  run.pass(1);
  EXPECT_TRUE(run.sees("148"));
  ASSERT_TRUE(run.tap("150"));
  EXPECT_TRUE(run.sees("库存：28") && run.sees(address));
  run.stage.keyBack();
  EXPECT_TRUE(evening.shows(df::SCENE_GAMELIST));
}

TEST_F(Shop, ThePopupOpensOverATableAndKeepsItsTab) {
  ASSERT_TRUE(evening.openRooms() && evening.sitDown()) << evening.trouble();
  evening.table()->onShowPopShop(true);
  ASSERT_TRUE(reads("6/180"));
  ASSERT_TRUE(run.tap("金币兑换") && reads("500/000"));
  ASSERT_TRUE(run.tap(PopupShopLayer::BT_BACK));
  run.stage.keyBack();
  ASSERT_TRUE(reads("是否确定退出游戏？"));
  run.pass(.5);
  ASSERT_TRUE(run.tap("取消"));
  evening.servers.luck.add("web:silent");
  evening.table()->onShowPopShop(true);
  EXPECT_TRUE(run.sees("500/000"));
  EXPECT_FALSE(evening.lobby()->isWaiting());
}

TEST(ShopElsewhere, DiamondsPaidForAtTheMarketComeToTheirBuyerOnceTheHostAnswers) {
  ShopEvening shop("android");
  df::HuaWeiRechargeSupport = true, appdf.HUAWEI_SDK = "1.00";
  auto& evening = shop.evening;
  auto& run = shop.run;
  auto& player = shop.account;
  auto& other = *evening.servers.accounts.byName("qizhou");
  auto before = player.lUserIngot, othersBefore = other.lUserIngot;
  auto comeHome = [&] {
    run.stage.keyBack();
    run.pass(5);
  };
  auto pay = [&] {
    shop.open({ShopTab::Diamonds});
    bool told = run.tap("6") && run.until([&] { return run.sees("您已付款") || run.sees("上次订单信息获取失败"); }, 40);
    bool paid = told && run.sees("您已付款");
    comeHome();
    return paid;
  };
  auto hostIsBack = [&] {
    evening.servers.luck.lift();
    shop.open({});
    comeHome();
    run.pass(20);  // what the silent host was asked before has failed by then
    EXPECT_FALSE(HuaWei.awaitsDelivery(GlobalUserItem.dwUserID)) << "it has answered";
  };
  evening.servers.luck.add("web:notify_url.aspx:silent");
  ASSERT_TRUE(pay() && pay()) << "the second while the home page still asks for the first";
  EXPECT_FALSE(evening.lobby()->isWaiting());
  hostIsBack();
  EXPECT_EQ(GlobalUserItem.lUserIngot, before + 120);

  evening.servers.luck.add("web:notify_url.aspx:silent");
  ASSERT_TRUE(pay() && switchAccount(evening) && evening.logOn("qizhou", "qizhou123") && pay()) << evening.trouble();
  hostIsBack();
  EXPECT_EQ(GlobalUserItem.lUserIngot, othersBefore + 60);
  EXPECT_EQ(player.lUserIngot, before + 180);
}

TEST(ShopElsewhere, ADeskComputerCannotPay) {
  ShopEvening shop("windows");
  shop.open({ShopTab::RoomCards});
  EXPECT_TRUE(shop.run.tap("18") && shop.reads("当前平台暂不支持支付！"));
}

TEST(ShopElsewhere, WithoutWeChatPayIosOffersTheServiceAndNoRoomCards) {
  ShopEvening shop("ios");
  df::HuaWeiRechargeSupport = false;
  shop.evening.servers.web.on("PayWxConfig",
                              [](auto&) { return Web::yes(Value::Map{{"AllowWxPay", 1}, {"AllowWxUserPay", 0}}); });
  shop.open({ShopTab::Diamonds, ShopTab::RoomCards});
  EXPECT_FALSE(shop.run.sees("购买房卡") || shop.run.sees("微信支付"));
  EXPECT_TRUE(shop.run.tap("30") && shop.reads("未获取到请求的道具信息，请联系客服咨询！"));
  EXPECT_TRUE(shop.orders.all.empty());
  EXPECT_TRUE(shop.run.tap(RechargeLayer::BT_CALL) && device().last("startPhone"));
}

TEST(ShopElsewhere, StationsAndBuildsHaveTheirOwnPayMethods) {
  struct Case {
    const char* platform;
    int station;
    bool enterprise;
    std::optional<ShopTab> tab;  // none: the pop-up
    const char *shown, *missing, *call;
  };
  for (auto& one : {Case{"ios", 2000, true, ShopTab::Diamonds, "微信支付", "苹果支付", "onWeChatPay"},
                    {"ios", 1008, false, ShopTab::RoomCards, "小额充值请前往公众号支付", "支付宝", "onWeChatPay"},
                    {"android", 2004, false, ShopTab::RoomCards, "更多折扣咨询微信:qinglan", "房卡用于", "onWeChatPay"},
                    {"android", 2009, false, {}, "支付宝", "微信支付", "onAliPayPay"}}) {
    SCOPED_TRACE(one.station);
    ShopEvening shop(one.platform);
    df::HuaWeiRechargeSupport = false;
    appdf.STATION_ID = one.station;
    if (one.enterprise) appdf.ENTERPRISE_LEVEL = "1";
    one.tab ? shop.open({*one.tab}) : shop.evening.lobby()->showPopShop(true);
    EXPECT_TRUE(shop.reads(one.shown) && !shop.run.sees(one.missing));
    shop.run.pass(1);
    EXPECT_TRUE(shop.run.tap("6") && shop.reads("支付成功") && device().last(one.call));
  }
}

using ShopBadLuck = BadLuckEvening;
TEST_F(ShopBadLuck, EveryStepEndsAndLeavesThePlayerFree) {
  ASSERT_TRUE(evening.arriveAs("qinglan")) << evening.trouble();
  df::ItemSupport = true;
  df::HuaWeiRechargeSupport = false;
  struct Step {
    const char* door;
    ShopTab tab;
    std::vector<const char*> taps;
    const char* withoutAnswer;
  };
  const Step steps[] = {
      {"web:PayWxConfig", ShopTab::Coins, {}, "500/000"},
      {"web:GetLuaAppList", ShopTab::Diamonds, {}, "网络连接失败"},
      {"web:getroomcardlist", ShopTab::RoomCards, {}, "网络连接失败"},
      {"web:GetIngotList", ShopTab::Coins, {}, "网络连接失败"},
      {"web:GetAwardList", ShopTab::Prizes, {}, "暂无道具"},
      {"web:RequestLuaWXOrder", ShopTab::RoomCards, {"18"}, "获取订单失败!"},
      {"web:ConvertScore", ShopTab::Coins, {"10", "确定"}, OutcomeUnknown},
      {"logon:wealth", ShopTab::RoomCards, {"18", "确定"}, "刷新积分失败，请稍候再试！"},
  };
  for (auto& step : steps)
    for (std::string luck : {"refuse", "silent", "drop", "cut", "noise"}) {
      SCOPED_TRACE(step.door);
      bool refusedOnTheWeb = luck == "refuse" && step.door[0] == 'w';
      meet({step.door, "logonagent:wealth"}, {luck.c_str(), refusedOnTheWeb ? Maintenance : step.withoutAnswer, df::SCENE_SHOP},
           [&] {
             evening.lobby()->onChangeView(SCENE_SHOP, {step.tab});
             for (auto* words : step.taps) {
               run.pass(.2);
               EXPECT_TRUE(run.tap(words));
             }
           });
      run.stage.keyBack();
      ASSERT_TRUE(evening.shows(df::SCENE_GAMELIST));
    }
}
