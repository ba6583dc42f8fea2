/*
 * Takes an evening to places that lie many steps inside the app, so that a test can begin there.
 * Each start is a function that tells whether the player arrived; the longer ones chain the
 * shorter ones, and the first step that fails ends the chain. Where the road would be long or
 * depend on chance, a start first changes the servers' world directly and then walks the pages as
 * a player would. The table at the end gives each start the name by which deepStart finds it.
 */
#include "floor/store/Settings.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/benefit/view/LuckyRollLayer.h"
#include "plaza/club/view/CTeaHouseJoinDlg.h"
#include "plaza/home/HomeRules.h"
#include "plaza/link/BattleFrame.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "practice/PrivateKind.h"
#include "practice/world/Benefits.h"
#include "practice/world/PrivateTables.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/Wanderer.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/ClubManagementSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/MatchSteps.h"
#include "tools/evening/Nodes.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/PrivateTableSteps.h"
#include "tools/evening/ReplaySteps.h"
#include "tools/evening/ShopSteps.h"
#include "tools/evening/WaysInSteps.h"

static bool publicTable(Evening& e) { return e.openRooms() && e.sitDown(); }
static bool privateTable(Evening& e) { return createPrivateRoom(e, {"4局", "房卡"}); }
static bool club(Evening& e, uint32_t group) { return openClubs(e) && enterClub(e, group); }
static bool waitingRoom(Evening& e) {
  // The notice about a withdrawal comes up only at times; without it he has already arrived.
  return openMatchHall(e) && enterWaitingRoom(e, QuickMatch) && (!e.run.sees("已视为退赛") || press(e, "确定"));
}
static bool matchHand(Evening& e) { return waitingRoom(e) && signUpForMatch(e) && awaitMatchHand(e); }

// Two waits: first until the start button can be tapped, then until the table really plays.
static bool beginHand(Evening& e) {
  return e.reach("start", [&] { return e.run.tap(GameClientView::BT_START); }) &&
         e.reach("hand", [&] { return e.seat() && e.seat()->table->playing(); });
}

// Waits up to 10 seconds for the control, lets the page settle for half a second and looks it up
// again, because it may have moved or gone meanwhile. The tap goes to the place found last.
bool pressNamed(Evening& e, const char* partOfName) {
  std::optional<Control> control;
  auto there = [&] { return (control = controlInReach(*e.run.stage.scene(), partOfName)).has_value(); };
  return e.reach(partOfName, there, 10) && (e.run.pass(.5), there()) && e.run.tap(control->place);
}

static bool wayIn(Evening& e, int button) {  // true without it, too: not every phone offers every way
  if (!switchAccount(e)) return false;
  e.run.pass(.5);
  // Goes back a page if the choice of ways is not what he sees after leaving his account.
  if (!findNode<LogonModeView>(*e.lobby())) e.run.stage.keyBack();
  // The comma drops the answer of chooseWayIn, so a missing way does not count as a failure.
  return chooseWayIn(e, button), true;
}

static bool tableFinder(Evening& e) {
  if (!e.openRooms()) return false;
  e.lobby()->onStartGame(Mahjong, e.servers.room(8).item.wServerID);
  // The search may be over before anyone looks, so sitting at a table counts as well.
  return e.reach("table-finder", [&] { return e.lobby()->isDistributing() || e.table(); });
}

static bool sentAway(Evening& e) {
  if (!publicTable(e) || !e.seat()) return false;
  // Spoken by the server to this one seat, as if the room were closing; the start ends here,
  // without waiting for the client to react.
  e.seat()->tell({df::MDM_GF_FRAME, df::SUB_GF_SYSTEM_MESSAGE, SystemMessage{df::SMT_CLOSE_GAME, 0, 0, "房间即将维护。"}});
  return true;
}

static bool ownRoom(Evening& e) {
  auto request = createTableRequest({.wKindID = Mahjong, .wPlayCount = 4, .lBaseScore = 1});
  // The table is made on the server without the pages for it; he only opens the list in which it
  // has to appear.
  return e.servers.world.get<PrivateTables>().create(request).table && openOwnRooms(e);
}

static bool applications(Evening& e) {  // one to his club, and one of his own
  auto& clubs = e.servers.world.get<Clubs>();
  clubs.apply(*e.servers.accounts.byName("yuanshan"), {.dwGroupID = OwnClub});
  auto& he = *e.servers.accounts.byName("qinglan");
  // He is taken out of the club first, so that his application does not come from a member.
  clubs.remove(he, {.dwGroupID = OtherClub, .dwMemberID = he.dwUserID});
  clubs.apply(he, {.dwGroupID = OtherClub});
  return openClubs(e);
}

