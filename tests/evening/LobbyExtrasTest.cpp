// With every switch on: position and stations, more games, the day's events and the certification.
#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "plaza/home/HomeRules.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/home/view/MoreGameLayer.h"
#include "plaza/notice/view/ActiveLayer.h"
#include "plaza/settings/view/CertificationLayer.h"
#include "plaza/settings/view/SystemLayer.h"
#include "plaza/station/view/CStationConfirm.h"
#include "tests/support/SimulatedPhone.h"
#include "tests/support/WaysInEvening.h"
#include "tools/evening/Touches.h"

namespace {

// Runs the client with the everything profile on iOS and checks what its extra pages do when
// position, web or logon answers are missing, late or wrong. Most tests log on, close the events
// and then use meet to set a piece of bad luck, act, and compare the words and the page that
// follow. The luck, the simulated phone and globals such as appdf and df carry over between steps
// of a test, so the order of the steps matters.
struct Everything : WaysInEvening {
  Everything() : WaysInEvening("ios", shipped("profiles/everything.json")) {}
  // The events page may stand over the home page after a logon and has to be closed before
  // anything below it can be tapped.
  void goHome() { ASSERT_TRUE(evening.logOn("qinglan", "qinglan123") && closeEvents(evening)) << evening.trouble(); }
  void openPicker() {
    run.tap(Point{5, 5});  // outside one that still stands
    ASSERT_TRUE(run.tap(GameListLayer::BT_STATION));
    run.pass(.1);
  }
};

constexpr char Name[] = "林青岚", Number[] = "11010519491231002X";

}  // namespace

TEST(GPSHelp, KeepsOnlyAFixAndAsksNoMoreOnceItHasOne) {
  Driver run;
  struct Case {
    Platform platform;
    Value says;
    bool found;
    double latitude;  // afterwards; it was 1
    const char* message = "";
  };
  // A fix needs both coordinates and, on Android, no result of 1: the first case has both and
  // still leaves the latitude at 1. A number in quotes counts, as "114.4" shows. A longitude of
  // -0.5 with a latitude of 40 is reported as found, yet the latitude ends at 0.
  for (auto& c : {Case{Platform::Android, R"({"result":1,"longitude":2,"latitude":2})", false, 1},
                  {Platform::Android, "fail", false, 1},
                  {Platform::Android, R"({"longitude":-0.5,"latitude":40})", true, 0},
                  {Platform::Android, R"({"longitude":"114.4","latitude":23.1})", true, 23.1},
                  {Platform::iOS, Value::Map{{"longitude", 114.4}}, false, 1, "获取定位失败"},
                  {Platform::Windows, {}, false, 1}}) {
    SCOPED_TRACE(c.says.toJson());
    loadProfile({.platform = "android"});
    // Starting from 1 tells a value left alone from one that was set to 0.
    appdf.latitude = appdf.longitude = 1;
    auto& phone = simulated(c.platform);
    phone.outcomes[c.platform == Platform::Android ? "startBDGPSValue" : "startGPSValue"] = c.says;
    std::optional<GpsResult> result;
    GPSHelp::startGPS(Always.bind([&](const GpsResult& told) { result = told; }));
    ASSERT_TRUE(run.until([&] { return result.has_value(); }));
    EXPECT_EQ(result->found, c.found);
    EXPECT_EQ(result->message, c.message);
    EXPECT_EQ(appdf.latitude, c.latitude);
    phone.calls.clear();
    GPSHelp::getItudeValue();
    // A latitude of 0 counts as having no position, so the phone is asked once more; with 1 or
    // 23.1 it is left in peace.
    EXPECT_EQ(phone.calls.size(), c.latitude == 0 ? 1U : 0U);
    run.pass(.1);
  }
}

TEST_F(Everything, TheStationIsFoundByPositionUntilThePlayerPicksOne) {
  auto startsAt = [&](int station) {
    restart();
    // The position has to be in place before reachLogon, during which the station is looked up.
    device().position(40, 116);
    EXPECT_TRUE(evening.reachLogon()) << evening.trouble();
    EXPECT_EQ(df::STATION_ID, station);
  };
  startsAt(1000);
  EXPECT_TRUE(run.sees("棋舟"));
  // A useless or absent answer must not stop the start: the main station takes over.
  for (auto* luck : {"web:getstationid:garbage*1", "web:getstationid:silent*1"}) {
    evening.servers.luck.add(luck);
    startsAt(MainStation);
  }
  ASSERT_TRUE(pickStation(evening, "青岚")) << evening.trouble();  // the current one: it is remembered all the same
  // The position is the same one that led to station 1000 before, so ending at the main station
  // shows that the player's pick outranks it. The phone is then not even asked where it is.
  startsAt(MainStation);
  EXPECT_EQ(callsOf("startGPSValue"), 0);
}

