#include "plaza/link/LogonFrame.h"

#include "client/GameListInfo.h"
#include "tests/support/ServerLinks.h"

using LogonFrameTest = ServerLinks;

TEST_F(LogonFrameTest, LogsOnAndFillsTheLobby) {
  LogonFrame frame(told());
  for (bool bReTry : {true, false}) {
    ASSERT_TRUE(frame.onLogonByAccount("qinglan", "qinglan123", bReTry));
    EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_ACCOUNT);
    EXPECT_EQ(GlobalUserItem.szNickName, "青岚");
    EXPECT_EQ(GlobalUserItem.szPassword, bReTry ? "" : "qinglan123");
  }
  EXPECT_GT(GlobalUserItem.lUserRoomCard, 0);
  ASSERT_TRUE(ServerManage.GetRoomList(57));
  EXPECT_FALSE(ServerManage.TeaHouseServer.empty());
  ASSERT_TRUE(ServerManage.GetBattleOptionSpecial(57));
  EXPECT_FALSE(ServerManage.GetBattleOptionSpecial(57)->config.empty());
}

TEST_F(LogonFrameTest, ALogOnAgainBringsTheBalancesAndCallsNobodyBackToTheHandThatHeLeft) {
  logOn();
  auto& account = *servers.accounts.byName("qinglan");
  account.wLockServerID = 5701;
  account.lUserIngot = 7;
  int64_t shown = 0;
  WealthChanged.listen(life.bind([&] { shown = GlobalUserItem.lUserIngot; }));
  LogonFrame frame(told());
  frame.onLogonAgain();
  EXPECT_GE(next().code, 0);
  EXPECT_EQ(shown, 7);
  EXPECT_EQ(GlobalUserItem.wLockServerID, df::INVALID_ITEM);
  frame.onAutoLogon();
  EXPECT_GE(next().code, 0);
  EXPECT_EQ(GlobalUserItem.wLockServerID, 5701) << "a log-on that follows it does";
}

TEST_F(LogonFrameTest, RegistersOnceAndRefusesTheSecond) {
  LogonFrame frame(told());
  frame.onRegister("新玩家", "secret1", df::GENDER_FEMALE);
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_REGISTER);
  EXPECT_EQ(GlobalUserItem.szNickName, "新玩家");
  frame.onRegister("新玩家", "secret2", df::GENDER_FEMALE);
  auto refused = next();
  EXPECT_EQ(refused.code, -1);
  EXPECT_FALSE(refused.message.empty());
  EXPECT_EQ(GlobalUserItem.szPassword, "secret1");
}

TEST_F(LogonFrameTest, ARegistrationWhoseAnswerIsLostIsNotTakenForSomebodyElses) {
  LogonFrame frame(told());
  auto registers = [&](const std::string& name) {
    df::LOGONPORT = servers.logonPort;
    frame.onRegister(name, "secret1", df::GENDER_FEMALE);
    return next().code == LogonFrame::LOGON_MODE_REGISTER && servers.accounts.byName(name);
  };
  for (std::string luck : {"cut*1", "cut@1*1", "drop"}) {
    servers.luck.lift();
    servers.luck.add("logon:register:" + luck);
    EXPECT_TRUE(registers("after " + luck));
  }
  servers.luck.add("logonagent:register:drop");  // nowhere: that has an end, too
  EXPECT_FALSE(registers("nobody"));
}

TEST_F(LogonFrameTest, AutomaticLogonWantsAnOwnAccountWithItsPassword) {
  LogonFrame frame(told());
  GlobalUserItem.szAccount = "qinglan";
  EXPECT_FALSE(frame.onAutoLogon());
  GlobalUserItem.szPassword = "qinglan123";
  GlobalUserItem.nPlatform = df::ACCOUNT_TYPE_WECHAT;
  EXPECT_FALSE(frame.onAutoLogon());
  GlobalUserItem.nPlatform = df::ACCOUNT_TYPE_SELF;
  EXPECT_TRUE(frame.onAutoLogon());
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_AUTO);
}

TEST_F(LogonFrameTest, AnotherPlatformsPlayerComesWithHisPictureAndWithoutAPassword) {
  LogonFrame frame(told());
  for (auto platform : {df::ACCOUNT_TYPE_WECHAT, df::ACCOUNT_TYPE_HUAWEI}) {
    GlobalUserItem.bAutoLogon = GlobalUserItem.bSavePassword = true;
    frame.onLogonByPlatform(platform, "远方来客", "identity-" + std::to_string(platform), df::GENDER_FEMALE);
    EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_OTHERPLATFORM);
    EXPECT_EQ(GlobalUserItem.nPlatform, platform);
    EXPECT_EQ(GlobalUserItem.szNickName, "远方来客");
    EXPECT_FALSE(GlobalUserItem.bAutoLogon || GlobalUserItem.bSavePassword);
  }
  df::WEBADDRESS = servers.host();
  std::optional<bool> accepted;
  LogonFrame::onModifyWeChatFace("http://far.example/head?size=0&kind=2", life.bind([&](bool yes) { accepted = yes; }));
  ASSERT_TRUE(run.until([&] { return accepted.has_value(); }));
  EXPECT_TRUE(*accepted);
  EXPECT_EQ(GlobalUserItem.dwCustomID, 1U);
}

TEST_F(LogonFrameTest, ASecondOperationLeavesTheFirstAlone) {
  LogonFrame frame(told());
  frame.onLogonByAccount("qinglan", "qinglan123");
  EXPECT_FALSE(frame.onLogonByAccount("somebody", "else"));
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_ACCOUNT);
  EXPECT_EQ(GlobalUserItem.szAccount, "qinglan");
}

TEST_F(LogonFrameTest, NoFinishLogsOnSomebodyWhoWasNotNamed) {
  servers.logon.shut("logonagent");
  for (unsigned finish : {df::SUB_MB_LIST_FINISH, df::SUB_MB_SERVER_FINISH}) {
    answerWith({{df::MDM_MB_SERVER_LIST, finish}});
    LogonFrame frame(told());
    frame.onLogonByAccount("qinglan", "qinglan123");
    EXPECT_EQ(next().code, -1);
  }
}

TEST_F(LogonFrameTest, ReloadsChangeNoAccount) {
  LogonFrame frame(told());
  frame.onReLoadRoomList(57);
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_RELOADROOM);
  EXPECT_TRUE(ServerManage.GetRoomList(57));
  EXPECT_EQ(GlobalUserItem.szAccount, "");
  EXPECT_FALSE(GlobalUserItem.bHasLogon);
}

// Whatever a server does to the client, the player is told, and the next try works.
TEST_F(LogonFrameTest, SurvivesBadLuckAtEveryMessage) {
  for (std::string luck : {"refuse", "drop", "silent", "slow", "garbage", "noise", "cut", "cut@1", "cut@3", "cut@6", "cut@9"}) {
    servers.luck.lift();
    ASSERT_TRUE(servers.luck.add("logon:" + luck)) << luck;
    LogonFrame frame(told());
    frame.onLogonByAccount("qinglan", "qinglan123");
    auto result = next();
    EXPECT_NE(result.message, "silence") << luck;
    if (result.code < 0) {
      EXPECT_FALSE(result.message.empty()) << luck;
    }
    servers.luck.lift();
    frame.onCloseSocket();
    frame.onLogonByAccount("qinglan", "qinglan123");
    EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_ACCOUNT) << luck;
  }
}
