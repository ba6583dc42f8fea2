#include "client/Profile.h"
#include "phone/APNsHelp.h"
#include "plaza/link/CGatewayFrame.h"
#include "plaza/link/ServerNotify.h"
#include "tests/support/BadLine.h"
#include "tests/support/ServerLinks.h"
#include "tests/support/SimulatedPhone.h"

namespace {
struct GatewayTest : ServerLinks {
  struct Page : SocketAgent {
    std::string story;
    void onConnectCompeleted() override { story += "up;"; }
    void onSocketEvent(const CCmd_Data& message) override { story += std::to_string(message.main) + ";"; }
    void onSocketEventCallBack(const FrameResult& result) override { story += result.message; }
  };
  GatewayTest() {
    ServerNotify = {};
    knownPlayer();
    tagAccessItem gateway;
    gateway.szServiceAddr = "127.0.0.1";
    gateway.wServicePort = servers.house.gatewayPort;
    ServerManage.TeaHouseServer = {gateway};
  }
  CGatewayFrame link;
};
}  // namespace

TEST_F(GatewayTest, TakesNoticesItselfAndGivesTheRestToItsPage) {
  std::size_t shown = 0;
  ServerNotify.pushNotifyChange = life.bind([&](const std::vector<PushNotify>& all) { shown = all.size(); });
  Page page;
  link.setSocketAgent(page);
  link.onConnectGateway();
  ASSERT_TRUE(run.until([&] { return shown; }));
  EXPECT_EQ(page.story, "up;");
  link.sendSocketData({df::MDM_GA_BATTLE_SERVICE, df::SUB_GA_QUERY_TABLE, TH_QueryTable{}});
  ASSERT_TRUE(run.until([&] { return page.story == "up;1;"; }));
  link.onConnectGateway();  // the next page asks while the link is connected
  ASSERT_TRUE(run.until([&] { return page.story == "up;1;up;"; }));
}

TEST_F(GatewayTest, ReadsThePushTokenWhenItConnects) {
  simulated(Platform::iOS);
  appdf.MatchVersion = appdf.APNsVersion = "1.00";
  APNsHelp::supported = true;
  link.onConnectGateway();
  EXPECT_TRUE(run.until([] { return GlobalUserItem.szPushToken == "practice-token"; }));
}

TEST_F(GatewayTest, TellsWhyThereIsNoLink) {
  Page page;
  link.setSocketAgent(page);
  auto gateway = std::exchange(ServerManage.TeaHouseServer, {});
  link.onConnectGateway();
  ASSERT_TRUE(run.until([&] { return page.story == "找不到服务器！"; }));
  page.story.clear();
  ServerManage.TeaHouseServer = gateway;
  link.onConnectGateway();
  ASSERT_TRUE(run.until([&] { return link.isService(); }));
  servers.gateway.drop();
  ASSERT_TRUE(run.until([&] { return page.story == "up;与服务器连接失败，请重试。"; }));
  EXPECT_FALSE(link.isService());
}

TEST_F(GatewayTest, ReturnsByItselfAndTellsNoPageOfAttemptsThatNoneAskedFor) {
  Page page;
  link.setSocketAgent(page);
  link.onConnectGateway();
  ASSERT_TRUE(run.until([&] { return link.isService(); }));
  auto said = [&] { return std::exchange(page.story, ""); };
  {
    NoNetwork gone;
    servers.gateway.drop();
    run.pass(5);
    EXPECT_EQ(said(), "up;与服务器连接失败，请重试。");
    link.onConnectGateway();  // the page asks while a return is under way
    run.pass(20);
    EXPECT_EQ(said(), "当前网络连接失败，请您检查网络状态或尝试重新登录。");
    log.clear();
    run.pass(3640);  // ends early in a pause, so that one of a minute would be noticed below
    EXPECT_EQ(said(), "");
    EXPECT_LT(std::ranges::count(log, '\n'), 400) << "the log of an hour without a network";
  }
  run.pass(25);
  EXPECT_EQ(said(), "up;");
  servers.gateway.drop();
  run.pass(1);
  link.onCloseSocket();
  run.pass(100);
  EXPECT_FALSE(link.isSocketServer());
}

