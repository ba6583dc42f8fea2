#include "client/Profile.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/DistributeLayer.h"
#include "plaza/media/view/HeadImage.h"
#include "plaza/room/DismissLink.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/table/view/SysExitGameLayer.h"
#include "tests/support/BadLine.h"
#include "tests/support/EmptyPages.h"
#include "tests/support/ServerLinks.h"
#include "tests/support/Talk.h"
#include "tools/evening/Nodes.h"

namespace {
struct TestTable : Node, TableView {
  void exitClean() override {}
  void resetGameView() override { ++resets; }
  int resets = 0;
};

// The smallest game there is. It plays against the practice room's own mahjong without understanding it.
struct TestGame : GameModel {
  using GameModel::GameModel;
  TableView* onCreateView() override { return &add<TestTable>(); }
  void onEventSceneMessage(uint16_t, const CCmd_Data&) override { ++scenes; }
  void onEventGameMessage(const CCmd_Data& message) override { heard.push_back(message.sub); }
  void onUpdateUser() override { ++updates; }
  std::optional<int> getDismissCount() const override { return votes; }
  void onQueryExitGame() override { onExitGame("再见"); }
  bool onEventGameClockInfo(uint16_t chair, int seconds, int id) override {
    ticks.push_back(std::to_string(chair) + ":" + std::to_string(seconds) + ":" + std::to_string(id));
    if (id == 2 && !seconds) setGameClock(0, 3, 3);
    return id == 3 && seconds == 1;
  }
  bool heardOf(uint16_t sub) const { return std::ranges::find(heard, sub) != heard.end(); }
  TestTable& table() { return static_cast<TestTable&>(*m_GameView); }
  int scenes = 0, updates = 0;
  std::optional<int> votes;
  std::vector<std::string> ticks;
  std::vector<uint16_t> heard;
};

struct RoomTest : ServerLinks {
  static constexpr int Kind = 57;
  static constexpr char Elsewhere[] = "您的帐号已在其他地方登录！";
  EmptyPages around{SCENE_LOGON, SCENE_GAMELIST, SCENE_ROOMLIST};
  GameMaker game = findGame(Kind) ? *findGame(Kind) : GameMaker{};
  ClientScene& scene;
  GameFrameEngine& frame;

  RoomTest() : scene(run.show<ClientScene>()), frame(scene.gameFrame()) {
    registerGame<TestGame>(Kind);
    logOn();
    scene.onChangeView(SCENE_LOGON);
    scene.onChangeView(SCENE_ROOMLIST);
  }
  ~RoomTest() override { registerGame(Kind, game); }
  bool enter(int room) {
    ServerManage.nCurServerID = 5700 + room;
    scene.showPopWait({.cancel = scene.bind([this] { frame.onStopWorking(); }), .delay = 2});
    return frame.setKindInfo(Kind, 1).onLogonRoom();
  }
  bool plays() {  // to the start of a hand
    table()->userReady();
    return run.until([&] { return table()->heardOf(cmd::SUB_S_GAME_START); });
  }
  TestGame* table() { return dynamic_cast<TestGame*>(scene.getCurScene()); }
  bool seated(int scenes = 1) {
    return run.until([&] { return table() && table()->scenes >= scenes; }, 60);
  }
  bool backInList(double limit = 200) {
    return run.until([&] { return scene.shows(df::SCENE_ROOMLIST) && !scene.isWaiting(); }, limit);
  }
};
}  // namespace

TEST_F(RoomTest, LeadsToATableSpeaksBothWaysAndBack) {
  ASSERT_TRUE(enter(1));
  ASSERT_TRUE(seated());
  EXPECT_FALSE(scene.isWaiting());
  EXPECT_EQ(table()->getRoomName(), "新手场");
  EXPECT_EQ(table()->getMeUserItem()->szNickName, "青岚");
  EXPECT_EQ(table()->getClientUserItem(2), table()->getMeUserItem());
  ASSERT_TRUE(plays());
  table()->sendSocketData(cmd::SUB_C_TRUSTEE, cmd::TrusteeRequest{1});
  ASSERT_TRUE(run.until([&] { return table()->heardOf(cmd::SUB_S_TRUSTEE); }));
  run.stage.keyBack();
  EXPECT_TRUE(backInList());
  run.pass(.6);
  EXPECT_TRUE(run.sees("再见"));
  EXPECT_FALSE(frame.isSocketServer());
}