TEST_F(Everything, AStationThatAnswersAfterTheCancelLogsNobodyOn) {
  ASSERT_TRUE(logOnByWeChat(evening)) << evening.trouble();
  evening.servers.luck.slowness = 8;
  evening.servers.luck.add("web:getstationid:slow");
  restart();
  ASSERT_TRUE(run.until([&] { return evening.lobby() != nullptr; }, 30));
  ASSERT_NO_FATAL_FAILURE(cancelWait());
  // The answer is 8 seconds late, so 10 seconds let it arrive after the cancel. It must neither
  // log the remembered account on nor set a station.
  run.pass(10);
  EXPECT_TRUE(evening.shows(df::SCENE_LOGON) && !df::STATION_ID);
}

TEST_F(Everything, ThePickerFallsBackToItsOwnRowsThenToTheLastList) {
  ASSERT_NO_FATAL_FAILURE(goHome());
  // No list has been loaded so far, so each of the three failures leaves the picker with its own
  // rows, 远山 among them.
  for (auto* luck : {"silent", "refuse", "garbage"})
    meet({"web"}, {luck, "获取站点列表失败！", df::SCENE_GAMELIST}, [&] { openPicker(); });
  EXPECT_TRUE(run.sees("远山") && run.sees("获取位置信息失败！"));
  run.look(.1);  // the line finds its places when it is drawn
  EXPECT_TRUE(run.tap("定位设置") && device().last("openGPSSetting"));
  openPicker();
  EXPECT_TRUE(run.sees("您当前地理位置为：青岚市棋舟路1号") && !run.sees("定位设置"));
  EXPECT_TRUE(run.tap("敬请期待") && run.awaits("更多地区，敬请期待！"));
  evening.log.clear();
  openPicker();
  EXPECT_TRUE(run.sees("您当前地理位置为：青岚市棋舟路1号"));
  // The address on show comes from the opening before; it is not asked for a second time.
  EXPECT_EQ(asked("DADovevar"), 0);

  // Zeros wipe the known position, and the empty outcome keeps the phone from finding a new one.
  // The list loaded above now serves in place of the picker's own rows, hence no 远山.
  appdf.latitude = appdf.longitude = 0;
  device().outcomes["startGPSValue"] = {};
  meet({"web"}, {"refuse", "获取定位失败", df::SCENE_GAMELIST}, [&] { openPicker(); });
  EXPECT_TRUE(run.sees("获取地理位置失败") && !run.sees("远山"));
  run.stage.keyBack();
  // The change is made on the server alone, so the client can show 77 only if picking a station
  // fetches the account again.
  evening.servers.accounts.byName("qinglan")->lUserIngot = 77;
  ASSERT_TRUE(pickStation(evening, "棋舟")) << evening.trouble();
  EXPECT_EQ(stationID(), 1000U);
  EXPECT_EQ(GlobalUserItem.lUserIngot, 77);
}

TEST_F(Everything, ThePickerNeedsNoReceiverAndShowsTheOwnStationInALongList) {
  ASSERT_NO_FATAL_FAILURE(goHome());
  appdf.GPSVersion.reset();
  appdf.latitude = appdf.longitude = 0;
  appdf.StationHost = "127.0.0.1:1";  // a test build asks the web host instead
  df::TEST_SERVER = true;
  // Clearing the calls here lets the last check of this part prove that neither opening the picker
  // nor tapping the settings link reached the phone.
  device().calls.clear();
  openPicker();
  EXPECT_TRUE(run.awaits("敬请期待") && !run.sees("远山"));
  run.look(.1);
  EXPECT_TRUE(run.tap("定位设置") && run.awaits("当前版本不支持！") && device().calls.empty());

  appdf.platform = Platform::Windows;
  openPicker();
  run.pass(7);
  // On Windows the position becomes valid although no receiver is there to ask.
  EXPECT_TRUE(GPSHelp::isValidTudeValue());
  // The own station stands last of six, where a list that stayed at its top might not show it.
  df::STATION_INFO = {{1, "一"}, {2, "二"}, {3, "三"}, {4, "四"}, {5, "五"}, {MainStation, "本地"}};
  openPicker();
  EXPECT_TRUE(run.sees("本地"));
}

TEST_F(Everything, EventsOpenByThemselvesOnceADay) {
  ASSERT_TRUE(evening.logOn("qinglan", "qinglan123")) << evening.trouble();
  run.pass(.3);
  EXPECT_TRUE(run.sees("立即参加") && run.tap("有奖找BUG") && !run.sees("立即参加"));
  ASSERT_TRUE(closeEvents(evening) && openMoreGames(evening)) << evening.trouble();
  run.stage.keyBack();
  // The events were already shown today, so coming home again does not open them and there is
  // nothing to close.
  EXPECT_FALSE(closeEvents(evening));
  ASSERT_TRUE(openMoreGames(evening)) << evening.trouble();
  // Adding 86400 seconds to the wall clock reaches the next date from any time of day.
  run.wall += 24 * 3600;
  run.stage.keyBack();
  EXPECT_TRUE(closeEvents(evening));
}

