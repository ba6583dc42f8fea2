// Whatever a server says, or leaves unsaid: no wait outlasts 20 seconds without a way out by touch.
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/battle/view/BattleScoreLayer.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "plaza/lobby/view/DistributeLayer.h"
#include "plaza/match/view/MatchSetting.h"
#include "plaza/profile/view/BindPhoneLayer.h"
#include "plaza/profile/view/UserInfoLayer.h"
#include "plaza/table/view/DismissLayer.h"
#include "plaza/table/view/SysExitGameLayer.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/RoomGroups.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/BadLuckEvening.h"
#include "tests/support/PrivateGuest.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/MatchSteps.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/PrivateTableSteps.h"

namespace {

constexpr int Home = df::SCENE_GAMELIST, Rooms = df::SCENE_ROOMLIST, Table = df::SCENE_GAME;

struct Player : BadLuckEvening {
  void TestBody() override {}
  PrivateTables& tables = evening.servers.world.get<PrivateTables>();
  Account& me = *evening.servers.accounts.byName("qinglan");

  bool luck(const char* misfortune) { return evening.servers.luck.add(misfortune); }
  RoomUser& inRoom(int room) { return *evening.servers.room(room).user(me.dwUserID); }
  void announce(int room) { evening.servers.room(room).announce(inRoom(room)); }
  void tellSystem(int room, uint16_t type, const std::string& words) {
    inRoom(room).tell({df::MDM_CM_SYSTEM, df::SUB_CM_SYSTEM_MESSAGE, SystemMessage{type, 0, 0, words}});
  }

  bool atPublicTable() { return evening.openRooms() && evening.sitDown(); }
  bool beforePrivateScene() {  // which does not come
    auto number = tables.create(fourHands(*evening.servers.accounts.byName("qizhou"))).table->info.dwMappedNum;
    return luck("room9:table:silent*1") && openJoinPage(evening) && confirmRoomNumber(evening, number) &&
           run.until([&] { return evening.table(); });
  }
  void tellResults() {
    std::vector<UserScoreItem> rows{{0, me.dwUserID, me.dwGameID(), df::US_SIT, me.szNickName}};
    inRoom(9).tell({df::MDM_GF_FRAME, df::SUB_GF_TABLE_BATTLE, rows});
  }
  bool betweenClubTables() {  // and the new one gives no answer
    auto& clubs = evening.servers.world.get<Clubs>();
    clubs.lively = false;
    auto& club = *clubs.byID(JoinedClub);
    auto open = [&] { return clubs.openByPreset(club, club.presets.begin()->first)->info.dwMappedNum; };
    auto first = open(), second = open();
    if (!openClubs(evening) || !enterClub(evening, JoinedClub) || !joinClubTable(evening, first)) return false;
    bool asked = luck("room9:sit:silent") && run.tap(TableControl::buttonTag(TableControl::FastDesk)) &&
                 tapInClubRow(evening, second, "加入");
    run.pass(1);
    return asked && !evening.seat();
  }
  bool awaitsAllottedTable() {
    if (!evening.openRooms()) return false;
    evening.lobby()->onStartGame(Mahjong, 5708);
    if (!run.until([&] { return evening.shows(Table); })) return false;
    run.pass(.5);
    evening.table()->changeDesk();
    return run.until([&] { return evening.lobby()->isDistributing(); });
  }
  bool askedToBind() {  // and the server says nothing
    return luck("logon:bind:silent") && openProfile(evening) && press(evening, "绑定手机", UserInfoLayer::BT_BIND_PHONE) &&
           fill(evening, FIELD_PHONE, "13800000000") && fill(evening, FIELD_CODE, "123456") &&
           press(evening, "绑定", BindPhoneLayer::BT_BIND);
  }
  void tellAtLogon(unsigned sub, const auto& record) {
    evening.servers.logon.everybody([&](Peer& peer) { peer.tell(df::MDM_GP_USER_SERVICE, sub, record); });
  }
  bool awaitsRanking() {
    if (!openMatchHall(evening) || !enterWaitingRoom(evening, QuickMatch) || !signUpForMatch(evening)) return false;
    if (!awaitMatchHand(evening)) return false;
    inRoom(10).table->game.playOut();
    run.pass(1);
    return true;
  }
  Peer& cutOff(RoomUser& user) {  // the room can only reach him through this
    user.peer->dwUserID = 0;
    return *std::exchange(user.peer, nullptr);
  }
  bool reads(std::string_view words) {
    return run.awaits(words, 1) && evening.table() && evening.table()->child<SysExitGameLayer>() &&
           run.tap(SysExitGameLayer::BT_CONFIRM);
  }