TEST_F(RoomTest, FindsItsWayBackToTheTableThroughAnAgent) {
  auto& agents = servers.house.roomAgents[0].agents;
  agents.insert(agents.begin(), {1, 1});  // nobody listens at the first
  ASSERT_TRUE(enter(1) && seated());
  ASSERT_TRUE(plays());
  auto* page = table();
  servers.luck.add("logon:agents:slow");
  servers.room(1).drop();
  ASSERT_TRUE(sees("重连中..."));
  EXPECT_FALSE(frame.isSocketServer());
  page->sendSocketData(cmd::SUB_C_TRUSTEE, cmd::TrusteeRequest{1});  // the game's clock knows nothing of it
  ASSERT_TRUE(seated(2));
  EXPECT_EQ(table(), page);
  EXPECT_EQ(page->table().resets, 1);
  EXPECT_EQ(page->getMeUserItem()->cbUserStatus, df::US_PLAYING);
  EXPECT_FALSE(scene.isWaiting());
}

TEST_F(RoomTest, AHandOutlivesHalfAMinuteWithoutANetwork) {
  ASSERT_TRUE(enter(1) && seated() && plays());
  for (double seconds : {30, 2, 30}) {
    int scenes = table()->scenes;
    {
      NoNetwork gone;
      servers.room(1).drop();
      run.pass(seconds);
      EXPECT_TRUE(run.sees("重连中..."));
    }
    run.pass(.5);
    ASSERT_TRUE(table() && table()->scenes == scenes + 1) << seconds;
  }
}

TEST_F(RoomTest, ADeadLineIsNoticedBehindAnAgentThatStillAcknowledges) {
  auto& room = ServerManage.roomlist[Kind][1];  // the first one with a server
  Relay relay;
  room.wServerPort = relay.doorTo(room.wServerPort);
  ASSERT_TRUE(enter(1) && seated() && plays());
  servers.luck.add("logon:agents:slow");
  relay.holds = true;
  relay.rate = 1e6, relay.delay = 60;  // so the room still has the old line when the phone is back
  EXPECT_TRUE(sees("重连中...", 15));
  ASSERT_TRUE(seated(2));
  EXPECT_EQ(table()->getMeUserItem()->cbUserStatus, df::US_PLAYING);
  relay.release();
  EXPECT_TRUE(!sees(Elsewhere, 5) && frame.isSocketServer());
}

TEST_F(RoomTest, TheLastPhoneKeepsTheSeatAndTheOtherIsToldWhy) {
  ASSERT_TRUE(enter(1) && seated() && plays());
  Talk other(run, ServerManage.roomlist[Kind][1].wServerPort, ::enter(*servers.accounts.byName("qinglan")));
  EXPECT_TRUE(sees(Elsewhere));
  run.pass(30);
  EXPECT_FALSE(other.lost || other.find(df::MDM_CM_SYSTEM, df::SUB_CM_SYSTEM_MESSAGE) || frame.isSocketServer());
  run.tap(SysExitGameLayer::BT_CONFIRM);
  EXPECT_TRUE(backInList(1));
  EXPECT_FALSE(other.lost);
}

TEST_F(RoomTest, ALogOnThatComesLateDoesNotPutThePlayerOutOfTheRoom) {
  Relay relay;
  relay.takeAll();
  relay.rate = 1e6, relay.delay = 6;
  ASSERT_TRUE(enter(1) && run.until([&] { return log.find("awaits the log-on") != log.npos; }));
  run.pass(.1);
  frame.onStopWorking();  // he has closed the wait, and tries again
  run.pass(.1);
  relay.delay = 0;
  ASSERT_TRUE(enter(1) && seated());
  EXPECT_FALSE(sees(Elsewhere, 10));
  EXPECT_EQ(table()->scenes, 1) << "the line was cut";
}

TEST_F(RoomTest, AQuietTableKeepsItsLine) {
  ASSERT_TRUE(enter(1) && seated());
  run.stage.turn(run.stage.now() + 60);  // the phone slept, and its clock leaps
  run.pass(3600);
  EXPECT_EQ(table()->scenes, 1);
}

TEST_F(RoomTest, OnlyARefusalOfWhatThePlayerAskedForIsShown) {
  ASSERT_TRUE(enter(1) && seated());
  table()->onEventQuestFailure("没有问过");
  EXPECT_FALSE(sees("没有问过", 1));
  servers.luck.add("room:ready:refuse");
  table()->userReady();
  EXPECT_TRUE(sees("房间维护中，请稍后再试。", 1));
}

