/*
 * Starts the client again and again against the practice servers and watches which way it takes to
 * the lobby: unpacking, updating, asking the player, or giving up. A start finds the files that
 * earlier ones left, so several tests first reach the lobby once and then change one thing, such
 * as a damaged file, a new version or a spoiled download. The evidence is texts on the screen,
 * files on disk and log lines caught by logging::sink. The half second before a tap gives a
 * question time to open.
 */
#include <gtest/gtest.h>

#include "client/ErrorReport.h"
#include "client/QueryDialog.h"
#include "client/df.h"
#include "floor/loop/Loop.h"
#include "floor/stage/Steps.h"
#include "phone/SimPhone.h"
#include "tests/support/NewPhone.h"
#include "tests/support/SimulatedPhone.h"
#include "tests/support/Site.h"

using StartUp = NewPhone;

TEST_F(StartUp, UnpacksBeforeItAsksAnybodyAndOnlyOnce) {
  use("android");
  int questions = 0;
  logging::sink = [&](const std::string& line) {
    // The short circuit counts only the lines of requests and lets just the first one through to
    // the checks.
    if (!line.starts_with("funex- asks") || questions++) return;
    EXPECT_EQ(local("game/chess/sparrowkvmj/res/g.txt"), "g");
    EXPECT_TRUE(fileExists(writable("version.plist")));
  };
  ASSERT_TRUE(entersLobby());
  EXPECT_GT(questions, 0);
  EXPECT_EQ(local("plaza/res/tip.txt"), "old");
  EXPECT_TRUE(read("解压大厅文件，请稍候..."));

  ASSERT_TRUE(entersLobby());
  EXPECT_FALSE(read("解压大厅文件，请稍候..."));
}

TEST_F(StartUp, TheDesktopBuildUsesTheFilesOfTheBuild) {
  use("windows");
  ASSERT_TRUE(entersLobby());
  EXPECT_FALSE(read("解压大厅文件，请稍候..."));
  EXPECT_FALSE(read("同步资源中，请稍候..."));
  EXPECT_EQ(readFile(data / "tmp/plaza/res/tip.txt"), "old");

  namespace fs = std::filesystem;  // another build, whose files are older than the player's copies and read-only
  auto tip = package / "plaza/res/tip.txt";
  writeFile(tip, "new");
  // An older date must not save the player's copy, and a read-only source must not leave a copy
  // that a later update could not overwrite.
  fs::last_write_time(tip, fs::last_write_time(tip) - std::chrono::hours(1));
  fs::permissions(tip, fs::perms::owner_read);
  pack(package / "client/res/plaza.zip", lobby);
  use("windows");
  EXPECT_EQ(local("plaza/res/tip.txt"), "new");
  EXPECT_TRUE(bool(fs::status(installed("plaza/res/tip.txt")).permissions() & fs::perms::owner_write));
}

TEST_F(StartUp, ABackgroundFromAnUpdateIsCutAndNotScaled) {
  createDirectory(installed("plaza/general"));
  Image view(2000, 1000);
  // The marked pixel is 300 from the left and must still be there on a screen 1334 wide; scaling
  // down from 2000 would move it to about 200.
  view.pixels[10 * 2000 + 300] = 0xff0000ff;
  saveImage(view, installed("plaza/general/welcome_bg.png"));
  run.show<WelcomeScene>();
  EXPECT_EQ(run.look().pixels[10 * 1334 + 300], 0xff0000ff);
}

TEST_F(StartUp, AsksAgainWhenThePackageIsBroken) {
  writeFile(package / "client/res/game.zip", "no archive");
  ASSERT_TRUE(startsInto([&] { return run.sees("解压失败，是否重试?"); }));
  // version.plist may appear only after everything is unpacked; otherwise a later start would skip
  // the part that failed.
  EXPECT_FALSE(fileExists(writable("version.plist")));
  run.pass(.5);
  pack(package / "client/res/game.zip", game);
  run.tap(QueryDialog::BT_CONFIRM);
  EXPECT_TRUE(reaches([this] { return inLobby(); }));
}

