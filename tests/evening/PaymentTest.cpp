// Every place that sells for money, on every phone, by every way to pay, however the payment ends.
#include <gtest/gtest.h>

#include <algorithm>

#include "client/Profile.h"
#include "plaza/shop/view/ShopLayer.h"
#include "plaza/shop/view/WareGrid.h"
#include "tests/support/ShopEvening.h"

namespace {
enum Where { DiamondTab, CardTab, Popup, Market };
enum Ending { Paid, Cancelled, Failed, NoBridge, NoOrder, NoAnswer, Credited };  // Credited: at the market, with a lost answer

struct Road {
  const char* name;
  Where where;
  const char *platform, *box, *call;  // box: the pay method to touch
  const char *paid, *noBridge;        // the player's words
};
constexpr char Alert[] = "支付成功。如因网络延时，支付未及时到账。请重登进行刷新。", NoWeChat[] = "调用微信支付接口失败！",
               HasPaid[] = "您已付款，钻石稍后到账，请勿重复购买！";
constexpr Road Roads[] = {
    {"DiamondsAndroidAlipay", DiamondTab, "android", "支付宝", "onAliPayPay", Alert, "调用支付接口失败！"},
    {"DiamondsAndroidWeChat", DiamondTab, "android", "微信支付", "onWeChatPay", Alert, NoWeChat},
    {"DiamondsIosWeChat", DiamondTab, "ios", "", "onWeChatPay", Alert, NoWeChat},
    {"CardsAndroidAlipay", CardTab, "android", "支付宝", "onAliPayPay", Alert, "调用支付接口失败！"},
    {"CardsAndroidWeChat", CardTab, "android", "", "onWeChatPay", Alert, NoWeChat},
    {"CardsIosAlipay", CardTab, "ios", "支付宝", "onAlipayPay", Alert, "调用支付宝接口失败！"},
    {"CardsIosWeChat", CardTab, "ios", "", "onWeChatPay", Alert, NoWeChat},
    {"PopupAndroidAlipay", Popup, "android", "支付宝", "onAliPayPay", "支付成功", "调用支付接口失败！"},
    {"PopupAndroidWeChat", Popup, "android", "", "onWeChatPay", "支付成功", NoWeChat},
    {"PopupIosWeChat", Popup, "ios", "", "onWeChatPay", "支付成功", NoWeChat},
    {"PopupIosApple", Popup, "ios", "苹果支付", "IAPurchase", "交易成功", "调用苹果内购支付接口失败！"},
    {"MarketAndroid", Market, "android", "", "onHuaWeiPayDeposit", "", "支付失败!"},
};
void PrintTo(const Road& road, std::ostream* out) { *out << road.name; }

struct Payment : testing::TestWithParam<Road>, ShopEvening {
  const Road& road = GetParam();
  const std::string call = road.call;
  const Wealth bought = road.where == CardTab ? Wealth::RoomCards : Wealth::Diamonds;
  const int64_t gain = road.where == CardTab ? 3 : 60;

  Payment() : ShopEvening(GetParam().platform) {
    df::HuaWeiRechargeSupport = road.where == Market;
    if (call == "onAlipayPay") appdf.STATION_ID = RoomCardStation, appdf.AliPayVersionNew = "1.00";
    road.where == Popup ? evening.lobby()->showPopShop(true)
                        : open({road.where == CardTab ? ShopTab::RoomCards : ShopTab::Diamonds});
    run.pass(1);
    EXPECT_TRUE(!*road.box || run.tap(road.box));
  }
  int64_t atServer() const { return bought == Wealth::RoomCards ? account.lUserRoomCard : account.lUserIngot; }
  auto calls() const { return callsOf(call); }

