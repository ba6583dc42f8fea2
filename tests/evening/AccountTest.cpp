// The profile, the benefits and the leaderboards against the practice servers: their roads, refusals and bad luck.
#include "client/Profile.h"
#include "client/Text.h"
#include "plaza/benefit/view/BenefitLayer.h"
#include "plaza/benefit/view/CheckInPanel.h"
#include "plaza/benefit/view/PrizeWheel.h"
#include "plaza/benefit/view/RedeemCodeLayer.h"
#include "plaza/benefit/view/RewardDialog.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/profile/view/BindPhoneLayer.h"
#include "plaza/profile/view/ModifyLayers.h"
#include "plaza/user/ServerManage.h"
#include "practice/world/Benefits.h"
#include "practice/world/PhoneCodes.h"
#include "tests/support/BadLuckEvening.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/TouchPlayer.h"

namespace {

constexpr char Phone[] = "13800138000", NoInfo[] = "信息获取失败！请重试！";
constexpr int Home = df::SCENE_GAMELIST, Profile = df::SCENE_USERINFO, Hub = df::SCENE_BENEFIT, Wheel = df::SCENE_LUCKY_ROLL;

struct AccountPages : BadLuckEvening {
  Account& me = *evening.servers.accounts.byName("qinglan");
  Benefits& benefits = evening.servers.world.get<Benefits>();

  void SetUp() override {
    ASSERT_TRUE(evening.arriveAs("qinglan")) << evening.trouble();
    switchOnAllBenefits(evening);
  }
  void tap(auto what) {
    EXPECT_TRUE(run.tap(what)) << what;
    run.pass(.7);
  }
  void answer(const char* action, const char* list) {
    evening.servers.web.on(action, [=](auto&) { return Web::yes(Value::Map{{"list", Value::fromJson(list)}}); });
  }
  void expectTheServersWealthAtHome() {
    evening.lobby()->onChangeToDstView(SCENE_GAMELIST);
    for (auto amount : {me.lUserScore, me.lUserIngot})
      EXPECT_TRUE(run.awaits(funex::formatNumberThousands(amount, "/"))) << amount;
    EXPECT_EQ(GlobalUserItem.lUserRoomCard, me.lUserRoomCard);
    EXPECT_EQ(GlobalUserItem.lUserMedal, me.lUserMedal);
    EXPECT_EQ(GlobalUserItem.cbMemberOrder, me.memberOrder());
  }
  std::string underThePointer() {  // the amount that stands highest on the wheel
    Label* top = nullptr;
    auto height = [](Label* label) { return label->toStage(label->middle()).y; };
    for (auto* label : seenNodes<Label>(*evening.lobby()->getCurScene()))
      if (label->above<PrizeWheel>() && (!top || height(label) > height(top))) top = label;
    return top ? top->text : "";
  }
};

}  // namespace

// ---- Profile

TEST_F(AccountPages, ANewPasswordIsTheOneThatLogsOn) {
  ASSERT_TRUE(openProfile(evening));
  tap("修改密码");
  for (auto [before, after, words] : {std::tuple("12 345", "newsecret", "密码不能少于6位，请重新输入！"),
                                      std::tuple("三个字", "newsecret", "原密码错误，请重新输入！")}) {
    ASSERT_TRUE(sendPassword(evening, before, after)) << evening.trouble();
    EXPECT_TRUE(run.awaits(words));
  }
  fillField(run, ModifyPassLayer::FIELD_AGAIN, "newsecreT");
  tap("确定");
  EXPECT_TRUE(run.sees("二次输入密码不一致，请重新输入！"));
  tap(Dialog::BT_CLOSE);

  ASSERT_TRUE(changePassword(evening, "qinglan123", "new secret")) << evening.trouble();
  EXPECT_TRUE(goBack(evening, Home) && openBenefits(evening) && openWheel(evening) && checkIn(evening)) << evening.trouble();
  TestFolder otherPhone;
  evening.startAgain(otherPhone.path);
  EXPECT_TRUE(evening.reachLogon() && evening.logOn("qinglan", "newsecret")) << evening.trouble();
}

