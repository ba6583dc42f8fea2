#include "plaza/account/BankFrame.h"
#include "plaza/account/BaseEnsureFrame.h"
#include "plaza/account/BindPhoneFrame.h"
#include "plaza/account/ModifyFrame.h"
#include "plaza/link/LogonFrame.h"
#include "plaza/media/view/HeadImage.h"
#include "practice/world/PhoneCodes.h"
#include "tests/support/ServerLinks.h"

using AccountFrames = ServerLinks;

TEST_F(AccountFrames, CoinsMoveBetweenPocketAndBankOrNothingDoes) {
  knownPlayer();
  BankFrame bank(told());
  ASSERT_TRUE(bank.onFlushBank());
  EXPECT_EQ(next().code, 1);
  auto pocket = GlobalUserItem.lUserScore, insure = GlobalUserItem.lUserInsure;
  ASSERT_GT(pocket, 500);
  bank.onSaveScore(500);
  EXPECT_EQ(next().code, 1);
  EXPECT_EQ(GlobalUserItem.lUserScore, pocket - 500);
  EXPECT_EQ(GlobalUserItem.lUserInsure, insure + 500);
  bank.onTakeScore(insure + 501);
  EXPECT_EQ(next().code, -1);
  EXPECT_EQ(GlobalUserItem.lUserInsure, insure + 500);
  GlobalUserItem.lUserIngot = -1;
  bank.onFlushWealth();
  EXPECT_EQ(next().code, 1);
  EXPECT_GE(GlobalUserItem.lUserIngot, 0);
}

TEST_F(AccountFrames, CoinsMoveOnceWhenTheAnswerIsLost) {
  knownPlayer();
  auto& account = *servers.accounts.byName("qinglan");
  auto insure = account.lUserInsure;
  servers.luck.add("logon:deposit:cut*1");
  BankFrame bank(told());
  bank.onSaveScore(500);
  auto result = next();
  EXPECT_EQ(result.code, -1);
  EXPECT_FALSE(result.message.empty());
  EXPECT_EQ(account.lUserInsure, insure + 500);
}

TEST_F(AccountFrames, WealthChangesOnlyWhatItsMaskNames) {
  GlobalUserItem.lUserMedal = GlobalUserItem.lUserScore = 5;
  GlobalUserItem.apply({df::WEALTH_MASK_MEDAL, 1, 2, 3, 4});
  EXPECT_EQ(GlobalUserItem.lUserMedal, 2);
  EXPECT_EQ(GlobalUserItem.lUserScore, 5);
}

TEST_F(AccountFrames, TheSubsidyIsForPoorPlayersAndProvesItself) {
  knownPlayer();
  BaseEnsureFrame subsidy(told());
  subsidy.onFlushBaseEnsure();
  EXPECT_EQ(next().code, 1);
  EXPECT_GT(subsidy._lTakeGold, 0);
  subsidy.onGetBaseEnsure();
  EXPECT_EQ(next().code, -1);
  servers.accounts.byName("qinglan")->lUserScore = 0;
  subsidy.onGetBaseEnsure();
  EXPECT_EQ(next().code, 1);
  EXPECT_EQ(subsidy._cbTakedTimes, 1);
  EXPECT_EQ(GlobalUserItem.lUserScore, subsidy._lTakeGold);
}