TEST_F(StartUp, FetchesWhatChangedOrWasDamagedAndShowsHowFar) {
  ASSERT_TRUE(entersLobby());
  writeFile(installed("plaza/res/tip.txt"), "damaged");
  ASSERT_TRUE(entersLobby());
  // No new version was published, so the damage was found in the file itself.
  EXPECT_EQ(local("plaza/res/tip.txt"), "old");

  servers.downloads.publish("plaza", "7", "4");
  servers.luck.slowness = .1;  // one sees each of them
  // The sizes add up to 1000, so progress stands at 10% after a, 40% after b and 100% after c.
  for (auto [name, size] : {std::pair{"a", 100U}, {"b", 300U}, {"c", 600U}}) {
    servers.downloads.change(std::string("plaza/res/new/") + name, std::string(size, *name));
    servers.luck.add(std::string("web:") + name + ":slow");
  }
  ASSERT_TRUE(entersLobby());
  for (auto* percent : {"10%", "40%", "100%"}) EXPECT_TRUE(read(percent)) << percent;
  EXPECT_EQ(local("plaza/res/new/c"), std::string(600, 'c'));
  EXPECT_EQ(FileList::load(installed("plaza/res/filemd5List.json"))->res, Value("4"));
  EXPECT_FALSE(fileExists(writable("tmpdown")));
}

TEST_F(StartUp, AFailedUpdateEndsInTheLobbyOrWithAQuestion) {
  ASSERT_TRUE(entersLobby());
  servers.luck.add("web:tip.txt:garbage");
  servers.downloads.change("plaza/res/tip.txt", "new");
  // A change of the second number alone makes an update that may fail, and the lobby opens with
  // the old file. The 8 as first number further down makes one that must succeed.
  servers.downloads.publish("plaza", "7", "4");
  ASSERT_TRUE(entersLobby()) << "it was only offered";
  EXPECT_EQ(local("plaza/res/tip.txt"), "old");

  servers.downloads.publish("plaza", "8", "4");
  ASSERT_TRUE(startsInto([&] { return run.sees("更新失败，是否重新更新?"); }));
  run.pass(.5);
  servers.luck.lift();
  run.tap(QueryDialog::BT_CONFIRM);
  ASSERT_TRUE(reaches([this] { return inLobby(); }));
  EXPECT_EQ(local("plaza/res/tip.txt"), "new");
}

TEST_F(StartUp, AnUpdateOutlastsGapsInTheNetworkAndFetchesNothingTwice) {
  ASSERT_TRUE(entersLobby());
  int first = 0, second = 0;
  logging::sink = [&](const std::string& line) {
    // Counts requests by their log lines. b is asked for again after its failure, while a must
    // stay at one, because it had already come whole.
    first += line.find("plaza/res/new/a?") != line.npos;
    second += line.find("plaza/res/new/b?") != line.npos;
  };
  for (auto* name : {"a", "b"}) servers.downloads.change(std::string("plaza/res/new/") + name, name);
  servers.downloads.publish("plaza", "8", "3");
  servers.luck.add("web:b:garbage*1");
  ASSERT_TRUE(startsInto([&] { return run.sees("更新失败，是否重新更新?"); }));
  run.pass(.5);

  // The port is noted before closing, so that the server comes back under the address the client
  // already has.
  auto gap = [this, port = servers.web.port()] {
    servers.web.close();
    run.pass(3);
    servers.web.open(port);
  };
  for (auto* luck : {"web:filemd5List.json:slow*1", "web:b:slow*1"}) servers.luck.add(luck);
  run.tap(QueryDialog::BT_CONFIRM);
  gap();  // while the list is on its way
  // The second request for b shows that the file is under way, which is when the next gap has to
  // fall.
  ASSERT_TRUE(reaches([&] { return second == 2; }));
  gap();  // and while a file is
  EXPECT_TRUE(reaches([this] { return inLobby(); }));
  EXPECT_EQ(local("plaza/res/new/b"), "b");
  EXPECT_EQ(first, 1);
}

