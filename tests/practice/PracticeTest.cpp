/*
 * Runs the practice servers as real clients meet them: logon, game rooms, notices, updates and the
 * saved world. A Talk opens a connection, sends its first request and keeps what it hears; the
 * Driver lets time pass until an expected answer is there. Since servers and tests share one
 * process, a test can also look straight into accounts and rooms and compare them with what went
 * over the line. The Serve test does without the Driver and runs the loop on the real clock.
 */
#include "practice/PracticeServers.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "floor/loop/Loop.h"
#include "floor/net/Http.h"
#include "floor/store/Archive.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "practice/Serve.h"
#include "tests/support/Talk.h"
#include "tests/support/TestFolder.h"
#include "wire/GatewayRecords.h"
#include "wire/Proof.h"

struct Practice : testing::Test {
  Driver run;
  // The fixture's own servers run at ten times the speed; tests about saved state start further
  // ones with a file.
  PracticeServers servers{{.speed = 10}};

  static CCmd_Data logon(const std::string& name, const std::string& password) {
    LogonAccounts asked;
    asked.szAccounts = name;
    // The password travels as a digest, never as it was typed.
    asked.szPassword = passwordDigest(password);
    return {df::MDM_MB_LOGON, df::SUB_MB_LOGON_ACCOUNTS_LUA, asked};
  }
};

TEST_F(Practice, KnowsOnePlayerAndTellsAllLists) {
  Talk talk(run, servers.logonPort, logon("qinglan", "qinglan123"));
  // Waiting for the finish first means that success and lists have already been heard, so the
  // lists can be looked up without waiting.
  talk.wait<LogonFinish>(df::MDM_MB_LOGON, df::SUB_MB_LOGON_FINISH);
  EXPECT_EQ(talk.wait<LogonSuccess>(df::MDM_MB_LOGON, df::SUB_MB_LOGON_SUCCESS).szNickName, "青岚");
  for (auto sub : {df::SUB_MB_LIST_KIND, df::SUB_MB_GAME_OPTION, df::SUB_MB_CREATE_OPTION, df::SUB_MB_LIST_ACCESS})
    EXPECT_TRUE(talk.find(df::MDM_MB_SERVER_LIST, sub)) << sub;

  // Differs from the right password only in a capital letter.
  Talk wrong(run, servers.logonPort, logon("qinglan", "Qinglan123"));
  EXPECT_EQ(wrong.wait<LogonFailure>(df::MDM_MB_LOGON, df::SUB_MB_LOGON_FAILURE).szDescribe, "帐号或密码错误，请重新输入！");
}

TEST_F(Practice, KeepsWhoHasRegistered) {
  TestFolder folder;
  RegisterAccounts asked;
  asked.szAccounts = asked.szNickName = "newcomer";
  asked.szPassword = passwordDigest("secret");
  for (auto wanted : {df::SUB_MB_LOGON_SUCCESS, df::SUB_MB_LOGON_FAILURE}) {  // the second time the name is taken
    // Each round starts new servers on the same file and ends them again, so the second can know
    // the name just from what the first saved.
    PracticeServers kept{{.state = folder / "accounts"}};
    Talk talk(run, kept.logonPort, {df::MDM_MB_LOGON, df::SUB_MB_REGISTER_ACCOUNTS_LUA, asked});
    EXPECT_TRUE(run.until([&] { return talk.find(df::MDM_MB_LOGON, wanted); })) << wanted;
  }
}

TEST_F(Practice, AWorldOfAnotherAgeLosesNothingAndIsItsOwnersAlone) {
  TestFolder folder;
  auto file = folder / "world.json";
  // This world has an entry and a field of its own and lacks most of what an account holds today.
  writeFile(file, R"({"accounts": {"all": [{"id": 7, "account": "old", "coins": -5, "gone": 1}]}, "future": [1]})");
  PracticeServers kept{{.state = file}};
  auto* old = kept.accounts.byName("old");
  ASSERT_TRUE(old);
  EXPECT_EQ(old->lUserScore, -5);
  // A field missing from the file takes the default of a new account.
  EXPECT_EQ(old->lUserRoomCard, Account().lUserRoomCard);
  auto saved = Value::fromJson(*readFile(file));
  // The practice accounts are added behind the old one instead of replacing it.
  EXPECT_EQ(saved["accounts"]["all"].list().at(1)["account"].text(), "qinglan");
  // A section that nobody here reads must still be there after saving.
  EXPECT_TRUE(saved["future"]);
  using std::filesystem::perms;
  EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);
}

