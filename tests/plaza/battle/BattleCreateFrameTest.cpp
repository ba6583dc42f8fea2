// The private-room link against gateways that answer with given bytes.
#include "plaza/battle/BattleCreateFrame.h"

#include "tests/support/ServerLinks.h"

namespace {

constexpr auto Battle = df::MDM_GA_BATTLE_SERVICE;

// A gateway that notes the questions it gets and plays back prepared answers. Given answers, it
// sends them and keeps the link open, so a list without a final answer looks like a server that
// falls silent; given none, it closes the link.
struct ScriptedGateway : Service {
  std::vector<CCmd_Data> heard, answers;  // without answers it hangs up
  explicit ScriptedGateway(Misfortunes& luck) : Service(luck, 1) {
    // The four requests share one handler, so a test can prepare answers without caring which of
    // them the frame will send.
    for (unsigned sub : {100, 110, 112, 113})
      on(Battle, sub, "table", [this](Peer& peer, const CCmd_Data& question) {
        heard.push_back(question);
        for (auto& answer : answers) peer.tell(answer);
        if (answers.empty()) peer.close();
      });
    // The frame finds its gateways through this shared list, so constructing one is enough to
    // offer it.
    ServerManage.TeaHouseServer.push_back({1, open("scripted"), "127.0.0.1"});
  }
};

TH_TableInfo table(uint32_t number) {
  TH_TableInfo info;
  info.dwMappedNum = number;
  return info;
}

// Members are built in this order, which puts the gateway called first at the head of the list
// before the frame exists.
struct BattleCreateFrameTest : ServerLinks {
  ScriptedGateway first{servers.luck}, second{servers.luck};
  BattleCreateFrame frame{told()};
  BattleCreateFrameTest() { knownPlayer(); }
};

}  // namespace

TEST_F(BattleCreateFrameTest, ACreatedTableBecomesTheCurrentOneAndItsPriceIsTaken) {
  // The first answer has sub-command 200 like the created table, but under another main command.
  // It must be passed over, or the creation would end without a table.
  first.answers = {{df::MDM_GA_GROUP_SERVICE, 200}, {2, 104, TH_WealthUpdate{7, 9}}, {Battle, 200, table(123456)}};
  frame.onNCreateTable({.wKindID = 57, .cbOptionCount = 2, .cbGameOption = {1, 3}}, 0);
  EXPECT_EQ(next().code, 100);
  // The options close the request behind 176 bytes of other fields. Only the two counted by
  // cbOptionCount are sent, not the whole array.
  EXPECT_EQ(first.heard.at(0).body.substr(176), "\1\3");
  EXPECT_EQ(std::pair(GlobalUserItem.lUserIngot, GlobalUserItem.lUserRoomCard), std::pair(int64_t(7), int64_t(9)));
  EXPECT_EQ(ServerManage.recentBattleMap(), 123456U);
  EXPECT_FALSE(frame.isSocketServer());
  // The current table is remembered for a limited time, and after 7200 seconds it reads as 0,
  // meaning none.
  run.pass(7200);
  EXPECT_EQ(ServerManage.recentBattleMap(), 0U);
}

TEST_F(BattleCreateFrameTest, EachGatewayIsTriedOnceAndOneFailureIsReported) {
  // The first gateway has no answers and hangs up, so the reply must come from the second, which
  // gets the very same question.
  second.answers = {{Battle, 200, table(123456)}};
  frame.onQueryTable(df::QUERY_KIND_NUMBER, 123456);
  EXPECT_EQ(next().code, 102);
  EXPECT_EQ(second.heard.at(0).body, first.heard.at(0).body);

  second.answers.clear();
  frame.onQueryTable(df::QUERY_KIND_NUMBER, 123456);
  EXPECT_EQ(next().message, "与服务器连接失败，请重试。");
  // Two queries to two gateways make four questions; a fifth would mean that a gateway was tried
  // again. The "silence" that follows shows that the failure was told once and not per gateway.
  EXPECT_EQ(first.heard.size() + second.heard.size(), 4U);
  EXPECT_EQ(next().message, "silence");

  ServerManage.TeaHouseServer.clear();
  frame.onQueryTable(df::QUERY_KIND_NUMBER, 123456);
  EXPECT_EQ(next().message, "找不到服务器！");
}

TEST_F(BattleCreateFrameTest, ACreationThatStopsInMidAnswerEndsAndIsNotRepeated) {
  // The wealth arrives but the table never does, and the link stays open, so the wait ends by
  // timeout. The room may already exist on the server by then, and asking the second gateway could
  // open another.
  first.answers = {{2, 104, TH_WealthUpdate{7, 9}}};
  frame.onNCreateTable({}, 0);
  EXPECT_EQ(next().error, BaseFrame::ERROR_SOCKET_TIMEOUT);
  EXPECT_TRUE(second.heard.empty());
}

TEST_F(BattleCreateFrameTest, OwnTablesComeWithTheirProgressAndLaterTheirUsers) {
  tagTableUserItem user{0, 1, 5, 5, 0, "半夏"};
  // Five surplus bytes follow the last record. The reader has to stop at the last whole record and
  // not reject the list or invent a third.
  auto progress = bytesOf(std::vector<TH_TableParam>{{111111, 2, 0, {user}}, {222222, 0, 0, {}}}) + "spare";
  first.answers = {{Battle, 201, TH_TableList{{table(111111), table(222222)}}}, {Battle, 204, progress}};
  frame.onQueryTable(df::QUERY_KIND_USERID, 1);
  EXPECT_EQ(next().code, 1);
  ASSERT_EQ(ServerManage.battleParamList.size(), 2U);
  EXPECT_EQ(ServerManage.battleParamList[0].users.at(0).szNickName, "半夏");

  // Number 999999 belongs to no table in the list, so its users are dropped although the answer is
  // still reported with code 106. Number 222222 then fills the second entry.
  for (uint32_t room : {999999, 222222}) {
    first.answers = {{Battle, 205, TH_TableUserList{room, {user, user}}}};
    frame.onQueryTableUserList(57, room);
    EXPECT_EQ(next().code, 106);
    EXPECT_EQ(ServerManage.battleParamList[1].users.size(), room == 222222 ? 2U : 0U);
  }
}

TEST_F(BattleCreateFrameTest, AGatewayIsNeverTakenForTheLogOnServer) {
  // The wealth comes from the log-on server's accounts, while the dismissal after it goes to a
  // gateway. The log-on port must be unchanged when both are done, or later log-ons would go to
  // the wrong address.
  frame.onFlushWealth();
  EXPECT_EQ(next().code, 101);
  EXPECT_EQ(GlobalUserItem.lUserScore, servers.accounts.byName("qinglan")->lUserScore);
  first.answers = {{Battle, 206, TH_DismissResult{0, std::string("游戏已开始")}}};
  frame.onDismissTable(57, 123456);
  auto refusal = next();
  EXPECT_EQ(std::pair(refusal.code, refusal.message), std::pair(-1, std::string("游戏已开始")));
  EXPECT_EQ(df::LOGONPORT, servers.logonPort);
}
