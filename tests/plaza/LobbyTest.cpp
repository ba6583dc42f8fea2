// The lobby's main road by touch, against the practice servers, and what may happen on the way.
#include "plaza/account/BankFrame.h"
#include "plaza/home/HomeRules.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/link/ServerNotify.h"
#include "plaza/lobby/LaunchLink.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/notice/NoticeRoll.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/roomlist/view/RoomListLayer.h"
#include "tests/support/InstalledGame.h"
#include "tests/support/ServerLinks.h"
#include "tests/support/SimulatedPhone.h"

namespace {

struct LobbyTest : ServerLinks {
  ClientScene* scene = nullptr;

  LobbyTest() {
    use("ios");
    installGame();
    std::erase_if(servers.house.rooms, [](auto& room) { return !room.wServerID; });  // nobody is behind that one
    scene = &run.show<ClientScene>();
  }
  bool shows(SceneTag<> tag, double limit = 20) {
    return run.until([&] { return isOn(tag) && scene->getCurScene(); }, limit);
  }
  void logOn() {  // as the log-on page does it
    scene->onChangeView(SCENE_LOGON);
    ServerLinks::logOn();
  }
  GameListLayer& home() {
    logOn();
    scene->onChangeView(SCENE_GAMELIST);
    EXPECT_TRUE(run.until([&] { return !scene->isWaiting(); }));
    return dynamic_cast<GameListLayer&>(*scene->getCurScene());
  }
  void letTimeGo(double seconds) {  // whatever is under way comes to its end
    run.until([] { return false; }, seconds);
  }
  bool isOn(SceneTag<> tag) const { return scene->shows(tag.id); }
};

}  // namespace

TEST_F(LobbyTest, FromTheLogonToATableAndBack) {
  scene->onChangeView(SCENE_LOGON);
  run.pass(.5);
  run.tap(LogonModeView::CBT_AGREE);
  ASSERT_TRUE(run.tap(LogonModeView::BT_BY_ACCOUNT));
  run.pass(.4);
  ASSERT_TRUE(run.tap("请输入您的帐号"));
  run.type("qinglan");
  run.stage.press(Key::Return);
  run.type("qinglan123");
  run.stage.press(Key::Return);
  ASSERT_TRUE(shows(SCENE_GAMELIST));
  EXPECT_TRUE(run.sees("青岚"));
  run.pass(.1);
  ASSERT_TRUE(run.tap("连环扣"));
  ASSERT_TRUE(shows(SCENE_ROOMLIST));
  run.pass(.1);
  EXPECT_TRUE(run.sees("V.i 1.11 1.1 0.0 57.2.1"));
  ASSERT_TRUE(run.tap(Point{150, 400}));
  ASSERT_TRUE(shows(SCENE_GAME));
  scene->gameFrame().onExitRoom();
  ASSERT_TRUE(shows(SCENE_ROOMLIST));
  run.pass(.1);
  ASSERT_TRUE(run.tap(RoomListLayer::BT_RULE));
  run.stage.keyBack();  // closes the rules alone
  EXPECT_TRUE(isOn(SCENE_ROOMLIST));
  run.stage.keyBack();
  EXPECT_TRUE(shows(SCENE_GAMELIST));
  run.pass(.1);
  run.stage.keyBack();
  EXPECT_TRUE(shows(SCENE_LOGON));
  EXPECT_FALSE(scene->gateway().isSocketServer());
}

TEST_F(LobbyTest, APageThatIsLeftHearsNoAnswer) {
  home();
  ServerManage.roomlist.clear();
  servers.luck.add("logon:rooms:slow");
  ASSERT_TRUE(run.tap(GameColumn::GAME_TAG + 57));
  run.pass(.5);
  EXPECT_TRUE(scene->isWaiting());
  scene->onChangeView(SCENE_SYSTEM);  // a link from outside does that under any wait layer
  letTimeGo(10);
  EXPECT_TRUE(isOn(SCENE_SYSTEM));
  EXPECT_TRUE(ServerManage.roomlist.empty());
}

// Opened, touched all over while the servers are slow, and left in the middle of whatever that began.
TEST_F(LobbyTest, EveryPageMayBeLeftAtAnyTime) {
  home();
  struct Elsewhere : Page {
    explicit Elsewhere(ClientScene&) {}
  };
  constexpr SceneTag<> elsewhere{900};
  ClientScene::registerPage<Elsewhere>(elsewhere);
  for (auto server : {"logon:slow", "web:slow"}) servers.luck.add(server);
  for (auto& [tag, make] : std::map(ClientScene::pages())) {
    if (tag == df::SCENE_GAME || tag > df::SCENE_MATCH) continue;
    SCOPED_TRACE(tag);
    for (int i = 0; i < 24; ++i) {
      scene->onChangeView(SceneTag<>{tag});
      run.pass(.1);
      run.tap(Point{40. + 1250 * (i * 7 % 24) / 24, 40. + 670 * (i * 11 % 24) / 24});
      scene->onChangeToDstView(elsewhere);
      run.pass(.1);
      ASSERT_TRUE(isOn(elsewhere));
    }
    letTimeGo(10);
    EXPECT_TRUE(isOn(elsewhere));
    EXPECT_EQ(log.find("ended"), log.npos);
  }
}