TEST_F(AccountPages, AChangedPasswordIsKnownAlthoughItsAnswerWasLost) {
  struct Try {
    const char *luck, *before, *after, *words;
    int questions = 2;
  };
  ASSERT_TRUE(openProfile(evening));
  tap("修改密码");
  for (auto [luck, before, after, words, questions] :
       {Try{"drop*1", "qinglan123", "newsecret", "密码没有修改，请重试！"},
        {"drop*0", "wrong one", "qinglan123", "原密码错误，请重新输入！", 1},
        {"unanswered*2", "qinglan123", "newsecret", "连接失败"},  // nor does the client learn it when it looks again
        {"drop*0", "qinglan123", "newsecret", "修改密码成功！"},
        {"unanswered*1", "newsecret", "newsecret2", "修改密码成功！"},
        {"drop*0", "wrong one", "newsecret2", "原密码错误，请重新输入！", 1},
        {"unanswered*2", "newsecret2", "newsecret3", "连接失败"},
        {"drop*0", "newsecret2", "another one", "原密码错误，请重新输入！"}}) {
    evening.log.clear();
    evening.servers.luck.add(std::string("logon:password:") + luck);
    ASSERT_TRUE(sendPassword(evening, before, after)) << evening.trouble();
    EXPECT_TRUE(run.awaits(words)) << luck << testing::PrintToString(run.texts());
    run.pass(2);
    int asked = 0;
    for (std::size_t at = 0; (at = evening.log.find("Asked- logon password", at)) != evening.log.npos; ++at) ++asked;
    EXPECT_EQ(asked, questions) << luck << " " << before;
  }
  EXPECT_EQ(GlobalUserItem.szPassword, "newsecret3");
  EXPECT_EQ(GlobalUserItem.szLogonPass, me.szLogonPass);
}

TEST_F(AccountPages, FaceAndGenderAreSentOnlyWhenTheyDiffer) {
  GlobalUserItem.wFaceID = me.wFaceID = 13;
  GlobalUserItem.cbGender = me.cbGender = 7;
  ASSERT_TRUE(openProfile(evening) && run.sees("保密"));
  tap("修改头像");
  tap("确定");
  EXPECT_TRUE(run.awaits("修改头像成功！"));
  EXPECT_EQ(me.wFaceID, 3);
  me.wFaceID = 9;
  tap("确定");
  EXPECT_EQ(me.wFaceID, 9);
  tap(Dialog::BT_CLOSE);

  tap("修改资料");
  tap("确定");
  EXPECT_EQ(me.cbGender, 7);
  for (auto* words : {"女", "确定", "确定"}) tap(words);
  EXPECT_TRUE(run.awaits("未有改变！"));
  EXPECT_EQ(me.cbGender, df::GENDER_FEMALE);
  tap(Dialog::BT_CLOSE);
  EXPECT_TRUE(run.sees("女") && !run.sees("保密"));
}

TEST_F(AccountPages, TheSecondTapOfADoubleTapDoesNotTurnASuccessIntoARefusal) {
  auto tapTwice = [&](const char* button, const char* success) {
    ASSERT_TRUE(run.doubleTap(button, .4));
    run.pass(.4);
    EXPECT_TRUE(run.sees(success)) << testing::PrintToString(run.texts());
  };
  ASSERT_TRUE(openProfile(evening));
  tap("修改密码");
  fillField(run, ModifyPassLayer::FIELD_OLD, "qinglan123");
  for (int field : {ModifyPassLayer::FIELD_NEW, ModifyPassLayer::FIELD_AGAIN}) fillField(run, field, "newsecret");
  tapTwice("确定", "修改密码成功！");
  me.lUserScore = me.lUserInsure = 0;
  ASSERT_TRUE(goBack(evening, Home) && openBenefits(evening) && openSubsidy(evening));
  tapTwice("领取补助", "领取成功！");
  ASSERT_TRUE(goBack(evening, Hub) && openCardPage(evening));
  fillField(run, RedeemCodeLayer::FIELD_CARD, "8001");
  fillField(run, RedeemCodeLayer::FIELD_PASSWORD, Benefits::CardPassword);
  tapTwice("确定", "获得50000金币！");
}