TEST_F(GatewayTest, AGatewayThatSoonHangsUpIsCalledLessAndLessUntilOneLastsOrIsAskedFor) {
  link.onConnectGateway();
  for (int calls = 0; calls < 20; ++calls) {
    ASSERT_TRUE(run.until([&] { return link.isService(); }, 30));
    run.pass(3);
    servers.gateway.drop();
    run.pass(.1);
  }
  EXPECT_GT(run.stage.now(), 300);
  auto returnsSoon = [&] {
    servers.gateway.drop();
    run.pass(4);
    return link.isService();
  };
  link.onConnectGateway();  // a page asks
  run.pass(1);
  EXPECT_TRUE(returnsSoon());
  run.pass(60);
  EXPECT_TRUE(returnsSoon());
}

TEST_F(GatewayTest, ALinkThatReturnsBringsOnlyNewNotices) {
  auto& shown = ServerNotify.ListPushNotify;
  auto& current = servers.gateway.notices;
  link.onConnectGateway();
  ASSERT_TRUE(run.until([&] { return shown.size() == current.size(); }));
  servers.gateway.drop();
  current.push_back("fresh");
  run.pass(10);
  EXPECT_EQ(shown.size(), current.size());
  servers.gateway.push("fresh");  // the same words, sent once more
  run.pass(1);
  EXPECT_EQ(shown.size(), current.size() + 1);
}

TEST_F(GatewayTest, WordsPushedAgainAreShownAgainUnlessTheyAnswerTheReturn) {
  answerWith({});  // this gateway has no current notices and sends no list
  ServerManage.TeaHouseServer[0].wServicePort = df::LOGONPORT;
  auto push = [&] { stranger.send({df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_MESSAGE_LIST, tagScrollMessageItem{1, "warning"}}); };
  auto& shown = ServerNotify.ListPushNotify;
  link.onConnectGateway();
  for (std::size_t pushed : {1, 2}) {
    run.pass(30);
    push();
    run.pass(1);
    EXPECT_EQ(shown.size(), pushed);
    stranger.close();
  }
  run.pass(5);
  push();
  run.stage.turn(run.stage.now() + 600);  // the phone slept when the answer came
  EXPECT_EQ(shown.size(), 2);
}

TEST_F(GatewayTest, APageThatHasGoneHearsNothing) {
  {
    Page page;
    link.setSocketAgent(page);
    link.onConnectGateway();
  }
  EXPECT_TRUE(run.until([&] { return link.isService(); }));
  run.pass(1);
}

TEST_F(GatewayTest, AStationsNoticesComeOnceFromTheWeb) {
  int told = 0;
  ServerNotify.serverNotifyChange = life.bind([&](const StationNotify& notify) { told += notify.info == servers.web.notices; });
  servers.luck.add("web:GameNotice.aspx:refuse*1");  // no answer is no notice: the next time asks again
  ServerNotify.updataTopNotify(2000);
  run.pass(1);
  EXPECT_EQ(told, 0);
  ServerNotify.updataTopNotify(2000);
  ASSERT_TRUE(run.until([&] { return told == 1; }));
  servers.web.close();
  ServerNotify.updataTopNotify(2000);
  EXPECT_EQ(told, 2);
}

TEST(Notices, ColoursBelongToTheNextWords) {
  using Pieces = std::vector<NoticePiece>;
  struct {
    const char* text;
    Pieces pieces;
  } cases[] = {
      {"0xFF0000#甲#乙", {{0xFF0000, "甲"}, {{}, "乙"}}},
      {"0xFF0000#123", {{0xFF0000, "123"}}},
      {"#甲##乙#", {{{}, "甲"}, {{}, "乙"}}},
      {"甲#255", {{{}, "甲"}}},
      {"", {}},
  };
  for (auto& c : cases) EXPECT_EQ(noticePieces(c.text), c.pieces) << c.text;
}

TEST(Notices, APushedOneGoesAfterItsThirdShowing) {
  ServerNotify = {};
  ServerNotify.addPushNotify({});
  ServerNotify.addPushNotify({});
  int first = ServerNotify.ListPushNotify[0].id;
  EXPECT_FALSE(ServerNotify.pushDataShowed(first));
  EXPECT_FALSE(ServerNotify.pushDataShowed(first));
  EXPECT_TRUE(ServerNotify.pushDataShowed(first));
  EXPECT_FALSE(ServerNotify.pushDataShowed(first));
  EXPECT_EQ(ServerNotify.ListPushNotify.size(), 1U);
}