TEST_F(StartUp, InstallsOnlyWhatIsAFileListAndStaysInside) {
  ASSERT_TRUE(entersLobby());
  Packed odd{"plaza/res/bt ok#1.png", "odd"};
  servers.downloads.change(odd.name, odd.text);
  // One answer that is no list, three lists that reach outside or for the client's own records,
  // and one that names the same file twice, which is allowed.
  std::pair<std::string, const char*> lists[] = {
      {R"({"Result":false,"Message":"busy"})", "同步服务器资源失败！"},
      {listOf({{"plaza/res/../../../outside.txt", "evil"}}, "8", "1"), "同步文件损坏！"},
      {listOf({{"logon_record.plist", "another log-on host"}}, "8", "1"), "同步文件损坏！"},
      {listOf({{"./settings.plist", "other settings"}}, "8", "1"), "同步文件损坏！"},
      {listOf({odd, odd}, "8", "1"), "installed"},
  };
  for (auto& [list, outcome] : lists) {
    Site site(Site::page(list));
    auto places = ServerInfo.plazaPlaces();
    places.newfileurl = site.at("/list.json");
    ClientUpdate update(places);
    Life life;
    std::string told;
    update.upDateClient({}, life.bind([&](ClientUpdate::Result result) { told = result.good ? "installed" : result.message; }));
    run.pass(1);
    EXPECT_EQ(told, outcome);
    // A refused list must not take the place of the current one, or the client would believe it
    // has files that never came.
    EXPECT_EQ(readFile(places.curfile) == list, told == "installed");
  }
  EXPECT_EQ(local(odd.name), "odd");
}

TEST_F(StartUp, ReachesTheLobbyWithoutServers) {
  struct Case {
    const char *luck, *what;
  };
  // This first start leaves behind the log-on address that the later ones, without a usable web
  // answer, have to fall back on.
  ASSERT_TRUE(entersLobby());
  std::string logon = std::to_string(appdf.PortGetLogon);
  for (auto [luck, what] :
       {Case{"web::silent", "silence"}, {"web::drop", "nobody there"}, {"web::noise", "noise"}, {"web::refuse", "refusal"}}) {
    SCOPED_TRACE(what);
    servers.luck.lift();
    ASSERT_TRUE(servers.luck.add(luck));
    use("ios");
    EXPECT_TRUE(entersLobby(5 + 5 + 4));
    EXPECT_EQ(std::to_string(df::LOGONPORT), logon) << "the address of the last time holds";
  }
}

TEST_F(StartUp, ANewProgramIsOfferedOrDemanded) {
  servers.downloads.appRes = "2";
  auto asked = [this] { return run.sees("发现新版本，是否立即更新？"); };
  ASSERT_TRUE(startsInto(asked));
  run.pass(.5);
  run.tap(QueryDialog::BT_CANCEL);
  EXPECT_TRUE(reaches([this] { return inLobby(); }));
  EXPECT_EQ(quits, 0);

  // With this base version the new program is no longer optional: the same refusal now ends the
  // client.
  appdf.BASE_LOGIC_VERSION = "0";
  ASSERT_TRUE(startsInto(asked));
  run.pass(.5);
  run.tap(QueryDialog::BT_CANCEL);
  run.pass(1);
  EXPECT_EQ(quits, 1);
  EXPECT_FALSE(inLobby());
}