TEST_F(LobbyTest, APageAtRestSleeps) {
  home();
  for (auto tag : {SCENE_ROOMLIST, SCENE_SYSTEM, SCENE_SERVICE}) {
    scene->onChangeView(tag);
    run.pass(3);
    EXPECT_FALSE(run.stage.agenda.moving()) << tag.id;
  }
}

TEST_F(LobbyTest, TheLogonPageEndsARunningGame) {
  home();
  scene->onChangeView(SCENE_ROOMLIST);
  run.pass(.1);
  ASSERT_TRUE(run.tap(RoomListLayer::BT_FAST_ENTER));
  ASSERT_TRUE(shows(SCENE_GAME));
  scene->OnTimeExitGame(59);
  EXPECT_FALSE(run.sees("今日游戏时长已用完！"));
  scene->OnTimeExitGame(60);
  ASSERT_TRUE(run.tap(AlertLayer::BT_CONFIRM));
  ASSERT_TRUE(shows(SCENE_LOGON));
  EXPECT_FALSE(scene->gameFrame().isSocketServer());
  EXPECT_EQ(scene->gameFrame().getViewFrame(), nullptr);
  letTimeGo(60);
  EXPECT_TRUE(isOn(SCENE_LOGON));
}

TEST_F(LobbyTest, AGameTakenOffTheListLocksNobody) {
  home();
  GameListInfo.INFO[0].show = false;  // a reload broke off before the column was built anew
  ASSERT_TRUE(run.tap(GameColumn::GAME_TAG + 57));
  run.pass(1);
  EXPECT_TRUE(run.sees("更多游戏，敬请期待！"));
  EXPECT_FALSE(scene->isWaiting());
}

TEST_F(LobbyTest, WhoLostHisCoinsStillReturnsToHisHand) {
  logOn();
  auto& room = *ServerManage.GetRoomInfo(5702, 57);
  GlobalUserItem.lUserScore = room.lMinEnterScore - 1;
  GlobalUserItem.wLockServerID = room.wServerID;
  scene->onChangeView(SCENE_GAMELIST);
  ASSERT_TRUE(shows(SCENE_ROOMLIST));  // after a second
  EXPECT_TRUE(shows(SCENE_GAME));
}

TEST_F(LobbyTest, AStaleRoomListIsRenewedOrKept) {
  home();
  auto rooms = ServerManage.roomlist[57].size();
  for (bool answers : {true, false}) {
    ServerManage.roomlist[57].resize(1);
    ServerManage.lUpdateTime[57] = run.stage.now() - 601;
    if (!answers) servers.luck.add("logon:refuse");
    scene->onChangeView(SCENE_ROOMLIST);
    EXPECT_TRUE(scene->isWaiting());
    ASSERT_TRUE(run.until([&] { return !scene->isWaiting(); }, 60));
    EXPECT_EQ(ServerManage.roomlist[57].size(), answers ? rooms : 1);
    EXPECT_TRUE(run.sees("底分"));
    scene->onChangeView();
  }
}

TEST_F(LobbyTest, TheWaitLastsUntilTheLastAnswer) {
  auto& page = home();
  servers.luck.add("logon:rooms:slow");
  std::string heard;
  ask(page, [](LogonFrame& server) { server.onReLoadRoomList(57); }, [&](const FrameResult&) { heard += "rooms "; });
  ask(
      page, [](BankFrame& bank) { bank.onFlushWealth(); },
      [&](const FrameResult&) { heard += scene->isWaiting() ? "wealth, waiting; " : "wealth; "; });
  ASSERT_TRUE(run.until([&] { return !scene->isWaiting(); }, 60));
  EXPECT_EQ(heard, "wealth, waiting; rooms ");
}

TEST_F(LobbyTest, ASlowDepositKeepsItsTimeBesideAnUnseenQuestionInTrouble) {
  auto& page = home();
  for (auto trouble : {"logon:wealth:silent", "logonagent:wealth:silent"}) servers.luck.add(trouble);
  ask(page, [](BankFrame& bank) { bank.onFlushWealth(); }, [](const FrameResult&) {}, {.quiet = true});
  run.pass(21);
  servers.luck.slowness = 10;
  servers.luck.add("logon:deposit:slow");
  std::string answer;
  auto told = [&](const FrameResult& result) { answer = result.message; };
  ask(page, [](BankFrame& bank) { bank.onSaveScore(1); }, told, {.failed = told});
  run.pass(12);
  EXPECT_EQ(answer, "存款成功！");
}