TEST_F(AccountFrames, APhoneIsBoundAndItsGiftArrivesWithoutTheDialog) {
  knownPlayer();
  std::string story;
  BindPhoneView view;
  view.onAcquireACResult = life.bind([&](const AcquireAuthCodeResult&) { story += "code;"; });
  view.onUserWealthUpdate = life.bind([&] { story += "wealth;"; });
  Life dialog;
  std::shared_ptr<BindPhoneFrame> frame;
  view.onBindMPSuccess = dialog.bind([&](const BindPhoneSuccess&) {
    story += "bound;";
    frame.reset();
    dialog.renew();
  });
  frame = BindPhoneFrame::create(dialog.bind([&](const FrameResult& r) { story += r.message; }), view);
  frame->onAcquireAuthCode(df::AUTH_KIND_BIND, "13800000000");
  ASSERT_TRUE(run.until([&] { return story == "code;"; }));
  frame->onBindMobilePhone("0", "13800000000");
  ASSERT_TRUE(run.until([&] { return story != "code;"; }));
  EXPECT_EQ(story, "code;验证码错误！");
  story.clear();
  frame->onBindMobilePhone(servers.world.get<PhoneCodes>().sent["13800000000"], "13800000000");
  ASSERT_TRUE(run.until([&] { return story == "bound;wealth;"; })) << story;
}

TEST_F(AccountFrames, AGiftThatDoesNotComeIsAwaitedNoLongerThanTheClientRuns) {
  answerWith({{df::MDM_GP_USER_SERVICE, df::SUB_GP_BINDMP_SUCCESS, BindPhoneSuccess{}}});
  bool bound = false;
  auto frame = BindPhoneFrame::create(told(), {.onBindMPSuccess = life.bind([&](const BindPhoneSuccess&) { bound = true; })});
  frame->onBindMobilePhone("1234", "13800000000");
  ASSERT_TRUE(run.until([&] { return bound; }));
  std::weak_ptr<BindPhoneFrame> awaits = frame;
  frame.reset();
  EXPECT_FALSE(awaits.expired());
  run.stage.agenda = {};
  EXPECT_TRUE(awaits.expired());
}

TEST_F(AccountFrames, AForeignMessageDoesNotCostTheGift) {
  constexpr auto Main = df::MDM_GP_USER_SERVICE;
  answerWith({{Main, df::SUB_GP_BINDMP_SUCCESS, BindPhoneSuccess{}},
              {99, 1},
              {Main, df::SUB_GR_USER_WEALTH, UserWealth{df::WEALTH_MASK_INGOT, 5}}});
  auto frame = BindPhoneFrame::create(told());
  frame->onBindMobilePhone("1234", "13800000000");
  EXPECT_EQ(next().message, "未知命令码：99-1");
  EXPECT_EQ(GlobalUserItem.lUserIngot, 5);
}

TEST_F(AccountFrames, AnAnswerForTheLastPlayerIsNotTheNextOnes) {
  answerWith({{df::MDM_GP_USER_SERVICE, df::SUB_GP_USER_WEALTH, UserWealth{df::WEALTH_MASK_INGOT, 5}}});
  BankFrame bank(told());
  for (uint32_t next : {0, 2}) {
    GlobalUserItem = {};
    bank.onFlushWealth();
    GlobalUserItem.dwUserID = next;
    EXPECT_TRUE(run.until([&] { return !bank.isSocketServer(); }));
    EXPECT_EQ(GlobalUserItem.lUserIngot, next ? 0 : 5);
  }
}

TEST_F(AccountFrames, AChangedPasswordLogsOnAndARefusedOneChangesNothing) {
  knownPlayer();
  ModifyFrame profile(told());
  profile.onModifyLogonPass("wrong", "newsecret");
  EXPECT_EQ(next().code, -1);
  EXPECT_EQ(GlobalUserItem.szPassword, "");
  profile.onModifyLogonPass("qinglan123", "newsecret");
  EXPECT_EQ(next().code, 1);
  LogonFrame logon(told());
  logon.onLogonByAccount("qinglan", GlobalUserItem.szPassword);
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_ACCOUNT);
}