  void phoneSays(const char* android, const Value& ios) {
    (road.where == Market ? device().events : device().outcomes)[call] =
        appdf.platform == Platform::Android ? Value(android) : ios;
  }
  std::string arrange(Ending ending) {  // what the player will read
    bool market = road.where == Market, apple = call == "IAPurchase";
    switch (ending) {
      case Paid:
        return road.paid;
      case Cancelled:
        phoneSays(R"({"methon":"hw_pay_result","code":60000,"result":-2,"msg":"已取消"})",
                  Value::Map{{"result", -2}, {"describe", "已取消"}});
        return "已取消";
      case Failed:
        phoneSays(market ? R"({"methon":"hw_pay_result","code":-1,"bLastOrder":true})" : "fail",
                  Value::Map{{"describe", "出错了"}});
        return market ? "上次订单信息获取失败" : appdf.platform == Platform::iOS ? "出错了" : "未知原因，调用支付失败！";
      case NoBridge:
        device().missing.insert(call);
        return road.noBridge;
      case Credited:
        evening.servers.luck.add("web:notify_url.aspx:unanswered");
        return HasPaid;
      case NoOrder:
      case NoAnswer:
        evening.servers.luck.add(ending == NoOrder ? "web:refuse" : "web:drop");
        if (market) return ending == NoOrder ? "支付失败!" : HasPaid;
        return apple ? "订单验证失败" : ending == NoOrder ? Maintenance : "获取订单失败!";
    }
    return {};
  }
};
}  // namespace

TEST_P(Payment, EndsInTheRightWordsAndPurse) {
  const auto outcomes = device().outcomes, events = device().events;
  for (auto ending : {Cancelled, Failed, NoBridge, NoOrder, NoAnswer, Credited, Paid}) {
    if (ending == Credited && road.where != Market) continue;
    SCOPED_TRACE(ending);
    auto before = atServer(), callsBefore = calls();
    auto words = arrange(ending);
    ASSERT_TRUE(run.doubleTap("6"));
    EXPECT_TRUE(words.empty() || reads(words)) << words;
    EXPECT_TRUE(ending == Paid || !run.sees("成功"));
    run.pass(4);
    bool ordered = road.where == Market || call == "IAPurchase" || (ending != NoOrder && ending != NoAnswer);
    EXPECT_EQ(calls() - callsBefore, ordered);
    EXPECT_EQ(atServer() - before, ending == Paid || ending == Credited ? gain : 0);
    EXPECT_EQ(GlobalUserItem.wealth(bought), atServer());
    EXPECT_FALSE(evening.lobby()->isWaiting());
    EXPECT_EQ(device().last("consumeOwnedPurchase") != nullptr, road.where == Market && ending == Paid);
    device().outcomes = outcomes, device().events = events, device().missing = {};
    evening.servers.luck.lift();
  }
}

TEST_P(Payment, ThatEndsAfterTheShopWasLeftStillReachesThePurse) {
  auto before = atServer();
  evening.servers.luck.slowness = 8;
  for (auto* notice : {"web:notify_url.aspx:slow", "web:CheckReceipt.aspx:slow"}) ASSERT_TRUE(evening.servers.luck.add(notice));
  ASSERT_TRUE(run.tap("6"));
  run.pass(6);
  run.tap(PopWaitEx::BT_CLOSE);
  road.where == Popup ? evening.lobby()->showPopShop(false) : run.stage.keyBack();
  EXPECT_TRUE(evening.lobby()->shows(df::SCENE_GAMELIST));
  EXPECT_EQ(GlobalUserItem.wealth(bought), road.where == Market ? atServer() : before);  // his closed wait has asked for it
  EXPECT_TRUE(road.where != Popup || reads(road.paid));
  run.pass(5);
  EXPECT_EQ(GlobalUserItem.wealth(bought), before + gain);
  EXPECT_TRUE(evening.shows(df::SCENE_GAMELIST));
}

INSTANTIATE_TEST_SUITE_P(Shop, Payment, testing::ValuesIn(Roads), [](auto& it) { return it.param.name; });