TEST_F(LobbyTest, SharedWithEverybodyOnceADay) {
  home();
  EXPECT_TRUE(run.find(GameListLayer::SHARE_TIP));
  run.tap(GameListLayer::BT_SHARE);
  ASSERT_TRUE(run.tap(SharePanel::BT_TIMELINE));
  run.pass(1);
  EXPECT_TRUE(run.sees("分享成功！"));
  scene->onChangeView(SCENE_SYSTEM);
  scene->onChangeView();
  EXPECT_FALSE(run.find(GameListLayer::SHARE_TIP));
  run.tap(GameListLayer::BT_SHARE);
  run.stage.keyBack();  // closes the panel alone
  EXPECT_TRUE(isOn(SCENE_GAMELIST));
}

TEST_F(LobbyTest, AfterALongAbsenceEverythingStartsAnew) {
  home();
  run.pass(.1);
  auto away = [&](double seconds) {
    phone().background(false);
    run.stage.turn(run.stage.now() + seconds);
    run.wall += 24 * 3600;  // the phone's clock is set forward
    phone().background(true);
    return ClientScene::current() == nullptr;
  };
  EXPECT_FALSE(away(900));
  EXPECT_TRUE(away(901));
  EXPECT_FALSE(GlobalUserItem.bHasLogon);
}

TEST_F(LobbyTest, SoundComesBackAfterAnyAbsences) {
  home();
  run.pass(.1);
  VoiceControl.setVoiceAble(true);
  for (bool back : {false, true, false, true}) {
    phone().background(back);
    run.pass(.5);
  }
  run.pass(2);
  EXPECT_TRUE(VoiceControl.bVoiceAble);
}

TEST_F(LobbyTest, NoWayLeadsBackToATableThatWasLeft) {
  home();
  scene->onStartGame(57, 5701);  // the list of rooms is not below it
  ASSERT_TRUE(shows(SCENE_GAME));
  scene->gameFrame().onExitRoom();
  ASSERT_TRUE(shows(SCENE_ROOMLIST));
  run.stage.keyBack();
  EXPECT_TRUE(isOn(SCENE_GAMELIST));
}

TEST_F(LobbyTest, TheWayBackLeadsPastPagesThatNeedTheirArguments) {
  home();
  for (auto [below, page] : {std::pair(df::SCENE_BATTLE_RECORD, df::SCENE_BATTLE_SCORE),
                             {df::SCENE_MATCHLIST, df::SCENE_MATCHWAIT},
                             {df::SCENE_TEAHOUSE, df::SCENE_BATTLE_CREATE}}) {
    for (int tag : {below, page, df::SCENE_SYSTEM}) scene->onChangeView(SceneTag<>{tag});
    scene->onChangeView();
    EXPECT_EQ(scene->getCurSceneTag(), below);
    scene->onChangeToDstView(SCENE_GAMELIST);
  }
}

TEST_F(LobbyTest, FurtherTapsOnAnArrowEnterNoRoom) {
  home();
  auto& rooms = ServerManage.roomlist[57];
  auto room = rooms[0];
  rooms.clear();
  for (int cell = 1; cell <= 6; ++cell) room.lCellScore = cell, rooms.push_back(room);
  scene->onChangeView(SCENE_ROOMLIST);
  for (double x : {1298., 36.})
    for (int taps = 0; taps < 5; ++taps) {
      run.tap(Point{x, 470});
      run.pass(1);
      ASSERT_TRUE(isOn(SCENE_ROOMLIST) && !scene->isWaiting());
    }
}

TEST_F(LobbyTest, AHandThatEndsWithoutThePlayerStillReachesHisPurse) {
  home();
  auto& coins = servers.accounts.byID(GlobalUserItem.dwUserID)->lUserScore;
  auto& frame = scene->gameFrame();
  scene->onStartGame(57, 5701);
  ASSERT_TRUE(shows(SCENE_GAME));
  frame.userReady();
  ASSERT_TRUE(run.until([&] { return frame.getMeUserItem()->cbUserStatus == df::US_PLAYING; }, 60));
  frame.onExitRoom();
  ASSERT_TRUE(shows(SCENE_ROOMLIST));
  run.pass(1);
  coins -= 110;
  run.stage.keyBack();
  EXPECT_TRUE(run.until([&] { return GlobalUserItem.lUserScore == coins; }));
  run.pass(600);
  for (bool last : {false, true}) {
    log.clear();
    scene->onChangeView(SCENE_SYSTEM);
    scene->onChangeView();
    run.pass(1);
    EXPECT_EQ(log.find("Asked- logon wealth") == log.npos, last) << "no hand takes that long";
  }
}