TEST_F(AccountFrames, GenderAndFaceChangeWhenTheServerSaysSo) {
  knownPlayer();
  ModifyFrame profile(told());
  profile.onModifyUserInfo(df::GENDER_MANKIND);
  EXPECT_EQ(next().code, 1);
  EXPECT_EQ(GlobalUserItem.cbGender, df::GENDER_MANKIND);
  profile.onModifySystemFace(7);
  EXPECT_EQ(next().message, "修改头像成功！");
  EXPECT_EQ(GlobalUserItem.wFaceID, 7);
  EXPECT_FALSE(facePixels("README.md"));
  profile.onModifyCutstomFace(*facePixels(findFile("Head/face_x_04.png")));
  EXPECT_EQ(next().message, "修改头像成功！");
  EXPECT_EQ(GlobalUserItem.dwCustomID, 1U);
}

// Every request, whatever happens to it: one end, with words when it is a bad one, and the next try works.
TEST_F(AccountFrames, EveryRequestEndsOnceWhateverTheServerDoes) {
  knownPlayer();
  auto& account = *servers.accounts.byName("qinglan");
  std::string phone = "13800000000";
  int good = 0;
  BindPhoneView view;
  view.onAcquireACResult = life.bind([&](const AcquireAuthCodeResult&) { ++good; });
  view.onBindMPSuccess = life.bind([&](const BindPhoneSuccess&) { ++good; });
  view.onUnBindMPSuccess = life.bind([&](const std::string&) { ++good; });
  BankFrame bank(told());
  BaseEnsureFrame subsidy(told());
  ModifyFrame profile(told());
  auto binding = BindPhoneFrame::create(told(), view);
  auto code = [&](const std::string& bound) {
    account.szMobilePhone = bound;
    binding->onAcquireAuthCode(bound.empty() ? df::AUTH_KIND_BIND : df::AUTH_KIND_UNBIND, phone);
    run.pass(1);
    good = 0;
    return servers.world.get<PhoneCodes>().sent[phone];
  };
  struct {
    const char* step;
    std::function<void()> ask;
  } requests[] = {
      {"bank", [&] { bank.onFlushBank(); }},
      {"deposit", [&] { bank.onSaveScore(1); }},
      {"wealth", [&] { bank.onFlushWealth(); }},
      {"subsidy", [&] { subsidy.onFlushBaseEnsure(); }},
      {"challenge", [&] { account.lUserScore = account.cbTakedTimes = 0, subsidy.onGetBaseEnsure(); }},
      {"take", [&] { account.lUserScore = account.cbTakedTimes = 0, subsidy.onGetBaseEnsure(); }},
      {"code", [&] { account.szMobilePhone.clear(), binding->onAcquireAuthCode(df::AUTH_KIND_BIND, phone); }},
      {"bind", [&] { binding->onBindMobilePhone(code(""), phone); }},
      {"unbind", [&] { binding->onUnBindMobilePhone(code(phone), phone); }},
      {"reset", [&] { binding->onResetLogonPasswd(code(phone), phone, "qinglan123", account.dwUserID); }},
      {"gender", [&] { profile.onModifyUserInfo(df::GENDER_FEMALE); }},
      {"password", [&] { profile.onModifyLogonPass("qinglan123", "qinglan123"); }},
      {"face", [&] { profile.onModifySystemFace(3); }},
      {"picture", [&] { profile.onModifyCutstomFace({}); }},
  };
  for (auto& request : requests)
    for (std::string luck : {"refuse*1", "drop*1", "silent*1", "slow*1", "garbage*1", "noise*1", "cut*1", "cut@1*1", ""}) {
      SCOPED_TRACE(request.step + (":" + luck));
      servers.luck.lift();
      for (std::string door : {"logon:", "logonagent:"}) servers.luck.add(door + request.step + ":" + luck);
      results.clear();
      good = 0;
      request.ask();
      run.pass(60);
      ASSERT_EQ(results.size() + std::size_t(good), 1U);
      for (auto& result : results) {
        EXPECT_FALSE(result.code < 0 && (luck.empty() || result.message.empty())) << result.message;
        EXPECT_EQ(result.message.find("未知命令码"), std::string::npos);
      }
    }
}