static bool matchEnd(Evening& e) {
  if (!matchHand(e) || !e.seat()) return false;
  // Changes the server's record of him while the first hand is running, so it has to come after
  // matchHand has seated him.
  e.seat()->record.lScore = -1000000;  // out after the first round
  return playMatchToTheEnd(e);
}

static bool reminder(Evening& e) {  // the real one would be minutes away
  auto& room = e.servers.room(10).item;
  MatchRemind match;
  match.dwMatchID = 1, match.dwSurplusTime = 100, match.szMatchName = TimedMatch, match.wKindID = Mahjong;
  // The address is that of a running room, so that accepting the reminder leads somewhere.
  match.wServerID = room.wServerID, match.wServerPort = room.wServerPort, match.szServerDomain = room.szServerDomain;
  e.lobby()->gateway().notifyMatchRemind(match);
  return e.reach("match-reminder", [&] { return e.run.sees("进入比赛"); });
}

static bool reward(Evening& e) {  // only a test server shows this dialog
  // Forgets what the players have already had, so that an earlier draw does not stand in the way.
  e.servers.world.get<Benefits>().players.clear();
  // Without the wheel there is nothing to reach and the answer is true; with it, a page that fails
  // to open gives false.
  if (!df::LuckyRollSupport || !openBenefits(e) || !openWheel(e)) return !df::LuckyRollSupport;
  df::TEST_SERVER = true;
  bool won = e.run.tap(LuckyRollLayer::BT_DRAW) && e.reach("reward", [&] { return e.run.sees("确定"); });
  // The flag is global, so it is put back whether he won or not; that is why the result is kept in
  // a variable first.
  df::TEST_SERVER = false;
  return won;
}

static bool update(Evening& e) {
  // The new number has to be there before the start, which is when the client is offered it, and
  // the old one returns on success and failure alike.
  auto before = std::exchange(e.servers.downloads.appRes, "2");
  e.start();
  bool offered = e.reach("update", [&] { return e.run.sees("发现新版本") || e.lobby(); });  // the desktop is offered none
  e.servers.downloads.appRes = before;
  return offered;
}

static bool summary(Evening& e) {
  if (!privateTable(e) || !e.playHand()) return false;
  auto& tables = e.servers.world.get<PrivateTables>();
  // Ends the table after one hand instead of playing them all. It is looked up again by number, as
  // it may have gone by itself.
  if (auto* table = tables.byNumber(ServerManage.dwCurMappedNum)) tables.close(*table);
  // Gives the news of the closing time to reach the client before the summary is looked for.
  e.run.pass(1);
  return reachSummary(e).has_value();
}

static bool clubTable(Evening& e) {
  auto& clubs = e.servers.world.get<Clubs>();
  auto* joined = clubs.byID(JoinedClub);
  auto* table = joined && !joined->presets.empty() ? clubs.openByPreset(*joined, joined->presets.begin()->first) : nullptr;
  // 0 stands for every way in which no table came about: no such club, no preset, or none opened.
  // The table is opened before he enters the club, so that he finds it there.
  uint32_t room = table ? table->info.dwMappedNum : 0;
  return room && club(e, JoinedClub) && joinClubTable(e, room);
}

static bool statistics(Evening& e) { return club(e, OwnClub) && openClubRecords(e) && press(e, "统计"); }

static bool foundClubByNumber(Evening& e) {
  return openClubs(e) && press(e, "加入茶馆") && fill(e, CTeaHouseJoinDlg::EDIT_ID, std::to_string(OtherClub)) &&
         press(e, "the search", CTeaHouseJoinDlg::BT_SEARCH);
}

static bool askedToVote(Evening& e) {  // by a computer, whose fellow turns the first vote down and agrees to the second
  if (!privateTable(e) || !e.playHand()) return false;
  // The first vote gets 6 seconds to be turned down and to clear away; after the second only half
  // a second passes, so that its question is still on the screen.
  for (double seconds : {6., .5}) {
    auto* table = e.seat() ? e.seat()->table : nullptr;
    auto* kind = table ? dynamic_cast<PrivateKind*>(&*table->kind) : nullptr;
    if (!kind) return false;  // a match that he had signed up for has called him away
    // A chair without an account belongs to a computer. One must be seated, since the result of
    // the search is used unchecked.
    kind->launchVote(**std::ranges::find_if(table->chairs(), [](auto* user) { return !user->account; }));
    e.run.pass(seconds);
  }
  // With a wait of 0 the question must be there already.
  return e.reachWords("asked-to-vote", "拒绝", 0);
}