TEST_F(RoomTest, WhoeverIsReadyAlreadyAwaitsNoAnswer) {
  ASSERT_TRUE(enter(1) && seated() && plays());
  servers.luck.add("room:ready:silent");
  table()->userReady();
  run.pass(25);
  EXPECT_EQ(table()->scenes, 1);
}

TEST_F(RoomTest, LeavesWithWordsWhenNothingAnswersAnyMore) {
  ASSERT_TRUE(enter(1) && seated());
  for (auto door : {"room1", "agent1"}) servers.room(1).shut(door);
  servers.room(1).drop();
  EXPECT_TRUE(backInList());
  EXPECT_TRUE(sees("当前网络连接失败，请您检查网络状态或尝试重新登录。", 1));
}

TEST_F(RoomTest, ALineLostAgainAndAgainLeavesTheWayOutOpen) {
  ASSERT_TRUE(enter(1) && seated());
  servers.luck.add("logon:agents:slow");
  servers.room(1).drop();
  ASSERT_TRUE(seated(2));
  servers.luck.add("agent1:enter:silent");
  servers.room(1).drop();
  ASSERT_TRUE(run.until([&] { return run.tap(PopWaitEx::BT_CLOSE); }, 1));
  EXPECT_TRUE(backInList(1));
  EXPECT_EQ(BaseFrame::TIME_OVER, 20);  // the next room is given its time
}

TEST_F(RoomTest, TriesRoomsAlikeThenSaysWhyNot) {
  servers.luck.add("room2:enter:refuse");
  ASSERT_TRUE(enter(2) && seated());
  EXPECT_EQ(table()->getRoomName(), "初级场二");
  table()->onExitGame();
  GlobalUserItem.wLockServerID = 5702;  // a hand still runs there: no other room will do
  ASSERT_TRUE(enter(2));
  EXPECT_TRUE(backInList());
  EXPECT_TRUE(sees("房间维护中，请稍后再试。", 1));
  run.pass(2);
  servers.luck.add("room3:enter:refuse");
  ASSERT_TRUE(enter(2));
  EXPECT_TRUE(backInList());
  EXPECT_TRUE(sees("房间维护中，请稍后再试。", 1));
}

TEST_F(RoomTest, TheRoomThatWasAskedForLastCounts) {
  servers.luck.add("logon:agents:slow");
  servers.room(1).shut("room1");
  enter(1);
  run.pass(.1);  // another way into it is being sought
  ASSERT_TRUE(enter(2) && seated());
  EXPECT_EQ(table()->getRoomName(), "初级场一");
}

TEST_F(RoomTest, AllottedTablesAreWaitedFor) {
  ASSERT_TRUE(enter(8));
  ASSERT_TRUE(run.until([&] { return scene.isDistributing(); }));
  EXPECT_FALSE(scene.isWaiting());
  run.pass(1.1);
  EXPECT_TRUE(run.sees("00:01"));
  run.stage.keyBack();
  ASSERT_TRUE(seated());
  EXPECT_FALSE(scene.isDistributing() || scene.isWaiting());
  table()->changeDesk();
  ASSERT_TRUE(seated(2));
  table()->onExitGame();

  auto waits = [&] { return scene.isDistributing(); };
  ASSERT_TRUE(enter(8) && run.until(waits));
  for (auto door : {"room8:silent", "agent8:silent"}) servers.luck.add(door);
  servers.room(8).drop();
  EXPECT_TRUE(sees("当前匹配不到合适的玩家，请重试。", 60));
  servers.luck.lift();

  auto& rooms = ServerManage.roomlist[Kind];  // another room that allots tables must not be tried when the player has left
  rooms.push_back(servers.room(8).item);
  rooms.back().wServerID = 9999;
  ASSERT_TRUE(enter(8));
  ASSERT_TRUE(run.until(waits));
  EXPECT_TRUE(run.tap(DistributeLayer::BT_LEAVE));
  EXPECT_FALSE(scene.isDistributing() || frame.isSocketServer());

  ASSERT_TRUE(enter(8) && run.until(waits));  // but when the room has no table for him after all
  for (auto luck : {"agent8:sit:refuse*1", "room8:enter:slow"}) servers.luck.add(luck);
  servers.room(8).drop();
  ASSERT_TRUE(run.until([&] { return scene.isWaiting(); }));
  ASSERT_TRUE(run.until(waits));
  EXPECT_EQ(ServerManage.nCurServerID, 9999);
}