// On the real clock: the time that a player has thought must not be taken off his next turn.
TEST(Serve, ATimerCountsFromTheMessageThatStartedIt) {
  using namespace std::chrono;
  Stage stage;
  Timer turn;
  steady_clock::time_point asked;
  std::optional<milliseconds> lasted;
  std::thread player([&] {
    std::this_thread::sleep_for(300ms);
    asked = steady_clock::now();
    // Runs on the loop's thread, not on the player's. The timer starts there after 300 ms of
    // silence. Were it to count from the stage's last step, its 200 ms would already be over and
    // it would ring at once.
    Loop::the().post([&] { turn.after(.2, [&] { lasted = duration_cast<milliseconds>(steady_clock::now() - asked); }); });
  });
  serve(stage, [&] { return !lasted; });
  // The thread uses local variables, so it has to end before they do.
  player.join();
  // Ten milliseconds of leeway for the rounding of clocks.
  EXPECT_GE(lasted->count(), 190);
}

TEST_F(Practice, TellsAddressesAndServesUpdates) {
  servers.downloads.publish("plaza", "7", "4");
  servers.downloads.change("plaza/res/tip.txt", "hello");
  Answer got;
  Life life;
  // Turns the asynchronous request into a blocking one. The old answer is cleared first, so a
  // status other than 0 belongs to this request. A form makes it a POST. The text stays in got for
  // answers that are not JSON.
  auto ask = [&](const std::string& url, const std::string& form = "") {
    got = {};
    auto take = [&](Answer answer) { got = answer; };
    form.empty() ? httpGet(url, life.bind(take)) : httpPost(url, form, life.bind(take));
    run.until([&] { return got.status != 0; });
    return Value::fromJson(got.text);
  };
  auto data = ask("http://" + servers.host() + "/GetAppService.ashx?action=GetLogonServer",
                  "&BaseVersion=1.11&AppSource=1073809360")["Data"];
  EXPECT_EQ(data["PortGetLogon"].number(), servers.logonPort);
  // From here on the test follows the address that the server itself gave out, as a client would.
  auto root = data["BasicUrl"].text() + "script/";
  EXPECT_EQ(ask(root + "appversion.json")["plaza"]["res"].text(), "4");
  auto file = ask(root + "plaza/res/filemd5List.json")["listdata"].list().at(0);
  ask(root + file["path"].text() + file["name"].text() + "?version_7_4");
  // The list and the download must agree: the digest is taken from the bytes that really arrived.
  EXPECT_EQ(md5(got.text), file["md5"].text());

  servers.downloads.change("game/chess/sparrowkvmj/res/rule.txt", "pung before run");
  TestFolder folder;
  ask(root + "gamezip/chess/sparrowkvmj.zip");
  writeFile(folder.path + "/game.zip", got.text);
  // Empty means still unpacking, which keeps it apart from a failure.
  std::optional<bool> unpacked;
  unZipAsync(folder.path + "/game.zip", folder.path, life.bind([&](bool good) { unpacked = good; }));
  run.until([&] { return unpacked.has_value(); });
  // Paths inside the archive begin at the game's own folder, without game/chess.
  EXPECT_EQ(readFile(folder.path + "/sparrowkvmj/res/rule.txt"), "pung before run");
}

TEST_F(Practice, PushesNoticesToWhoeverIsThere) {
  Talk talk(run, servers.house.gatewayPort, {df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_ENTER_MESSAGE, EnterMessage{1001, 2000}});
  talk.wait<tagScrollMessageItem>(df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_MESSAGE_LIST);
  // Forgets the notices received on entering, so that the next wait can be met only by the pushed
  // one.
  talk.heard.clear();
  servers.gateway.push("0xFF0000#fresh");
  EXPECT_EQ(talk.wait<tagScrollMessageItem>(df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_MESSAGE_LIST).szMessage, "0xFF0000#fresh");

  Talk stranger(run, servers.house.gatewayPort, {df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_ENTER_MESSAGE, EnterMessage{7, 2000}});
  // An id that the servers do not accept gets no word of explanation, just the end of the
  // connection.
  EXPECT_TRUE(run.until([&] { return stranger.lost; }) && stranger.heard.empty());
}

