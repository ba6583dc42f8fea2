// WeChat and Huawei by touch: nobody ever enters another player's account, and every failure ends in words.

#include "client/Profile.h"
#include "floor/draw/Image.h"
#include "floor/store/Settings.h"
#include "plaza/logon/view/LogonLayer.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/user/WeChatHelp.h"
#include "tests/support/WaysInEvening.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/ShopSteps.h"

namespace {

struct ByWeChat : WaysInEvening {
  ByWeChat() : WaysInEvening("ios") {}
  void authorizes(const Value& code) { device().outcomes["weChatLogon"] = Value::Map{{"code", code}}; }
  void tapWeChat() {
    run.pass(2);
    chooseWayIn(evening, LogonModeView::BT_BY_WECHAT);
  }
};

struct ByMarket : WaysInEvening {
  ByMarket() : WaysInEvening("android") {}
  void tapMarket() { chooseWayIn(evening, LogonModeView::BT_BY_HUAWEI); }
  void comesBack() {
    restart();
    ASSERT_TRUE(comesHome());
  }
};

}  // namespace

TEST_F(ByWeChat, HeGetsHisPictureAndComesBackByHimselfWithoutLeavingSecretsAround) {
  ASSERT_TRUE(logOnByWeChat(evening)) << evening.trouble();
  auto& account = *evening.servers.accounts.byUin("union-practice-code");
  EXPECT_TRUE(run.sees("湖上微友"));
  EXPECT_EQ(account.cbGender, df::GENDER_MANKIND);
  EXPECT_EQ(GlobalUserItem.dwCustomID, 1U);
  restart();
  ASSERT_TRUE(comesHome());
  EXPECT_EQ(GlobalUserItem.dwUserID, account.dwUserID);
  EXPECT_EQ(callsOf("weChatLogon"), 0);
  EXPECT_EQ(asked("UploadWxFace"), 1);
  expectNowhere({"practice-code", df::WECHAT_SECRET, account.szLogonPass});
  EXPECT_TRUE(openProfile(evening) && !run.sees("union-"));
}

TEST_F(ByWeChat, HisPictureIsFetchedAsAFileOfFaceSize) {
  auto fetch = [&](const std::string& path) {
    WeChatHelp.szHeadImage = "http://" + evening.servers.host() + path;
    std::optional<std::string> told;
    WeChatHelp.getUserHead(evening.lobby()->bind([&](bool, const std::string& text) { told = text; }));
    run.until([&] { return told.has_value(); });
    return told.value_or("");
  };
  EXPECT_EQ(loadImage(fetch("/heads/2.png?size=0")).w, df::FACE_X);
  EXPECT_TRUE(fetch("/nobody/0").starts_with("下载头像失败！404#"));
}

TEST_F(ByWeChat, TokensAreRenewedInTheirLastFiveMinutesAndARefusedRenewalAsksTheApp) {
  ASSERT_TRUE(logOnByWeChat(evening)) << evening.trouble();
  struct Case {
    int64_t age;  // 0: the store does not say
    const char* misfortune;
    int renewals, authorizations;
  };
  for (auto c : {Case{6900, "", 0, 0}, {6901, "", 1, 0}, {0, "", 1, 0}, {7300, "web:refresh_token:refuse", 1, 1}}) {
    SCOPED_TRACE(c.age);
    evening.log.clear(), device().calls.clear();
    evening.servers.luck.add(c.misfortune);
    keepSetting("gettime", c.age ? int64_t(run.stage.wall()) - c.age : 0);
    WeChatHelp.onInitWeChat();
    bool ok = false;
    WeChatHelp.getWeChatInfo(evening.lobby()->bind([&](const WeChatResult& result) { ok = result.ok; }));
    EXPECT_TRUE(run.until([&] { return ok; }));
    EXPECT_EQ(asked("refresh_token"), c.renewals);
    EXPECT_EQ(callsOf("weChatLogon"), c.authorizations);
  }
}

TEST_F(ByWeChat, TheLastUserStandsInOnlyForHimself) {
  ASSERT_TRUE(logOnByWeChat(evening) && switchAccount(evening)) << evening.trouble();
  auto first = GlobalUserItem.dwUserID;
  authorizes({});
  tapWeChat();
  EXPECT_TRUE(run.awaits("微信获取信息失败") && evening.shows(df::SCENE_LOGON));
  authorizes(-1);
  tapWeChat();
  EXPECT_TRUE(run.awaits("微信调用失败") && evening.shows(df::SCENE_LOGON));
  authorizes("a-stranger");
  meet({"web"}, {"access_token:drop", "微信获取信息失败", df::SCENE_LOGON}, [&] { tapWeChat(); });
  meet({"web"}, {"userinfo:drop", "获取用户信息失败！", df::SCENE_LOGON}, [&] { tapWeChat(); });

  restart();  // he refuses when the phone asks by itself
  authorizes({});
  EXPECT_TRUE(run.awaits("微信获取信息失败") && evening.reachLogon());
  authorizes("practice-code");
  meet({"web"}, {"userinfo:silent", "微信获取信息失败,使用旧有信息登录!", df::SCENE_GAMELIST}, [&] { tapWeChat(); });
  EXPECT_EQ(GlobalUserItem.dwUserID, first);

  authorizes("a-stranger");
  ASSERT_TRUE(switchAccount(evening) && logOnByWeChat(evening)) << evening.trouble();
  EXPECT_NE(GlobalUserItem.dwUserID, first);
}