TEST_F(Everything, MoreGamesRemembersItsTabAndLeadsToTheRooms) {
  constexpr int Tile = MoreGameLayer::GAME_TAG, Cards = 28;
  ASSERT_NO_FATAL_FAILURE(goHome());
  GameListInfo.INFO.push_back({.id = Cards, .name = "landlord", .show = true});
  // A stored tab of 7 is not accepted: the page opens on the mahjong games and writes that tab
  // back. The setting has to be there before the page opens.
  keepSetting("moregames", 7);
  ASSERT_TRUE(openMoreGames(evening)) << evening.trouble();
  EXPECT_EQ(setting("moregames").number(), home::MahjongGames);
  EXPECT_TRUE(run.find(Tile + Mahjong) && !run.find(Tile + Cards));
  run.tap("扑克游戏");
  EXPECT_TRUE(run.find(Tile + Cards) && !run.find(Tile + Mahjong));
  run.tap("全部游戏");
  EXPECT_EQ(setting("moregames").number(), home::AllGames);

  Point tile = run.find(Tile + Mahjong)->toStage({145, 170});
  // A drag that begins on the tile must scroll or do nothing, but not count as a tap that opens
  // the rooms.
  run.drag(tile, tile - Point{60, 0});
  run.pass(1);
  ASSERT_TRUE(evening.shows(df::SCENE_MORE_GAMES));
  // What a refusal does depends on the room list. With no entry for the game the player stays and
  // is told; with an entry, even an empty one, the rooms open and no message appears.
  ServerManage.roomlist.erase(Mahjong);
  meet({"logon"}, {"rooms:refuse", "当前游戏没有开放的服务器！", df::SCENE_MORE_GAMES}, [&] { run.tap(Tile + Mahjong); });
  ServerManage.roomlist[Mahjong] = {};
  meet({"logon"}, {"rooms:refuse", "", df::SCENE_ROOMLIST}, [&] { run.tap(Tile + Mahjong); });
}

TEST_F(Everything, CertificationEndsInWordsAndLeavesNoTrace) {
  ASSERT_NO_FATAL_FAILURE(goHome());
  meet({"web"}, {"GetUserCertify:silent", "信息获取失败！请重试！", df::SCENE_SYSTEM}, [&] { openCertification(evening); });
  // The numbers have 17, 19 and 18 characters. The last ends in 号, three bytes in UTF-8, which
  // makes 20 bytes, and is turned down although its characters come to 18. None of them may reach
  // the server.
  for (auto* wrong : {"11010519491231002", "11010519491231002XX", "11010519491231002号"}) {
    ASSERT_TRUE(sendCertification(evening, Name, wrong)) << evening.trouble();
    EXPECT_TRUE(run.awaits("证件号码必须为18位，请重新输入！") && !asked("=UserCertify"));
    // Gives the message time to go, so that the next round does not pass on the words of this one.
    run.pass(3);
  }
  for (auto row : {Row{"UserCertify:drop", "验证失败！请重试！", df::SCENE_SYSTEM},
                   {"UserCertify:garbage", "验证失败！请重试！", df::SCENE_SYSTEM},
                   {"UserCertify:refuse", Maintenance, df::SCENE_SYSTEM}})
    meet({"web"}, row, [&] { sendCertification(evening, "", Number); });
  run.tap(SystemLayer::BT_ABOUT);
  run.pass(1);
  // After the failed attempts and a visit to another tab the typed number is still in its field.
  EXPECT_TRUE(openPage(evening, SystemLayer::BT_CERTIFICATION, "certification", df::SCENE_SYSTEM) && run.sees(Number) &&
              run.tap("防沉迷须知") && run.awaits("防沉迷与未成年人保护"));
  run.stage.keyBack();
  run.stage.keyBack();

  // Spaces are dropped before the length is checked: these 20 characters become the 18 of the
  // number.
  ASSERT_TRUE(certify(evening, " 林 青岚", "110105 19491231 002X")) << evening.trouble();
  ASSERT_TRUE(openCertification(evening)) << evening.trouble();
  // The name keeps its first character, the number its first four and last four with ten stars
  // between, 18 in all. The confirm button is gone, so a certified player cannot send again.
  EXPECT_TRUE(run.sees("林**") && run.sees("1101**********002X") && !run.find(CertificationLayer::BT_CONFIRM));
  // The masked forms do not match the full texts sought here, so any hit means that one was kept
  // in the clear.
  expectNowhere({Name, Number, GlobalUserItem.szLogonPass});
}