// Sits down and lets the server play for it: ready, and a trustee from then on.
static void playHand(Talk& room) {
  // Each request waits for the answer to the one before: entered, scene received, hand started.
  // Only then can the trustee be switched on.
  room.wait<UserStatus>(df::MDM_GR_USER, df::SUB_GR_USER_STATUS);
  room.run.until([&] { return room.find(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FINISH); });
  room.line.send({df::MDM_GF_FRAME, df::SUB_GF_GAME_OPTION, GameOption{}});
  room.run.until([&] { return room.find(df::MDM_GF_FRAME, df::SUB_GF_GAME_SCENE); });
  room.line.send({df::MDM_GF_FRAME, df::SUB_GF_USER_READY});
  room.run.until([&] { return room.find(df::MDM_GF_GAME, cmd::SUB_S_GAME_START); });
  room.line.send({df::MDM_GF_GAME, cmd::SUB_C_TRUSTEE, cmd::TrusteeRequest{1}});
}

TEST_F(Practice, PlaysAHandAndWritesItsScoreBack) {
  auto* player = servers.accounts.byName("qinglan");
  Talk room(run, servers.house.rooms[0].wServerPort, enter(*player));
  playHand(room);
  // During the hand the account is bound to this room's server.
  EXPECT_EQ(player->wLockServerID, 5701);
  // The result has to be added to the balance of the moment: 200000 + 7000 plus the score. Writing
  // back the balance from the start of the hand would lose the 7000.
  player->lUserScore += 7000;  // bought while the hand runs
  ASSERT_TRUE(run.until([&] { return room.find(df::MDM_GF_GAME, cmd::SUB_S_GAME_END); }, 600));
  auto own = servers.rooms.front().user(player->dwUserID)->record;
  auto sheet = *room.find(df::MDM_GF_GAME, cmd::SUB_S_GAME_END)->read<cmd::GameEnd>();
  // The sheet is indexed by chair, so the player's seat has to be looked up first.
  EXPECT_EQ(player->lUserScore, 207000 + sheet.lGameScore[own.wChairID]);
  EXPECT_EQ(player->wLockServerID, df::INVALID_ITEM);
}

TEST_F(Practice, WhoGoesInTheMiddleOfAHandComesBackToIt) {
  auto* player = servers.accounts.byName("qinglan");
  Talk room(run, servers.house.rooms[0].wServerPort, enter(*player));
  playHand(room);
  // Cuts the connections of the first room, which is number 1 here but index 0 in house.rooms.
  servers.room(1).drop();
  ASSERT_TRUE(run.until([&] { return room.lost; }));

  Talk other(run, servers.house.rooms[1].wServerPort, enter(*player));
  // The refusal names the server that holds the player, so the client learns where to return to.
  EXPECT_EQ(other.wait<RoomLogonFailure>(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FAILURE).wLockServerID, 5701);

  // Comes back through the room's agent port instead of the room's own.
  Talk again(run, servers.house.roomAgents[0].agents[0].wServicePort, enter(*player));
  auto own = again.wait<UserEnter>(df::MDM_GR_USER, df::SUB_GR_USER_ENTER);
  EXPECT_EQ(own.dwUserID, player->dwUserID);
  EXPECT_EQ(own.cbUserStatus, df::US_PLAYING);
  run.until([&] { return again.find(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FINISH); });
  // The room sends nothing of the running hand until the client asks with its game option; only
  // then follow status and scene.
  EXPECT_FALSE(again.find(df::MDM_GF_GAME, cmd::SUB_S_OUT_CARD));
  again.line.send({df::MDM_GF_FRAME, df::SUB_GF_GAME_OPTION, GameOption{}});
  EXPECT_EQ(again.wait<GameStatus>(df::MDM_GF_FRAME, df::SUB_GF_GAME_STATUS).wGameStatus, cmd::GS_PLAYING);
}

