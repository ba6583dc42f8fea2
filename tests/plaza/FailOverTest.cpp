#include "plaza/account/BankFrame.h"
#include "plaza/link/LogonFrame.h"
#include "tests/support/BadLine.h"
#include "tests/support/ServerLinks.h"
#include "tests/support/Site.h"

using FailOver = ServerLinks;
static constexpr char Unreachable[] = "当前网络连接失败，请您检查网络状态或尝试重新登录。";

TEST_F(FailOver, ASilentServerIsLeftForAnAgentThatAnswersAndIsRemembered) {
  servers.luck.add("logon:silent");
  LogonFrame frame(told());
  frame.onReLoadGameList();
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_RELOADGAME);
  EXPECT_GE(run.stage.now(), 20);
  EXPECT_LT(run.stage.now(), 26);
  EXPECT_NE(df::LOGONPORT, servers.logonPort);
  EXPECT_EQ(BaseFrame::TIME_OVER, 20);

  df::LOGONPORT = 1;  // the next start is told an address where nobody is
  LogonFrame later(told());
  later.onReLoadGameList();
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_RELOADGAME);
  EXPECT_LT(run.stage.now(), 27);
}

TEST_F(FailOver, GivesUpWithWordsWhenNobodyAnswers) {
  for (bool webToo : {false, true}) {
    servers.logon.shut("logon");
    servers.logon.shut("logonagent");
    if (webToo) servers.web.close();
    LogonFrame frame(told());
    frame.onReLoadGameList();
    auto result = next();
    EXPECT_EQ(result.code, -1);
    EXPECT_EQ(result.message, Unreachable);
    EXPECT_FALSE(frame.isSocketServer());
  }
}

TEST_F(FailOver, AServerThatFallsSilentBetweenTwoAnswersIsLeftToo) {
  LogonSuccess somebody;
  somebody.dwUserID = 1;
  answerWith({{df::MDM_MB_LOGON, df::SUB_MB_LOGON_SUCCESS, somebody}});
  LogonFrame frame(told());
  frame.onLogonByAccount("qinglan", "qinglan123");
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_ACCOUNT);
  EXPECT_EQ(GlobalUserItem.szNickName, "青岚");
}

TEST_F(FailOver, AnAnswerThatCameWhileThePhoneSleptIsRead) {
  answerWith({});
  LogonFrame frame(told());
  frame.onReLoadGameList();
  run.pass(1);
  stranger.send({df::MDM_MB_SERVER_LIST, df::SUB_MB_LIST_FINISH});
  run.stage.turn(run.stage.now() + 60);
  EXPECT_EQ(next().code, LogonFrame::LOGON_MODE_RELOADGAME);
  EXPECT_LT(run.stage.now(), 62);
}

TEST_F(FailOver, WhatIsSentOnlyOnceGetsItsWholeTime) {
  knownPlayer();
  servers.luck.slowness = 18;
  servers.luck.add("logonagent:deposit:slow");
  df::LOGONSERVER = "127.0.0.2";
  SilentAddress silent(df::LOGONPORT);
  BaseFrame::TIME_OVER = 5;  // another link has just failed over
  BankFrame bank(told());
  bank.onSaveScore(500);
  EXPECT_EQ(next().message, "存款成功！");
  EXPECT_LT(run.stage.now(), 24) << "an address that does not answer has only the short time";
}

TEST_F(FailOver, TheOnlyServerIsAskedAgainAfterItsLineBrokeButNotForEver) {
  servers.logon.shut("logonagent");
  servers.web.close();
  for (auto [misfortune, code] : {std::pair{"logon:drop*1", int(LogonFrame::LOGON_MODE_RELOADGAME)}, {"logon:drop", -1}}) {
    servers.luck.add(misfortune);
    LogonFrame frame(told());
    frame.onReLoadGameList();
    EXPECT_EQ(next().code, code) << misfortune;
  }
}

TEST_F(FailOver, ACancelledConversationSaysNothingMore) {
  servers.luck.add("logon:silent");
  servers.luck.add("logonagent:silent");
  for (double at : {0., .001, 19., 21.}) {
    LogonFrame frame(told());
    frame.onReLoadGameList();
    run.pass(at);
    frame.onCloseSocket();
    run.pass(60);
    EXPECT_TRUE(results.empty()) << at;
    EXPECT_FALSE(frame.isSocketServer());
  }
}

TEST_F(FailOver, AnOwnerMayGoAtAnyMoment) {
  servers.luck.add("logon:silent");
  servers.luck.add("logonagent:silent");
  for (double at : {0., .001, 19., 21.}) {
    auto frame = std::make_unique<LogonFrame>(told());
    frame->onReLoadGameList();
    run.pass(at);
    frame.reset();
    run.pass(30);
  }
  EXPECT_TRUE(results.empty());
}

TEST_F(FailOver, EndsWhenTheWebNamesOnlyWhatWasTried) {
  Value agents;
  for (int port : {1, 2}) agents.at("Data").at("list").add(Value::Map{{"ServiceDomain", "127.0.0.1"}, {"ServicePort", port}});
  agents.at("Result") = true;
  Site web(Site::page(agents.toJson()));
  web.answers = 10;  // without an end the test would have none
  appdf.ServiceHost = web.host();
  df::LOGONPORT = 1;
  LogonFrame frame(told());
  frame.onReLoadGameList();
  EXPECT_EQ(next().message, Unreachable);
  EXPECT_EQ(web.answers, 8);
}