TEST_F(ByWeChat, AnAnswerAfterTheCancelLeavesTheNextLogOnAlone) {
  device().outcomes.erase("weChatLogon");
  tapWeChat();
  ASSERT_NO_FATAL_FAILURE(cancelWait());
  device().tell("weChatLogon", Value::Map{{"code", "late"}});
  run.pass(3);
  EXPECT_EQ(asked("access_token"), 0);
  ASSERT_TRUE(evening.logOn("qinglan", "qinglan123")) << evening.trouble();
  EXPECT_EQ(GlobalUserItem.nPlatform, df::ACCOUNT_TYPE_SELF);
}

TEST_F(ByWeChat, TwoStartsWithinTwoSecondsAskOnce) {
  authorizes({});
  tapWeChat();
  chooseWayIn(evening, LogonModeView::BT_BY_WECHAT);
  run.pass(.5);
  EXPECT_EQ(callsOf("weChatLogon"), 1);
}

TEST_F(ByWeChat, BadLuckEndsInWordsAndAPictureThatFailedIsSentAgain) {
  device().missing = {"weChatLogon"};
  tapWeChat();
  EXPECT_TRUE(run.awaits("微信调用失败失败") && evening.shows(df::SCENE_LOGON));
  device().missing = {};
  for (auto* luck : {"access_token:silent", "access_token:refuse", "access_token:garbage", "access_token:cut"})
    meet({"web"}, {luck, "微信获取信息失败", df::SCENE_LOGON}, [&] { tapWeChat(); });
  meet({"web"}, {"userinfo:garbage", "获取用户信息失败！", df::SCENE_LOGON}, [&] { tapWeChat(); });
  meet({"logon"}, {"platform:refuse", Maintenance, df::SCENE_LOGON}, [&] { tapWeChat(); });
  meet({"web"}, {"UploadWxFace:silent", "", df::SCENE_GAMELIST}, [&] { tapWeChat(); });
  EXPECT_EQ(GlobalUserItem.dwCustomID, 0U);
  expectNowhere({"practice-code", df::WECHAT_SECRET});  // failed requests are logged, but not their queries
  restart();
  ASSERT_TRUE(comesHome());
  EXPECT_EQ(GlobalUserItem.dwCustomID, 1U);
}

TEST_F(ByMarket, WeChatWorksThroughTheAndroidBridgeAndOnTheDesktopToo) {
  appdf.HUAWEI_SDK.reset();
  device().outcomes["onWeChatLogon"] = R"({"result":false,"msg":"用户取消"})";
  run.tap("同意");
  auto& page = static_cast<LogonLayer&>(*evening.lobby()->getCurScene());
  page.onChangeView(df::MODE_WECHAT);
  EXPECT_TRUE(run.awaits("用户取消"));
  run.pass(2);
  device().outcomes["onWeChatLogon"] = R"({"result":true,"code":"on-android"})";
  page.onChangeView(df::MODE_WECHAT);
  ASSERT_TRUE(comesHome() && switchAccount(evening));
  EXPECT_EQ(GlobalUserItem.szUserUin, "union-on-android");
  expectNowhere({"on-android", df::WECHAT_SECRET});

  loadProfile({.platform = "windows", .server = evening.servers.host()});
  usePhone(std::make_unique<SimPhone>(Platform::Windows));
  static_cast<LogonLayer&>(*evening.lobby()->getCurScene()).onChangeView(df::MODE_WECHAT);
  ASSERT_TRUE(comesHome());
  EXPECT_EQ(GlobalUserItem.szUserUin, appdf.TestWeChatUin);
}

TEST_F(ByMarket, HeSignsInComesBackByHimselfAndAfterASwitchIsAskedAgain) {
  ASSERT_TRUE(logOnByMarket(evening)) << evening.trouble();
  EXPECT_TRUE(run.sees("青岚棋友"));
  auto first = GlobalUserItem.dwUserID;
  ASSERT_NO_FATAL_FAILURE(comesBack());
  EXPECT_EQ(GlobalUserItem.dwUserID, first);
  EXPECT_EQ(asked("UploadWxFace"), 1);
  ASSERT_TRUE(switchAccount(evening)) << evening.trouble();
  run.pass(5);
  EXPECT_EQ(callsOf("signIn"), 1);
  device().marketSays("Player", "PlayerId", "another-player");
  ASSERT_TRUE(logOnByMarket(evening)) << evening.trouble();
  EXPECT_NE(GlobalUserItem.dwUserID, first);
  EXPECT_EQ(callsOf("queryPurchases"), 1);
  expectNowhere({"another-player", "c2ln"});
}