TEST_F(Practice, AllotsATableAndChangesIt) {
  auto* player = servers.accounts.byName("qinglan");
  Talk room(run, servers.house.rooms[7].wServerPort, enter(*player));
  // Reads the record anew on each call, because the server changes it while time runs.
  auto seat = [&] { return servers.room(8).user(player->dwUserID)->record; };
  ASSERT_TRUE(run.until([&] { return room.find(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FINISH); }));
  // Entering this room gives no table yet; one is allotted after the request to sit down.
  EXPECT_EQ(seat().wTableID, df::INVALID_TABLE);
  room.line.send({df::MDM_GR_USER, df::SUB_GR_USER_SITDOWN, UserSitDown{}});
  ASSERT_TRUE(run.until([&] { return room.find(df::MDM_GR_USER, df::SUB_GR_USER_WAIT_DISTRIBUTE); }));
  ASSERT_TRUE(run.until([&] { return seat().cbUserStatus == df::US_SIT; }));
  auto before = seat().wTableID;
  room.line.send({df::MDM_GR_USER, df::SUB_GR_USER_CHAIR_REQ});
  // The status is checked as well, since a player between two tables also has another table
  // number.
  EXPECT_TRUE(run.until([&] { return seat().wTableID != before && seat().cbUserStatus == df::US_SIT; }));
}

// Page tests and monkeys share their process with these servers.
TEST_F(Practice, SurvivesWhateverAClientSays) {
  auto* player = servers.accounts.byName("qinglan");
  // A fixed seed, so that a failure comes again with the same messages.
  std::mt19937 chance(7);
  // Groups that are listed twice are drawn twice as often; the same holds for the sizes below.
  static constexpr unsigned Mains[] = {df::MDM_GR_LOGON, df::MDM_GR_USER,  df::MDM_GR_USER,
                                       df::MDM_GF_FRAME, df::MDM_GF_FRAME, df::MDM_GF_GAME};
  static constexpr std::size_t Sizes[] = {0, 0, 0, 1, 4, 4, 5, 9, 70};
  std::optional<Talk> room;
  for (int i = 0; i < 200; ++i) {
    // A connection that the server closed over a bad message is replaced, now in one room, now in
    // the other.
    if (!room || room->lost) room.emplace(run, servers.house.rooms[chance() % 2 ? 0 : 7].wServerPort, enter(*player));
    auto sub = unsigned(1 + chance() % 8);
    room->line.send({Mains[chance() % std::size(Mains)], sub, anything(chance, Sizes[chance() % std::size(Sizes)])});
    run.pass(.05);
  }
  // The noise may have started a hand, and a bound account would be turned away by any other room.
  player->wLockServerID = df::INVALID_ITEM;
  Talk last(run, servers.house.rooms[1].wServerPort, enter(*player));
  EXPECT_TRUE(run.until([&] { return last.find(df::MDM_GR_LOGON, df::SUB_GR_LOGON_FINISH); }));
}

TEST_F(Practice, MisbehavesOnOrder) {
  struct Case {
    const char* misfortune;
    // With cut@2 the answer still arrives before the line is closed, so an answer and a lost
    // connection do not exclude each other.
    bool soon, late, lost;  // is there an answer after one second, after six; is the connection closed?
  };
  static constexpr Case Cases[] = {
      {"logon:silent", false, false, false},    {"logon:logon:drop", false, false, true}, {"logon:cut@2", true, true, true},
      {"logon:logon:slow", false, true, false}, {"logon:bank:drop", true, true, false},   {"logon:noise*1", false, false, true},
  };
  for (auto [misfortune, soon, late, lost] : Cases) {
    // Lifts the misfortune of the case before, which would otherwise still act.
    servers.luck.lift();
    ASSERT_TRUE(servers.luck.add(misfortune));
    Talk talk(run, servers.logonPort, logon("qinglan", "qinglan123"));
    run.pass(1);
    EXPECT_EQ(talk.find(df::MDM_MB_LOGON, df::SUB_MB_LOGON_SUCCESS) != nullptr, soon) << misfortune;
    // Makes six seconds in all, enough for the slow answer that was missing after one.
    run.pass(5);
    EXPECT_EQ(talk.find(df::MDM_MB_LOGON, df::SUB_MB_LOGON_SUCCESS) != nullptr, late) << misfortune;
    EXPECT_EQ(talk.lost, lost) << misfortune;
  }
}