TEST_F(AccountPages, OtherAccountsAndTheMarketsBuildEditLess) {
  GlobalUserItem.nPlatform = df::ACCOUNT_TYPE_PHONE;
  ASSERT_TRUE(openProfile(evening));
  for (std::string button : {"修改头像", "修改密码"}) {
    tap(button);
    EXPECT_TRUE(run.sees("暂不支持第三方登录" + button + "！") && !run.sees("确定"));
  }
  tap("修改资料");
  EXPECT_TRUE(run.sees("确定"));
  appdf.HUAWEI_SDK = "2.00";
  ASSERT_TRUE(goBack(evening, Home) && openProfile(evening));
  for (auto* button : {"修改头像", "修改密码", "修改资料", "绑定手机", "会员权益"}) EXPECT_FALSE(run.sees(button)) << button;
  tap("银行");
  EXPECT_TRUE(evening.lobby()->shows(df::SCENE_SHOP));
}

TEST_F(AccountPages, APhoneIsBoundAndReleasedForItsFeeAlsoWhenTheAnswersAreLost) {
  for (auto* luck : {"drop*0", "unanswered*1"}) {
    SCOPED_TRACE(luck);
    for (std::string step : {"logon:bind:", "logon:unbind:"}) evening.servers.luck.add(step + luck);
    auto diamonds = me.lUserIngot;
    ASSERT_TRUE(openProfile(evening) && bindPhone(evening, Phone)) << evening.trouble();
    EXPECT_EQ(me.szMobilePhone, Phone);
    tap("绑定手机");
    fillField(run, FIELD_CODE, "12345");
    tap(BindPhoneLayer::BT_UNBIND);
    EXPECT_TRUE(run.sees("请输入正确的验证码"));
    tap(Dialog::BT_CLOSE);
    ASSERT_TRUE(unbindPhone(evening)) << evening.trouble();
    EXPECT_EQ(std::pair(me.szMobilePhone, me.lUserIngot), std::pair(std::string(), diamonds - 10));
    expectTheServersWealthAtHome();
  }
}

TEST_F(AccountPages, APhoneThatWasBoundOrReleasedElsewhereIsShownAsItIs) {
  ASSERT_TRUE(openProfile(evening));
  tap("绑定手机");
  me.szMobilePhone = "13900139000";
  me.lUserIngot += 7;
  fillField(run, FIELD_PHONE, Phone);
  tap("获取验证码");
  EXPECT_TRUE(run.awaits(me.szMobilePhone) && !run.sees("绑定成功！")) << testing::PrintToString(run.texts());
  EXPECT_TRUE(run.sees(funex::formatNumberThousands(me.lUserIngot))) << "his page shows what he owns";
  tap("确定");
  me.szMobilePhone.clear();
  tap("获取验证码");
  EXPECT_TRUE(run.awaits("尚未进行手机绑定"));
}

TEST_F(AccountPages, ABoundPhoneIsShownAsItIsAlsoAfterALogOnThatBrokeOff) {
  auto askForCode = [&] {
    tap("获取验证码");
    run.tap("确定");  // there is a phone already
    run.pass(30);
  };
  ASSERT_TRUE(openProfile(evening));
  tap("绑定手机");
  fillField(run, FIELD_PHONE, Phone);
  for (std::string phone : {"13900139000", ""}) {
    me.szMobilePhone = phone;
    for (auto* luck : {"logon:logon:cut@1", "logonagent:logon:drop"}) ASSERT_TRUE(evening.servers.luck.add(luck));
    askForCode();
    EXPECT_EQ(GlobalUserItem.szBindMobilePhone.value_or(""), phone);
    evening.servers.luck.lift();
    askForCode();
    EXPECT_TRUE(run.sees(phone.empty() ? "尚未进行手机绑定" : phone)) << testing::PrintToString(run.texts());
  }
}