TEST_F(StartUp, ThePhoneBringsTheNewProgram) {
  auto answer = [this](const char* question, int button) {
    ASSERT_TRUE(reaches([&] { return run.sees(question); })) << question;
    run.pass(.5);
    run.tap(button);
    run.pass(.5);
  };
  auto demand = [this](const char* platform) {
    use(platform);
    appdf.BASE_LOGIC_VERSION = "0";
    MyApp::run();
    return static_cast<SimPhone*>(&phone());
  };
  auto* sim = demand("android");
  // Takes away the phone's ready answer, so that the test itself can report the download step by
  // step.
  sim->outcomes.erase("onUpDateBaseApp");
  answer("发现新版本，是否立即更新？", QueryDialog::BT_CONFIRM);
  auto tell = [&](const char* status, Value detail) {
    sim->tell("onUpDateBaseApp", Value(Value::Map{{"status", status}, {"msg", detail}}).toJson());
    run.pass(.1);
  };
  tell("run", 37);
  EXPECT_TRUE(run.sees("下载中...") && run.sees("37%"));
  // The pause brings no number, so the last percentage has to be kept.
  tell("pause", {});
  EXPECT_TRUE(run.sees("暂停中...") && run.sees("37%"));
  tell("fail", {});
  answer("下载失败，是否重试？", QueryDialog::BT_CONFIRM);
  tell("success", "new.apk");
  answer("下载完成，是否立即安装？", QueryDialog::BT_CONFIRM);
  ASSERT_TRUE(sim->last("onStepApk"));
  EXPECT_EQ(sim->last("onStepApk")->arguments.toJson(), R"(["new.apk"])");
  EXPECT_EQ(quits, 1);

  sim = demand("ios");
  answer("发现新版本，是否立即更新？", QueryDialog::BT_CONFIRM);
  EXPECT_TRUE(sim->last("jumpTo"));
  // Leaving for the new program and returning without it must bring the question again, and a
  // refusal then quits.
  phone().background(false);
  phone().background(true);
  answer("发现新版本，是否立即更新？", QueryDialog::BT_CANCEL);
  EXPECT_EQ(quits, 2) << "he came back without it";
}

TEST_F(StartUp, GoesOnWithoutWhatThePhoneLacks) {
  for (auto* lacks : {"onInitPermissions", "setCallBack", "checkUpdate", "onInitWXInfo"}) {
    use("android");
    device().missing = {lacks};
    EXPECT_TRUE(entersLobby()) << lacks;
  }
}

TEST_F(StartUp, OtherStationsReportFaultsAndTheDesktopShowsThem) {
  appdf.STATION_ID = 2008;
  ASSERT_TRUE(entersLobby());
  int reports = 0;
  logging::sink = [&](const std::string& line) {
    reports += line.starts_with("funex- asks") && line.ends_with("UploadMatchError");
  };
  auto fault = [] { throw std::runtime_error("on purpose"); };
  // Five places where a fault can surface: a timer of the scene, a posted call, a worker's job, a
  // web callback and a coroutine step. Each must become one report.
  run.stage.scene()->after(.1, fault);
  Loop::the().post(fault);
  Loop::the().workThen(fault, [] {});
  funex::onHttpJsionTable({serviceUrl("anything")}, run.stage.scene()->bind([=](const funex::WebResult&) { fault(); }));
  // The fault goes in as a parameter, which is copied into the coroutine frame; a capture would
  // belong to the temporary lambda.
  [](auto step) -> Steps { co_return step(); }(fault);
  run.pass(1);
  EXPECT_EQ(reports, 5);

  // Gives the number of requests since the last count and sets the counter back to 0.
  auto sends = [&] { return deBugInfo::sendToServer(), std::exchange(reports, 0); };
  reports = 0;
  for (auto* line : {"first", "second"}) deBugInfo::pushInfo(line);
  EXPECT_EQ(sends() + sends(), 2) << "the lines stay";
  deBugInfo::reset();
  EXPECT_EQ(sends(), 0);

  appdf.platform = Platform::Windows;
  run.stage.scene()->after(.1, fault);
  run.pass(1);
  EXPECT_EQ(reports, 0);
  EXPECT_TRUE(run.sees("on purpose"));
}