TEST_F(LobbyTest, ALinkThatTakesTheWaitAwayEndsTheEntering) {
  home();
  servers.luck.add("room:enter:slow");
  for (const char* link : {"12345678", "123456"}) {  // a replay, a room
    scene->onStartGame(57, 5701);
    run.pass(.5);
    phone().background(false);
    device().answers["GetMapNum"] = link;
    phone().background(true);
    EXPECT_FALSE(shows(SCENE_GAME)) << link;
  }
}

TEST_F(LobbyTest, TheMarqueeShowsTheNoticesOfTheChosenStation) {
  servers.web.notices = {"他乡的消息"};
  df::STATION_ID = 2004;
  scene = &run.show<ClientScene>();
  home();
  EXPECT_TRUE(sees("他乡的消息"));
  ServerNotify.ListStationNotify[appdf.STATION_ID].info = {"本站的消息"};
  df::STATION_ID = 1;  // chosen meanwhile; nobody has asked for its notices yet
  EXPECT_EQ(stationNotices(), std::vector<std::string>{"本站的消息"});
}

TEST_F(LobbyTest, ALinkToARoomIsFollowedOnce) {
  logOn();
  device().answers["GetMapNum"] = "123456";
  scene->onChangeView(SCENE_GAMELIST);
  EXPECT_TRUE(scene->isWaiting());
  EXPECT_EQ(ServerManage.dwCurMappedNum, 123456u);
  EXPECT_EQ(pendingLaunchLink().kind, LaunchLink::None);
  run.pass(1.1);
  EXPECT_FALSE(scene->isWaiting());
  scene->onStartGame(57, 5701);
  ASSERT_TRUE(shows(SCENE_GAME));
  phone().background(false);
  device().answers["GetMapNum"] = "123456";
  phone().background(true);
  EXPECT_EQ(pendingLaunchLink().kind, LaunchLink::Room);  // a public table is not that room
}

TEST(HomeRules, ManyGamesMoveToTheirOwnPage) {
  using List = std::vector<int>;
  constexpr int More = home::MoreGames;
  struct {
    int games;
    bool page;
    int station;
    List rows;
  } cases[] = {{0, false, 2000, {More}},      {1, true, 2000, {1, More}},     {2, false, 2000, {1, 2}},
               {3, true, 2000, {1, 2, 3}},    {4, false, 2000, {1, 2, 3, 4}}, {4, true, 2000, {More}},
               {4, true, 1000, {1, 2, More}}, {4, true, 2004, {2, 3, More}}};
  for (auto& c : cases) {
    GameListInfo = {};
    for (int kind = 1; kind <= c.games; ++kind) GameListInfo.INFO.push_back({.id = kind, .show = true});
    GameListInfo.INFO.push_back({.id = 9, .show = true, .disableNormal = true});
    GameListInfo.STATION_GAME[2004] = {2, 3, 4};
    df::MoreGameSupport = c.page;
    df::STATION_ID = c.station;
    EXPECT_EQ(home::gameColumn(), c.rows) << c.games << " games";
  }
}

TEST(HomeRules, ClubsAreOfferedByStationWhenThereIsSuchATable) {
  df::TeaHouseVersion = "1.00";
  df::STATION_ID = 2004;
  EXPECT_TRUE(home::offersClubs());
  df::TeaHouseConfig = {{2000, true}};
  EXPECT_FALSE(home::offersClubs());
  df::STATION_ID = 2000;
  EXPECT_TRUE(home::offersClubs());
}

TEST(LaunchLink, TellsClubsRoomsAndReplaysApart) {
  struct {
    const char* text;
    Platform platform;
    LaunchLink::Kind kind;
    const char* rest;
    uint32_t number;
  } cases[] = {{"", Platform::iOS, LaunchLink::None, "", 0},
               {"123456", Platform::iOS, LaunchLink::Room, "123456", 123456},
               {"chaguan8001", Platform::iOS, LaunchLink::Club, "8001", 8001},
               {"V1234567", Platform::iOS, LaunchLink::Replay, "1234567", 0},
               {"1234567", Platform::Android, LaunchLink::Room, "1234567", 1234567}};
  for (auto& c : cases) {
    auto link = LaunchLink::read(c.text, c.platform);
    EXPECT_EQ(link.kind, c.kind) << c.text;
    EXPECT_EQ(link.text, c.rest);
    EXPECT_EQ(link.number, c.number);
  }
}