TEST_F(AccountPages, TheFeeOfAReleaseIsSeenAlthoughItsAnswerWasLostAndTheDialogClosed) {
  ASSERT_TRUE(openProfile(evening) && bindPhone(evening, Phone)) << evening.trouble();
  for (auto* luck : {"logon:unbind:unanswered*1", "logon:logon:slow"}) ASSERT_TRUE(evening.servers.luck.add(luck));
  tap("绑定手机");
  tap("获取验证码");
  fillField(run, FIELD_CODE, evening.servers.world.get<PhoneCodes>().sent[Phone]);
  tap(BindPhoneLayer::BT_UNBIND);
  EXPECT_TRUE(run.awaits(BaseFrame::MayBeDone));
  tap(Dialog::BT_CLOSE);
  EXPECT_TRUE(run.awaits(funex::formatNumberThousands(me.lUserIngot))) << testing::PrintToString(run.texts());
}

TEST_F(AccountPages, AWeChatPlayerTakesAPhoneOverFromTheHomePageAndSetsAPassword) {
  auto& holder = *evening.servers.accounts.byName("qizhou");
  holder.szMobilePhone = Phone;
  GlobalUserItem.szUserUin = "o1";
  tap("绑定手机");
  fillField(run, FIELD_PHONE, "1380013800");
  tap("获取验证码");
  EXPECT_TRUE(run.sees("请输入正确的手机号码"));
  fillField(run, FIELD_PHONE, Phone);
  for (auto* words : {"获取验证码", "确定"}) tap(words);
  EXPECT_TRUE(run.awaits("119秒"));
  fillField(run, FIELD_CODE, evening.servers.world.get<PhoneCodes>().sent[Phone]);
  fillField(run, FIELD_NEW_PASSWORD, "newsecret");
  tap(BindPhoneLayer::BT_BIND);
  EXPECT_TRUE(run.sees("二次输入密码不一致，请重新输入！"));

  me.lUserIngot += 8;  // a gift that is reported after the dialog has closed
  fillField(run, FIELD_REPEAT, "newsecret");
  tap(BindPhoneLayer::BT_BIND);
  EXPECT_TRUE(run.awaits(funex::formatNumberThousands(me.lUserIngot, "/")));
  EXPECT_FALSE(run.sees("绑定手机"));
  EXPECT_EQ(std::pair(me.szMobilePhone, holder.szMobilePhone), std::pair(std::string(Phone), std::string()));
  EXPECT_EQ(me.szLogonPass, passwordDigest("newsecret"));
}

// ---- Benefits

TEST_F(AccountPages, TheSubsidyIsPaidToThePoorUntilTheDaysClaimsAreUsedUp) {
  ASSERT_TRUE(openBenefits(evening));
  for (int left = 3; left > 0; --left) {
    me.lUserScore = 1999, me.lUserInsure = 0;
    ASSERT_TRUE(openSubsidy(evening) && run.sees(std::to_string(left)) && run.sees("2/000") && run.sees("今日补助等您来领"));
    ASSERT_TRUE(claimSubsidy(evening)) << evening.trouble();
    EXPECT_TRUE(run.sees("6/999") && run.sees(std::to_string(left - 1)) && run.sees("暂时还不能领取"));
    run.pass(.5);
    tap("领取补助");
    EXPECT_TRUE(run.sees("未达到领取条件！"));
    ASSERT_TRUE(goBack(evening, Hub));
  }
  me.lUserScore = 5;
  ASSERT_TRUE(openSubsidy(evening));
  tap("领取补助");
  EXPECT_TRUE(run.sees("今日次数已用完！"));
  expectTheServersWealthAtHome();
}