TEST_F(RoomTest, ALineThatEndsOutOfSightIsFoundAgainOnTheReturn) {
  auto platform = std::exchange(appdf.platform, Platform::Android);
  ASSERT_TRUE(enter(1) && seated());
  frame.onBackGround(true);
  run.pass(119);
  EXPECT_TRUE(frame.isSocketServer());
  run.pass(20);
  EXPECT_FALSE(frame.isSocketServer());
  auto coins = servers.accounts.byID(GlobalUserItem.dwUserID)->lUserScore -= 110;  // a hand has ended without him
  frame.onBackGround(false);
  EXPECT_TRUE(seated(2));
  EXPECT_EQ(GlobalUserItem.lUserScore, coins);
  appdf.platform = platform;
}

TEST_F(RoomTest, AClosedTableCanBeLookedAtOnceMore) {
  ASSERT_TRUE(enter(1) && seated());
  servers.luck.add("room:change:silent");
  table()->changeDesk();
  servers.room(1).dismiss("房间即将维护");
  ASSERT_TRUE(sees("房间即将维护"));
  run.tap(SysExitGameLayer::BT_CLOSE);
  EXPECT_FALSE(run.sees("房间即将维护"));
  run.tap(Middle.pos);
  EXPECT_TRUE(run.sees("房间即将维护"));
  run.tap(SysExitGameLayer::BT_CONFIRM);
  EXPECT_TRUE(backInList(1));
}

TEST_F(RoomTest, TheRoomsWordsAreShownAsTheyAsk) {
  ASSERT_TRUE(enter(1) && seated());
  struct Case {
    uint16_t type;
    bool seen, dialog;
  };
  for (auto [type, seen, dialog] : std::initializer_list<Case>{{df::SMT_DIALOG, true, true},
                                                               {df::SMT_RUNNING, true, false},
                                                               {0x0002, false, false},
                                                               {df::SMT_CLOSE_LINK | df::SMT_RUNNING, true, true}}) {
    SCOPED_TRACE(type);
    servers.room(1).dismiss("公告", type);
    EXPECT_EQ(sees("公告", 1), seen);
    EXPECT_EQ(run.tap(AlertLayer::BT_CLOSE), dialog);
    run.pass(3);
    EXPECT_TRUE(table() && !run.sees("公告"));
  }
}

TEST_F(RoomTest, NoRoomGoesOnBehindAnotherPage) {
  ASSERT_TRUE(enter(1) && seated());
  scene.onChangeToDstView(SCENE_GAMELIST);  // nor behind any other
  EXPECT_FALSE(frame.isSocketServer() || frame.getViewFrame());
  ASSERT_TRUE(enter(1));
  scene.onChangeView(SCENE_ROOMLIST);
  scene.onChangeToDstView(SCENE_LOGON);
  run.pass(30);
  EXPECT_EQ(scene.getCurSceneTag(), SCENE_LOGON.id);
}

TEST_F(RoomTest, AnotherTableIsAskedForOnceAndWithPatience) {
  ASSERT_TRUE(enter(1) && seated());
  table()->changeDesk();
  EXPECT_TRUE(scene.isWaiting());
  ASSERT_TRUE(seated(2));
  EXPECT_EQ(table()->table().resets, 2);  // when the old one is left and when the new one is taken
  run.pass(.1);
  table()->changeDesk();
  EXPECT_TRUE(sees("亲，换的太频繁啦！", 1));
  run.pass(2);
  run.wall -= 3600;  // the phone's clock is set back
  servers.luck.add("room:change:refuse");
  table()->changeDesk();
  EXPECT_TRUE(sees("房间维护中，请稍后再试。", 1));
  EXPECT_FALSE(scene.isWaiting());
  run.pass(2);
  servers.luck.lift();
  servers.luck.add("room:change:silent");
  for (int scenes : {3, 4}) {
    table()->changeDesk();
    EXPECT_TRUE(scene.isWaiting());
    auto& me = *servers.room(1).user(GlobalUserItem.dwUserID);
    if (scenes == 4) me.table->standUp(me);  // and no other table follows
    ASSERT_TRUE(seated(scenes));             // a deaf line is a lost one
    EXPECT_FALSE(scene.isWaiting());
  }
}