  bool comesTo(int page) {
    return can([&] { return evening.shows(page); });
  }
  bool can(const std::function<bool()>& goOn) {
    return run.until([&] { return look(), goOn(); }, 30);
  }
  bool leavesTable(int page) {
    run.tap(GameTopInfoView::Back);
    run.pass(.6);
    return run.tap("确定") && comesTo(page);
  }
};

struct Case {
  const char* name;
  std::function<bool(Player&)> happens, goesOn;  // what the servers do; what the player can still do by touch
};
void PrintTo(const Case& one, std::ostream* out) { *out << one.name; }

const Case cases[] = {
    {"AWaitThatNothingEnds",
     [](Player& p) { return createPrivateRoom(p.evening, {"4局", "房卡"}) && (p.evening.table()->showPopWait(), true); },
     [](Player& p) { return p.can([&] { return p.run.tap(PopWaitEx::BT_CLOSE); }) && p.comesTo(Home); }},
    {"AHandBeginsInsteadOfAChangeOfTables",
     [](Player& p) {
       if (!p.atPublicTable() || !p.luck("room:change:silent") || !p.run.tap("换桌")) return false;
       p.run.pass(.1);
       p.evening.seat()->table->start();
       return true;
     },
     [](Player& p) {
       p.run.pass(1);
       return p.evening.shows(Table) && !p.evening.lostLines && p.leavesTable(Rooms);
     }},
    {"AStatusComesInsteadOfThePrivateScene", [](Player& p) { return p.beforePrivateScene() && (p.announce(9), true); },
     [](Player& p) { return p.comesTo(Table) && p.leavesTable(Home); }},
    {"TheResultsComeInsteadOfThePrivateScene", [](Player& p) { return p.beforePrivateScene() && (p.tellResults(), true); },
     [](Player& p) { return reachSummary(p.evening) && leaveSummary(p.evening); }},
    {"TheDissolutionComesInsteadOfThePrivateScene",
     [](Player& p) {
       return p.beforePrivateScene() &&
              (p.inRoom(9).tell({df::MDM_GR_USER, df::SUB_GR_USER_DISMISS_RESULT, UserDismissResult{0, "房间已解散"}}), true);
     },
     [](Player& p) { return p.reads("房间已解散") && p.comesTo(Home); }},
    {"TheOtherClubTableIsFull",
     [](Player& p) { return p.betweenClubTables() && (p.announce(9), p.tellSystem(9, df::SMT_DIALOG, "该桌已满。"), true); },
     [](Player& p) {
       bool read = p.run.awaits("该桌已满。", 1) && p.run.tap(AlertLayer::BT_CLOSE);
       p.run.pass(1);
       return read && !p.run.sees("该桌已满。") && p.leavesTable(df::SCENE_TEAHOUSE);
     }},
    {"TheLineIsLostBeforeATableIsAllotted",
     [](Player& p) {
       if (!p.awaitsAllottedTable()) return false;
       p.luck("agent8:enter:slow*1");
       p.evening.servers.room(8).drop();
       auto waits = [&] { return p.evening.servers.room(8).user(p.me.dwUserID) && p.inRoom(8).waiting.running(); };
       if (!p.run.awaits("重连中...") || !p.run.until(waits)) return false;
       p.inRoom(8).waiting.stop();
       return true;
     },
     [](Player& p) { return p.run.tap(DistributeLayer::BT_LEAVE) && p.comesTo(Rooms); }},
    {"TheGiftComesBeforeTheBinding",
     [](Player& p) { return p.askedToBind() && (p.tellAtLogon(df::SUB_GR_USER_WEALTH, p.me.wealth()), true); },
     [](Player& p) {
       p.run.pass(1);
       p.tellAtLogon(df::SUB_GP_BINDMP_SUCCESS, BindPhoneSuccess{"13800000000", "绑定成功！"});
       return p.run.awaits("绑定成功！", 1) && p.comesTo(df::SCENE_USERINFO);
     }},
    {"TheGiftComesWithoutTheBinding",
     [](Player& p) { return p.askedToBind() && (p.tellAtLogon(df::SUB_GR_USER_WEALTH, p.me.wealth()), true); },
     [](Player& p) { return p.comesTo(df::SCENE_USERINFO); }},
    {"ANoticeThatRunsClosesTheLine",
     [](Player& p) { return p.atPublicTable() && (p.tellSystem(1, df::SMT_CLOSE_LINK | df::SMT_RUNNING, "房间即将维护"), true); },
     [](Player& p) { return p.reads("房间即将维护") && p.comesTo(Rooms); }},
    {"OnlyTheStatusTellsThatTheMatchIsLost",
     [](Player& p) {
       if (!p.awaitsRanking()) return false;
       p.cutOff(p.inRoom(10)).tell(df::MDM_GR_MATCH, df::SUB_GR_MATCH_USTATUS, bytesOf(uint8_t{df::MUS_ELIMINATE}));
       return true;
     },
     [](Player& p) { return p.can([&] { return p.run.tap(MatchSetting::BT_AGAIN); }) && p.comesTo(df::SCENE_MATCHLIST); }},
    {"ReadinessIsRefusedInWords",
     [](Player& p) {
       if (!createPrivateRoom(p.evening, {"4局", "房卡"}) || !p.luck("room9:ready:silent*1") ||
           !p.run.tap(GameClientView::BT_START))
         return false;
       p.run.pass(.5);
       p.tellSystem(9, df::SMT_DIALOG, "请稍后再准备。");
       return true;
     },
     [](Player& p) {
       bool read = p.run.awaits("请稍后再准备。", 1) && p.run.tap(AlertLayer::BT_CLOSE);
       p.run.pass(25);
       return read && !p.evening.lostLines && p.run.tap(GameClientView::BT_START) &&
              p.can([&] { return p.evening.seat()->table->playing(); });
     }},
    {"AnotherTableIsRefusedInWords",
     [](Player& p) {
       if (!p.atPublicTable() || !p.luck("room:change:silent*1") || !p.run.tap("换桌")) return false;
       p.run.pass(.5);
       p.tellSystem(1, df::SMT_DIALOG, "暂无空桌。");
       return true;
     },
     [](Player& p) {
       bool read = p.run.awaits("暂无空桌。", 1) && p.run.tap(AlertLayer::BT_CLOSE);
       p.run.pass(2);
       auto* table = p.evening.seat()->table;
       auto changed = [&] { return p.evening.seat() && p.evening.seat()->table && p.evening.seat()->table != table; };
       return read && p.run.tap("换桌") && p.can(changed) && !p.evening.lostLines;
     }},
    {"ANoticeRunsDuringAChangeOfTables",
     [](Player& p) {
       if (!p.atPublicTable() || !p.luck("room:change:slow*1") || !p.run.tap("换桌")) return false;
       p.run.pass(.5);
       p.tellSystem(1, df::SMT_RUNNING, "欢迎新朋友！");
       p.run.pass(.5);
       return p.run.tap(GameClientView::BT_START);  // the wait covers it
     },
     [](Player& p) {
       p.run.pass(4);
       return p.evening.shows(Table) && p.evening.playHand();
     }},
    {"AVoteCoversTheQuestionBeforeLeaving",
     [](Player& p) {
       if (!createPrivateRoom(p.evening, {"4局", "房卡"})) return false;
       p.run.stage.keyBack();
       p.run.pass(1);
       p.inRoom(9).tell({df::MDM_GF_FRAME, df::SUB_GF_DISMISS_NOTIFY, DismissNotify{1, 300, 1}});
       return p.run.until([&] { return p.evening.table()->child<DismissLayer>(); });
     },
     [](Player& p) {
       p.run.stage.keyBack();
       p.run.pass(1);
       return p.run.tap("确定") && p.comesTo(Home);
     }},
    {"ATableThatEndedLeavesTheNextRoomItsWords",
     [](Player& p) {
       if (!createPrivateRoom(p.evening, {"4局", "房卡"})) return false;
       p.tellResults();
       p.tellSystem(9, df::SMT_CLOSE_GAME, "");
       p.run.pass(1);
       if (p.evening.table() && !leaveSummary(p.evening)) return false;
       for (auto door : {"room1", "agent1"}) p.evening.servers.room(1).shut(door);
       return goHome(p.evening) && p.evening.openRooms() && p.run.tap(entryLimit(500, 0));
     },
     [](Player& p) { return p.run.awaits(Player::Unreachable) && p.comesTo(Rooms); }},
};

struct WaysOut : testing::TestWithParam<Case> {};

TEST_P(WaysOut, IsFoundByTouch) {
  Player player;
  ASSERT_TRUE(player.evening.arriveAs("qinglan") && GetParam().happens(player)) << player.evening.trouble();
  if (!GetParam().goesOn(player))
    FAIL() << (player.evening.reach("a way out", [] { return false; }, 0), player.evening.trouble());
  EXPECT_LE(player.longestLock, 20.5) << "seconds behind a layer that cannot be closed";
}
INSTANTIATE_TEST_SUITE_P(When, WaysOut, testing::ValuesIn(cases), [](auto& info) { return info.param.name; });

}  // namespace