TEST_F(ByMarket, NobodyPassesUncheckedUnderAgeOrWithoutACertifiedName) {
  for (auto row : {Row{"CheckLogon:refuse", Maintenance, df::SCENE_LOGON},
                   {"CheckLogon:silent", "网络连接失败，请重试！", df::SCENE_LOGON},
                   {"CheckLogon:garbage", "网络连接失败，请重试！", df::SCENE_LOGON}})
    meet({"web"}, row, [&] { tapMarket(); });
  evening.log.clear();
  device().marketSays("ExtraInfo", "IsAdult", false);
  tapMarket();
  EXPECT_TRUE(run.awaits("当前帐号的实名认证未满18岁，暂无法登录游戏。"));
  device().marketSays("ExtraInfo", "IsRealName", false);
  tapMarket();
  ASSERT_NO_FATAL_FAILURE(cancelWait());
  EXPECT_EQ(callsOf("getCertificateIntent"), 1);
  device().events["signIn"] = R"({"methon":"signin","code":2012,"message":"已取消登录"})";
  tapMarket();
  EXPECT_TRUE(run.awaits("已取消登录"));
  EXPECT_EQ(asked("CheckLogon"), 0);
  EXPECT_FALSE(GlobalUserItem.bHasLogon);
}

TEST_F(ByMarket, ACheckThatAnswersAfterTheCancelOpensNoDoorForTheNextSignIn) {
  evening.servers.luck.slowness = 8;
  evening.servers.luck.add("web:CheckLogon:slow");
  tapMarket();
  ASSERT_NO_FATAL_FAILURE(cancelWait());
  device().tell("setCallBack", device().events["signIn"]);
  device().events.erase("signIn");
  tapMarket();
  run.pass(20);
  EXPECT_EQ(asked("CheckLogon"), 1);
  EXPECT_FALSE(GlobalUserItem.bHasLogon);
}

TEST_F(ByMarket, AMinorsHourEndsAtTheTable) {
  ASSERT_TRUE(logOnByMarket(evening) && openShop(evening, ShopTab::Bank) && leaveShop(evening)) << evening.trouble();
  ASSERT_EQ(callsOf("gameBegin"), 2);
  auto nextReport = [&](bool adult, int minutes) {
    device().marketSays("ExtraInfo", "IsAdult", adult);
    device().marketSays("ExtraInfo", "PlayerDuration", minutes);
  };
  nextReport(true, 300);
  run.pass(900);
  nextReport(false, 59);
  run.pass(1790);
  EXPECT_EQ(callsOf("getPlayersClient"), 2);
  ASSERT_FALSE(run.sees("今日游戏时长已用完！"));

  nextReport(false, 60);
  ASSERT_TRUE(evening.openRooms() && evening.sitDown()) << evening.trouble();
  ASSERT_TRUE(run.awaits("今日游戏时长已用完！") && evening.table());
  run.pass(.5);
  ASSERT_TRUE(run.tap("确定"));
  run.pass(2000);
  EXPECT_TRUE(evening.shows(df::SCENE_LOGON));
  EXPECT_FALSE(evening.seat() || evening.lobby()->gameFrame().isSocketServer());
  EXPECT_EQ(callsOf("getPlayersClient"), 3);
}

TEST_F(ByMarket, APaidPurchaseThatNeverArrivedIsDeliveredOnceAtALaterStart) {
  ASSERT_TRUE(logOnByMarket(evening) && openShop(evening, ShopTab::Diamonds)) << evening.trouble();
  auto before = GlobalUserItem.lUserIngot;
  evening.servers.luck.add("web:notify_url.aspx:silent");
  ASSERT_TRUE(run.awaits("6") && run.tap("6") && run.awaits("您已付款，钻石稍后到账，请勿重复购买！"));
  restart();
  ASSERT_TRUE(run.awaits("补单查询中，请稍候!"));
  ASSERT_NO_FATAL_FAILURE(cancelWait());
  run.pass(30);
  EXPECT_EQ(GlobalUserItem.lUserIngot, before);
  evening.servers.luck.lift();
  for (int start = 0; start < 2; ++start) {
    evening.log.clear();
    ASSERT_NO_FATAL_FAILURE(comesBack());
    EXPECT_EQ(GlobalUserItem.lUserIngot, before + 60);
    EXPECT_EQ(asked("notify_url"), 1 - start);
  }
}