static bool moreGames(Evening& e) {
  // Kept before the page opens, so that it shows all games from the start.
  keepSetting("moregames", int{home::AllGames});
  // A build without this page counts as arrived, as there is nothing to fail.
  return !df::MoreGameSupport || openMoreGames(e);
}

static bool prizeSheet(Evening& e) {
  if (!df::ItemSupport) return true;
  // Brings the client's count of medals level with the server's before the form is filled in.
  GlobalUserItem.lUserMedal = e.servers.accounts.byName("qinglan")->lUserMedal;
  return fillPrizeForm(e);
}

// Expects him to stand in a club already. It takes whichever hand comes first among this week's
// records, so the club needs at least one that was played.
bool watchAnyClubHand(Evening& e) {
  return openClubRecords(e) && e.run.tap("本周") && pressNamed(e, "详情") && pressNamed(e, "回放") && reachReplay(e);
}

const std::vector<DeepStart>& deepStarts() {
  // Built at the first call and kept, so references to its entries stay valid to the end of the
  // program.
  static const std::vector<DeepStart> all = {
      {"applications", applications},
      {"own club", [](Evening& e) { return applications(e) && enterClub(e, OwnClub); }},
      {"joined club", [](Evening& e) { return club(e, JoinedClub); }},
      {"owner's records", [](Evening& e) { return club(e, OwnClub) && openClubRecords(e); }},
      {"club statistics", statistics},
      {"latest results", [](Evening& e) { return club(e, OwnClub) && openClubRecords(e) && press(e, "最新"); }},
      {"big winners", [](Evening& e) { return statistics(e) && press(e, "大赢家设置"); }},
      {"one member's results",
       [](Evening& e) { return statistics(e) && pressNamed(e, "Owner/Button 791") && pressNamed(e, "UserBalance/Button 793"); }},
      {"club search", foundClubByNumber},
      {"member's records", [](Evening& e) { return club(e, JoinedClub) && openClubRecords(e); }},
      {"club table", clubTable},
      {"replay", [](Evening& e) { return club(e, OwnClub) && watchAnyClubHand(e); }},
      {"public table", publicTable},
      {"public hand", [](Evening& e) { return publicTable(e) && beginHand(e); }},
      {"score sheet", [](Evening& e) { return publicTable(e) && e.playHand(); }},
      {"table finder", tableFinder},
      {"sent away", sentAway},
      {"pop-up shop", [](Evening& e) { return e.lobby()->showPopShop(true), true; }},
      {"private table", privateTable},
      {"vote", [](Evening& e) { return privateTable(e) && e.playHand() && launchVote(e); }},
      {"call for a vote",
       [](Evening& e) { return privateTable(e) && e.playHand() && e.run.tap(TableControl::buttonTag(TableControl::Vote)); }},
      {"asked to vote", askedToVote},
      {"summary", summary},
      {"own room", ownRoom},
      {"records", openRecords},
      {"replay code", [](Evening& e) { return openRecords(e) && findAnyReplay(e); }},
      {"waiting room", waitingRoom},
      {"withdrawal", [](Evening& e) { return waitingRoom(e) && signUpForMatch(e) && pressNamed(e, "退赛"); }},
      {"match hand", matchHand},
      {"match end", matchEnd},
      {"match ranking",
       [](Evening& e) { return matchEnd(e) && leaveMatch(e) && e.run.tap("我的比赛") && pressNamed(e, "查看排名"); }},
      {"reminder", reminder},
      {"reward", reward},
      {"prize sheet", prizeSheet},
      {"more games", moreGames},
      {"update", update},
      {"account log-on", [](Evening& e) { return wayIn(e, LogonModeView::BT_BY_ACCOUNT); }},
      {"phone log-on", [](Evening& e) { return wayIn(e, LogonModeView::BT_BY_PHONE); }},
      {"home", [](Evening&) { return true; }},
  };
  return all;
}

// The name must be one of the table's: an unknown one would dereference the end of the list.
const DeepStart& deepStart(std::string_view name) { return *std::ranges::find(deepStarts(), name, &DeepStart::name); }