TEST_F(AccountPages, TheHubAsksForTheSpinsOnlyWhenItIsOpenedFromHome) {
  answer("LotteryUserInfo", R"({"FreeCount":3,"MAppendCount":5,"GameCount":"2","AlreadyCount":1})");
  GlobalUserItem.lUserScore = 1200;
  ASSERT_TRUE(openBenefits(evening));
  EXPECT_TRUE(run.sees("4") && run.find(BenefitLayer::DIBAO_FRAME));
  EXPECT_EQ(ServerManage.GetRecordLogBenefit(me.dwUserID).value().dibao, 0);
  answer("LotteryUserInfo", R"({"FreeCount":1,"AlreadyCount":2})");
  ASSERT_TRUE(openCardPage(evening) && goBack(evening, Hub));
  EXPECT_TRUE(run.sees("4"));
  ASSERT_TRUE(goBack(evening, Home) && openBenefits(evening));
  EXPECT_FALSE(run.find(BenefitLayer::ROLL_FRAME));
  EXPECT_EQ(ServerManage.GetRecordLogBenefit(me.dwUserID).value().roll, 0);
}

TEST_F(AccountPages, TheWheelRestsOnThePrizeThatTheServerNamed) {
  const char* amounts[] = {"2000", "5", "20000", "2", "50000", "10", "8000", "20", "200000", "100话费", "5", "30"};
  ASSERT_TRUE(openBenefits(evening) && openWheel(evening));
  for (std::size_t slot = 0; slot < std::size(amounts); ++slot) {
    benefits.players.clear();
    benefits.nextSlot = slot;
    tap("抽奖");
    tap("活动规则");  // dead while the wheel turns
    ASSERT_TRUE(run.awaits("确定"));
    EXPECT_EQ(underThePointer(), amounts[slot]);
    tap("确定");
  }
  EXPECT_TRUE(run.sees("已抽奖次数：12/3") && run.sees("-9"));
  expectTheServersWealthAtHome();
}

TEST_F(AccountPages, NoFailureOfASpinLeavesTheButtonsDead) {
  ASSERT_TRUE(openBenefits(evening) && openWheel(evening));
  for (const Row& row : {Row{"silent", BaseFrame::MayBeDone, Wheel}, Row{"refuse", Maintenance, Wheel},
                         Row{"garbage", BaseFrame::MayBeDone, Wheel}})
    meet({"web:LotteryStart"}, row, [&] { tap("抽奖"); });
  EXPECT_TRUE(run.awaits("已抽奖次数：1/3")) << "the server has counted the last one";
  answer("LotteryStart", "null");
  tap("抽奖");
  answer("LotteryStart", R"({"ItemIndex":13})");
  tap("抽奖");
  EXPECT_TRUE(run.awaits("奖品信息获取错误！请重试！"));
  answer("LotteryStart", R"({"ItemIndex":1,"ItemType":77,"ItemCount":3})");
  tap("抽奖");
  EXPECT_TRUE(run.awaits("恭喜！您获得了3。"));
}

TEST_F(AccountPages, ThePrizeDialogSharesAndStays) {
  df::TEST_SERVER = true;
  benefits.nextSlot = 9;
  ASSERT_TRUE(openBenefits(evening) && openWheel(evening));
  tap("抽奖");
  ASSERT_TRUE(run.awaits("1个"));
  run.pass(.5);
  tap(RewardDialog::BT_SHARE);
  EXPECT_TRUE(run.awaits("分享成功！"));
  tap(RewardDialog::BT_CONFIRM);
  EXPECT_EQ(underThePointer(), "2000");
}