TEST_F(RoomTest, PrivateTablesAreReachedDirectlyOrThroughAgents) {
  ASSERT_TRUE(enter(2) && seated());
  table()->onExitGame();
  ServerManage.nCurServerID.reset();
  EXPECT_FALSE(frame.onLogonBattleRoom());
  EXPECT_TRUE(sees("获取房间信息失败！", 1));
  ServerManage.nCurServerID = 5701;
  ServerManage.szServerDomain = "127.0.0.1";
  ServerManage.wServerPort = servers.house.rooms[0].wServerPort;
  servers.luck.add("room1:enter:drop");
  ASSERT_TRUE(frame.onLogonBattleRoom() && seated());
  EXPECT_EQ(table()->getRoomName(), "约战房");
  frame.onChangeBattleRoom(true);
  ASSERT_TRUE(seated(2));
  frame.onChangeBattleRoom(false);
  table()->sendSocketData(cmd::SUB_C_TRUSTEE, cmd::TrusteeRequest{1});
  run.pass(1);
  EXPECT_TRUE(table() && !frame.isSocketServer());
  frame.onExitRoom();
  run.pass(5);
  EXPECT_FALSE(frame.isSocketServer());
  EXPECT_EQ(scene.getCurSceneTag(), SCENE_GAMELIST.id);
}

TEST_F(RoomTest, TheClockCountsForOneAtATime) {
  ASSERT_TRUE(enter(1) && seated());
  auto& game = *table();
  game.setGameClock(0, 1, 5);
  run.pass(.5);
  game.setGameClock(1, 2, 2);
  run.pass(4);
  EXPECT_EQ(game.ticks, (std::vector<std::string>{"1:1:2", "1:0:2", "0:2:3", "0:1:3"}));
  EXPECT_EQ(game.getClockViewID(), df::INVALID_CHAIR);
  game.setGameClock(0, 1, 5);
  game.onCleanGame();
  run.pass(2);
  EXPECT_EQ(game.ticks.size(), 4u);
}

TEST_F(RoomTest, AGameMayAskWhoSomebodyIsAndSayHowManyVote) {
  ASSERT_TRUE(enter(1) && seated());
  auto* other = table()->getUserItem(table()->getMeChairID() ? 0 : 1);
  ASSERT_TRUE(other);
  run.pass(3);  // everybody has arrived
  int before = table()->updates;
  ASSERT_TRUE(frame.queryUserInfoID(other->dwUserID, frame.getTableID()));
  EXPECT_TRUE(run.until([&] { return table()->updates > before; }, 1));
  for (auto [votes, seen] : {std::pair(std::optional<int>(), 4u), {2, 2u}}) {
    table()->votes = votes;
    frame.tell(&DismissEvents::onEventDismissNotify, DismissNotify{1, 60, 2}, DismissStates());
    EXPECT_EQ(seenNodes<HeadImage>(*table()).size(), seen);
  }
}

// Whatever the room does, the player gets to a table or back to the list, or can close what he waits under.
TEST_F(RoomTest, SurvivesBadLuckAtEveryStep) {
  for (std::string luck : {"enter:silent", "enter:drop", "enter:outdated", "enter:slow", "table:silent", "table:drop", "garbage",
                           "noise", "cut", "cut@2", "cut@4", "cut@6", "garbage@1", "garbage@3", "garbage@5", "garbage@8"}) {
    SCOPED_TRACE(luck);
    servers.luck.lift();
    for (std::string door : {"room", "agent"}) servers.luck.add(door + ":" + luck);
    enter(1);
    auto free = [&] { return !scene.isWaiting() || run.find(PopWaitEx::BT_CLOSE); };
    run.pass(40);
    EXPECT_TRUE(run.until(free, 5));
    servers.luck.lift();
    frame.onExitRoom();
    frame.onStopWorking();
    EXPECT_TRUE(backInList());
    ASSERT_TRUE(enter(1) && seated());
    table()->onExitGame();
    EXPECT_TRUE(backInList());
  }
}

TEST_F(RoomTest, TheMahjongTableBearsWhateverTheRoomSays) {
  registerGame(Kind, game);
  for (std::string luck : {"garbage@8", "garbage@12", "garbage@18", "garbage@27", "garbage@40", "twisted@3", "twisted@8",
                           "twisted@12", "twisted@18", "twisted@27", "twisted@40"}) {
    servers.luck.lift();
    servers.luck.add("room:" + luck);
    enter(1);
    run.pass(8);
    if (auto* page = dynamic_cast<GameModel*>(scene.getCurScene())) page->userReady();
    run.pass(40);
    frame.onExitRoom();
    frame.onStopWorking();
    EXPECT_TRUE(backInList()) << luck;
  }
}