TEST_F(AccountPages, CheckInsCountDaysInARow) {
  ASSERT_TRUE(openBenefits(evening));
  for (auto [daysLater, gift] :
       {std::pair(0, "1000金币"), std::pair(1, "2000金币"), std::pair(1, "2钻石"), std::pair(2, "1000金币")}) {
    run.wall += daysLater * 86400;
    ASSERT_TRUE(openWheel(evening));
    tap("签到");
    EXPECT_TRUE(run.awaits(std::string("签到成功！恭喜您获得") + gift + "！"));
    tap("确定");
    ASSERT_TRUE(goBack(evening, Hub) && openWheel(evening));
    EXPECT_TRUE(run.find(CheckInPanel::TIP_SIGNIN) && !run.find(CheckInPanel::BT_SIGNIN));
    ASSERT_TRUE(goBack(evening, Hub));
  }
  expectTheServersWealthAtHome();
}

TEST_F(AccountPages, ACardIsTakenOnce) {
  auto coins = me.lUserScore;
  ASSERT_TRUE(openBenefits(evening) && openCardPage(evening) && redeemCard(evening, 8001)) << evening.trouble();
  ASSERT_TRUE(sendCard(evening, 8001));
  EXPECT_TRUE(run.awaits("这张卡已经用过了！"));
  EXPECT_EQ(me.lUserScore, coins + Benefits::CardValue);
  expectTheServersWealthAtHome();
}

// ---- Leaderboards

TEST_F(AccountPages, ALeaderboardIsAskedForUntilItHasRows) {
  me.lUserMedal = 1'234'567;
  evening.servers.luck.add("web:GetChartsBattleMedal:refuse*1");
  ASSERT_TRUE(openLeaderboards(evening));
  EXPECT_TRUE(run.sees("1,234,567") && run.sees("记录前 49 名，排名每天 0 点刷新"));
  tap("连环扣榜");
  EXPECT_TRUE(run.sees(Maintenance) && !run.sees("暂无排行数据"));
  me.lUserMedal = 0;
  tap("奖牌总榜");
  EXPECT_TRUE(run.sees("1,234,567"));
  tap("连环扣榜");
  EXPECT_TRUE(run.sees("-") && run.sees("青岚棋舟苑首届连环扣争霸赛。只记录前 48 名，排名每天 0 点刷新"));

  df::RankSupport = false;
  ASSERT_TRUE(goBack(evening, Home));
  evening.lobby()->onChangeView(SCENE_RANK);
  EXPECT_TRUE(evening.lobby()->shows(Home));
}

// ---- Bad luck

TEST_F(AccountPages, TheLogonServersBadLuckEndsInWords) {
  auto meetAll = [&](const std::string& question, int page, const std::function<void()>& step,
                     const char* unanswered = BaseFrame::MayBeDone) {
    for (const Row& row : {Row{"silent", unanswered, page}, Row{"refuse", Maintenance, page}, Row{"drop", unanswered, page}})
      meet({("logon:" + question).c_str(), ("logonagent:" + question).c_str()}, row, step);
  };
  ASSERT_TRUE(openProfile(evening));
  tap("修改密码");
  meetAll("password", Profile, [&] { sendPassword(evening, "qinglan123", "newsecret"); });
  EXPECT_EQ(GlobalUserItem.szLogonPass, me.szLogonPass);
  tap(Dialog::BT_CLOSE);
  tap("绑定手机");
  fillField(run, FIELD_PHONE, Phone);
  fillField(run, FIELD_CODE, "1234");
  meetAll("code", Profile, [&] { tap(BindPhoneLayer::BT_CODE); }, Unreachable);
  meetAll("bind", Profile, [&] { tap(BindPhoneLayer::BT_BIND); });
  me.lUserScore = 0;
  ASSERT_TRUE(goBack(evening, Home) && openBenefits(evening) && openSubsidy(evening));
  meetAll("take", df::SCENE_BASEENSURE, [&] { tap("领取补助"); });
  meet({"logon:take"}, {"unanswered", BaseFrame::MayBeDone, df::SCENE_BASEENSURE}, [&] { tap("领取补助"); });
  EXPECT_TRUE(std::ranges::count(run.texts(), "2")) << "claims left of three";
  ASSERT_TRUE(goBack(evening, Hub) && openCardPage(evening));
  meet({"logon", "logonagent"}, {"drop", "实卡充值成功。如遇网络延迟，请稍后重新查询！", df::SCENE_REDEEM_CODE},
       [&] { sendCard(evening, 8001); });
}

TEST_F(AccountPages, TheWebsBadLuckEndsInWords) {
  meet({"web:LotteryUserInfo"}, {"silent", NoInfo, Hub}, [&] { tap("福利"); });
  for (const Row& row :
       {Row{"LotteryConfig:refuse", Maintenance, Wheel}, Row{"LotteryConfig:refuse", "未获取到奖品列表，请退出重试。", Wheel},
        Row{"LotteryUserInfo:cut", NoInfo, Wheel}, Row{"CheckInUserInfo:silent", NoInfo, Wheel},
        Row{"CheckInConfig:refuse", Maintenance, Wheel}}) {
    if (evening.shows(Wheel)) goBack(evening, Hub);
    meet({"web"}, row, [&] { tap("幸运转盘"); });
  }
  tap("签到");
  EXPECT_TRUE(run.sees("未获取到用户签到信息，请退出重试。"));
  ASSERT_TRUE(goBack(evening, Hub) && openWheel(evening));
  for (const Row& row : {Row{"drop", BaseFrame::MayBeDone, Wheel}, Row{"refuse", Maintenance, Wheel}})
    meet({"web:CheckInStart"}, row, [&] { tap("签到"); });
  tap("确定");
  meet({"web:CheckInStart"}, {"unanswered", BaseFrame::MayBeDone, Wheel}, [&] { tap("签到"); });
  EXPECT_TRUE(run.until([&] { return !run.find(CheckInPanel::BT_SIGNIN); })) << "he has checked in";
  ASSERT_TRUE(goBack(evening, Hub) && openCardPage(evening));
  for (const Row& row :
       {Row{"silent", BaseFrame::MayBeDone, df::SCENE_REDEEM_CODE}, Row{"refuse", Maintenance, df::SCENE_REDEEM_CODE}})
    meet({"web:paycard"}, row, [&] { sendCard(evening, 8001); });
}

// The back key is deaf behind the wait layer, but a link or a match reminder changes the page at any time.
TEST_F(AccountPages, EveryPageMayGoWhileItsQuestionIsUnderWay) {
  me.lUserScore = 0;
  auto slowly = [&](const char* misfortune) { return evening.servers.luck.add(misfortune); };
  const std::function<bool()> roads[] = {
      [&] {
        return openProfile(evening) && slowly("logon:slow") && (tap("修改密码"), sendPassword(evening, "wrong one", "newsecret"));
      },
      [&] {
        return slowly("logon:slow") && run.tap("绑定手机") && fillField(run, FIELD_PHONE, Phone) && run.tap("获取验证码") &&
               (evening.lobby()->onChangeView(SCENE_USERINFO), true);
      },
      [&] { return slowly("web:slow") && run.tap("福利"); },
      [&] { return openBenefits(evening) && slowly("web:CheckInConfig:slow") && run.tap("幸运转盘"); },
      [&] { return openBenefits(evening) && openWheel(evening) && run.tap("抽奖"); },
      [&] { return openBenefits(evening) && slowly("logon:slow") && run.tap("每日补助"); },
      [&] { return openBenefits(evening) && openCardPage(evening) && slowly("logon:slow") && sendCard(evening, 8001); },
      [&] { return slowly("web:slow") && run.tap(GameListLayer::BT_RANK); }};
  for (auto& road : roads) {
    ASSERT_TRUE(road()) << &road - roads << evening.trouble();
    run.pass(.5);
    evening.lobby()->onChangeToDstView(SCENE_GAMELIST);
    run.pass(.5);
    EXPECT_TRUE(evening.shows(Home)) << &road - roads;
    run.pass(6);
    EXPECT_FALSE(run.sees("确定"));
    evening.servers.luck.lift();
  }
}
