// Clubs by touch, from the home page to the table and back, and with bad luck on the way.
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "phone/SimPhone.h"
#include "plaza/battle/view/NBattleCreateLayer.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/CTeaHouseAlert.h"
#include "plaza/club/view/CTeaHouseInfo.h"
#include "plaza/club/view/ClubPanel.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/table/view/TableControl.h"
#include "plaza/user/ServerManage.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/BadLuckEvening.h"
#include "tests/support/SimulatedPhone.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/PrivateTableSteps.h"

namespace {

constexpr char Cut[] = "与服务器连接失败，请重试。", Closed[] = "房间维护中，请稍后再试。";

// The tests act on two sides: by touch on the client, and directly on the clubs and tables of the
// server, for things that other people do or that have to be there beforehand.
struct ClubEvening : BadLuckEvening {
  Clubs& clubs = evening.servers.world.get<Clubs>();
  PrivateTables& tables = evening.servers.world.get<PrivateTables>();
  Account& me = *evening.servers.accounts.byName("qinglan");

  // Stops before logging on, so that a test can still arrange tables and presets which the client
  // should find when it arrives.
  void SetUp() override {
    clubs.lively = false;
    evening.start();
    ASSERT_TRUE(evening.reachLogon()) << evening.trouble();
  }
  bool logOn() { return evening.logOn("qinglan", "qinglan123"); }
  bool into(uint32_t group) { return logOn() && openClubs(evening) && enterClub(evening, group); }
  // Opens a table at the server from the club's first preset, with nobody touching the phone, and
  // returns its room number. The club must have at least one preset, for the first one is taken
  // without a check.
  uint32_t tableIn(uint32_t group) {
    auto& club = *clubs.byID(group);
    return clubs.openByPreset(club, club.presets.begin()->first)->info.dwMappedNum;
  }
  // Asks the server and not the client who holds the seat. The room must still exist.
  bool sitsAt(uint32_t room) { return tables.byNumber(room)->player(me.dwUserID); }
  // The link has to be in place before the second change of state, when the client returns and
  // looks for it. It is laid under both spellings of the question, so either one finds it.
  void comeBackBy(const std::string& link) {
    device().background(false);
    device().answers["GetMapNum"] = device().answers["getMapNum"] = link;
    device().background(true);
  }
};

}  // namespace

TEST_F(ClubEvening, TheOwnerMakesAPresetAndPlaysATableOfIt) {
  auto& club = *clubs.byID(OwnClub);
  // With the old presets gone, the one made here is the only one, and opening a table further down
  // cannot pick another.
  club.presets.clear();
  // Kept from before the game, since the last check expects exactly one more.
  auto played = club.members[me.dwUserID].dwBattleCount;
  ASSERT_TRUE(into(OwnClub) && addClubPreset(evening, {"4局", "32倍"})) << evening.trouble();
  ASSERT_TRUE(run.tap(CTeaHouseInfo::BT_TH_PLAYRULE) && run.awaits("封顶:32倍 "));
  run.pass(.5);
  // The preset was made with 32倍 and is changed to 16倍 before any table is opened from it.
  ASSERT_TRUE(run.tap("修改") && run.awaits("16倍") && run.tap("16倍") && run.tap("确认设置") && reachClub(evening, OwnClub));
  run.pass(.5);
  auto room = openClubTable(evening);
  ASSERT_TRUE(room && run.awaits("创建房间成功!") && run.sees("1988")) << evening.trouble();
  // Looks at the table on the server, because the page alone would not prove that the changed
  // preset was used.
  EXPECT_EQ(tables.byNumber(room)->options.at(0), 2);
  ASSERT_TRUE(tapInClubRow(evening, room, "详情"));
  run.pass(.5);
  EXPECT_TRUE(run.tap("邀请好友") && run.awaits("分享邀请成功"));
  run.stage.keyBack();
  ASSERT_TRUE(joinClubTable(evening, room) && playToSummary(evening) && leaveSummary(evening, df::SCENE_TEAHOUSE) &&
              reachClub(evening, OwnClub))
      << evening.trouble();
  // The finished table has left the list, and the number shown after opening it is still the same.
  EXPECT_TRUE(run.awaits("房间：0") && run.sees("1988"));
  EXPECT_TRUE(run.tap(ClubPanel::BT_DESC_EDIT) && run.awaits("AA支付") && run.sees("钻石支付"));
  EXPECT_EQ(clubPage(evening)->getMemberList()->at(me.dwUserID).MemberInfo.dwBattleCount, played + 1);
  ASSERT_TRUE(goHome(evening)) << evening.trouble();
  // Going home the usual way also stops the club service. The test of the lost gateway takes
  // another way and leaves it running.
  EXPECT_FALSE(evening.lobby()->teaHouseFrame().isService());
}

TEST_F(ClubEvening, AMemberHopsToAnotherTableAndIsKickedOut) {
  auto first = tableIn(JoinedClub), second = tableIn(JoinedClub);
  tables.byNumber(second)->info.wServerPort = evening.servers.room(9).open("other");  // looks like another server
  ASSERT_TRUE(into(JoinedClub) && joinClubTable(evening, first)) << evening.trouble();
  // Two tables are open but only one is offered, because the player's own is not counted.
  ASSERT_TRUE(run.tap(TableControl::buttonTag(TableControl::FastDesk)) && run.awaits("可加入: 1"));
  auto third = tableIn(JoinedClub);  // the open list follows the club
  EXPECT_TRUE(run.awaits("可加入: 2") && run.sees(std::to_string(third)));
  // A guest sits down at the server while the list is open, and his name must appear without
  // another tap.
  tables.seat(*tables.byNumber(third), {.wChairID = 0, .dwUserID = 41, .szNickName = "客41"});
  EXPECT_TRUE(run.awaits("客41"));
  // The list goes from 2 back to 1, and the guest has to vanish together with his table.
  tables.close(*tables.byNumber(third));
  EXPECT_TRUE(run.awaits("可加入: 1") && !run.sees("客41"));
  run.stage.keyBack();
  run.pass(.5);
  ASSERT_TRUE(changeClubTable(evening, second)) << evening.trouble();
  // A change of tables gives up the old seat as well as taking the new one.
  EXPECT_TRUE(!sitsAt(first) && sitsAt(second));

  // Leaving the page does not give up the seat. That is why the club can offer the way back, which
  // has to lead to the second table and not the first.
  evening.table()->onExitGame();
  ASSERT_TRUE(reachClub(evening, JoinedClub)) << evening.trouble();
  ASSERT_TRUE(run.tap(CTeaHouseInfo::BT_TH_RETURN_ROOM) &&
              run.until([&] { return evening.shows(df::SCENE_GAME) && sitsAt(second); }));
  evening.table()->onExitGame();
  ASSERT_TRUE(reachClub(evening, JoinedClub)) << evening.trouble();

  // The removal is done in the owner's name at the server, while the member is looking at the
  // club. His page must close by itself and the club must leave his list.
  clubs.remove(*evening.servers.accounts.byID(clubs.byID(JoinedClub)->owner()),
               {.dwGroupID = JoinedClub, .dwMemberID = me.dwUserID});
  EXPECT_TRUE(run.awaits("您已成功退出茶馆！") && run.sees("已加：0个"));
}

TEST_F(ClubEvening, AHandUnderWayKeepsItsPlayerAndEndsTheOffer) {
  auto first = tableIn(JoinedClub), second = tableIn(JoinedClub);
  ASSERT_TRUE(into(JoinedClub) && joinClubTable(evening, first)) << evening.trouble();
  // Waits until the server has begun the hand, for before that a change of tables would still be
  // allowed.
  ASSERT_TRUE(run.tap(GameClientView::BT_START) && run.until([&] { return tables.byNumber(first)->begun(); }, 30));
  run.pass(5);
  ASSERT_TRUE(run.tap(TableControl::buttonTag(TableControl::FastDesk)) && tapInClubRow(evening, second, "加入"));
  EXPECT_TRUE(run.awaits("本局已经开始，暂时不能换桌"));
  // The refused change must not leave the other room's number behind as the current one.
  EXPECT_EQ(ServerManage.dwCurMappedNum, first);
  // Plays until the server has recorded the first hand. The bound of 4000 rounds, half a second
  // each, is 2000 seconds of play, so a hand that hangs ends in a failed check instead of an
  // endless loop.
  for (int i = 0; i < 4000 && tables.byNumber(first)->hands.empty(); ++i) evening.playOn(), run.pass(.5);
  run.pass(1);
  // Once a hand has been played, the offer to change tables is taken away altogether.
  EXPECT_FALSE(run.find(TableControl::buttonTag(TableControl::FastDesk)));
}

TEST_F(ClubEvening, ALinkLeadsIntoItsClubFromAnywhere) {
  // A link with chaguan before the number leads to a club, while a bare number, as further down,
  // leads to a room. It is set before logging on, so this first one is found on the way in.
  device().answers["GetMapNum"] = device().answers["getMapNum"] = "chaguan620518";
  logOn();  // the home page passes by
  ASSERT_TRUE(reachClub(evening, OwnClub)) << evening.trouble();
  ASSERT_TRUE(run.tap(ClubPanel::BT_SHARE));
  // The link that is shared has to carry this club's number, or friends would land somewhere else.
  EXPECT_NE(device().calls.back().arguments.toJson().find("WxGroupShare.aspx?GroupID=620518&StationID=2000"), std::string::npos);
  auto toCreatePage = [&] {
    return run.tap(CTeaHouseInfo::BT_INFO_CREATE) && evening.reachPage("club-create", df::SCENE_BATTLE_CREATE);
  };
  ASSERT_TRUE(toCreatePage());
  comeBackBy("123456");  // a room
  ASSERT_TRUE(evening.reachPage("battle-find", df::SCENE_BATTLE_FIND)) << evening.trouble();
  run.pass(10);
  // A message may lie over the page and take the first press, so up to three are made, but none
  // once the page is left.
  for (int presses = 0; presses < 3 && evening.shows(df::SCENE_BATTLE_FIND); ++presses) run.stage.keyBack(), run.pass(1);
  ASSERT_TRUE(reachClub(evening, OwnClub) && toCreatePage()) << evening.trouble();
  comeBackBy("chaguan208816");  // another club
  ASSERT_TRUE(reachClub(evening, JoinedClub)) << evening.trouble();
  // The first press leaves the club for the list of clubs, which is the same scene; the second
  // leads home.
  for (int page : {df::SCENE_TEAHOUSE, df::SCENE_GAMELIST}) {
    run.stage.keyBack();
    run.pass(1);
    EXPECT_TRUE(evening.shows(page));
  }
  comeBackBy("chaguan620518");
  ASSERT_TRUE(reachClub(evening, OwnClub)) << evening.trouble();
}

TEST_F(ClubEvening, TheGatewayIsLostAndFoundBehindOtherPages) {
  auto room = tableIn(OwnClub);
  ASSERT_TRUE(into(OwnClub) && joinClubTable(evening, room)) << evening.trouble();
  // The line is lost while the table covers the club, so the club page has to recover it when the
  // player returns.
  evening.servers.gateway.drop();
  run.pass(1);
  evening.table()->onExitGame();
  ASSERT_TRUE(reachClub(evening, OwnClub)) << evening.trouble();
  EXPECT_TRUE(run.sees("房间：1"));

  evening.lobby()->onChangeToDstView(SCENE_GAMELIST);  // as after a room's link: the service was not stopped
  // Opened while the player is away from the club. If the page showed what it knew before, it
  // would still read 1.
  tableIn(OwnClub);
  run.pass(1);
  ASSERT_TRUE(openClubs(evening) && enterClub(evening, OwnClub)) << evening.trouble();
  EXPECT_TRUE(run.sees("房间：2"));
}

TEST_F(ClubEvening, EveryPageOfAClubIsLiveAgainAfterItsLineWasLost) {
  // Five seconds pass after the loss, so that the client can connect again on whichever page is
  // open.
  auto loseLine = [&] { evening.servers.gateway.drop(), run.pass(5); };
  auto room = tableIn(OwnClub);
  ASSERT_TRUE(into(OwnClub)) << evening.trouble();
  loseLine();
  ASSERT_TRUE(reachClub(evening, OwnClub)) << evening.trouble();
  // This table is opened at the server alone, so the count reaches 2 only if news come through on
  // the new line.
  tableIn(OwnClub);
  EXPECT_TRUE(run.awaits("房间：2"));

  ASSERT_TRUE(run.tap(CTeaHouseInfo::BT_INFO_CREATE) && evening.reachPage("club-create", df::SCENE_BATTLE_CREATE));
  loseLine();
  ASSERT_TRUE(run.tap(NBattleCreateLayer::BT_CREATE) && run.awaits("创建房间成功!") && reachClub(evening, OwnClub))
      << evening.trouble();

  ASSERT_TRUE(joinClubTable(evening, room)) << evening.trouble();
  loseLine();
  tableIn(OwnClub);
  run.pass(1);
  // Four tables are open by now: the first, one opened at the server, one created by touch and the
  // last. The player sits at one of them, which leaves 3 to join.
  EXPECT_TRUE(run.tap(TableControl::buttonTag(TableControl::FastDesk)) && run.awaits("可加入: 3"));
}

TEST_F(ClubEvening, BadLuckEndsInWordsAndAWayOn) {
  auto room = tableIn(OwnClub);
  ASSERT_TRUE(logOn()) << evening.trouble();
  // The steps go one question deeper each time: the list of clubs, a club, and a table in it. The
  // last calls the page directly instead of touching a button.
  std::pair<std::string, std::function<void()>> steps[] = {
      {"club", [&] { run.tap(GameListLayer::BT_TEAHOUSE); }},
      {"club-enter", [&] { openClubs(evening) && run.awaits("620518") && run.tap("620518"); }},
      {"dismiss", [&] { openClubs(evening) && enterClub(evening, OwnClub), clubPage(evening)->onDismissBattle(Mahjong, room); }}};
  std::pair<const char*, const char*> lucks[] = {{":refuse", Maintenance}, {":drop", Cut}, {":cut", Cut}, {":silent", ""}};
  for (auto& [name, step] : steps)
    for (auto [luck, reads] : lucks) {
      if (name == "dismiss" && std::string(luck) == ":cut") continue;  // it would dismiss the table
      bool silent = !*reads;                                           // then the player closes the wait
      // Closing the wait leads out of the clubs to the home page, while a failure that is told
      // leaves the player among them.
      meet({"gateway"}, {(name + luck).c_str(), reads, silent ? df::SCENE_GAMELIST : df::SCENE_TEAHOUSE}, [&] {
        step();
        // The button to close comes only after a while, so the tap is tried until it hits.
        if (silent) run.until([&] { return run.tap(PopWaitEx::BT_CLOSE); });
      });
      ASSERT_TRUE(goHome(evening)) << name << luck << evening.trouble();
      run.pass(60);  // lines that break one after the other would count as an unreachable server
    }
  // After eleven misfortunes the way into the club must still be open.
  EXPECT_TRUE(openClubs(evening) && enterClub(evening, OwnClub)) << evening.trouble();
}

TEST_F(ClubEvening, AChangeOfTablesThatFailsLeadsBackIntoTheClub) {
  auto first = tableIn(JoinedClub), second = tableIn(JoinedClub);
  ASSERT_TRUE(into(JoinedClub)) << evening.trouble();
  // The change can fail at entering the room or at taking the seat. By then the player is on his
  // way from the old table, so the club is where he has to land.
  for (Row row : {Row{"enter:refuse", Closed, df::SCENE_TEAHOUSE}, Row{"sit:refuse", Closed, df::SCENE_TEAHOUSE},
                  Row{"enter:drop", "", df::SCENE_TEAHOUSE}, Row{"sit:silent", "", df::SCENE_TEAHOUSE}}) {
    // Each failure ends in the club, so the player sits down at the first table again before the
    // next one.
    ASSERT_TRUE(joinClubTable(evening, first)) << evening.trouble();
    meet({"room", "agent"}, row,
         [&] { run.tap(TableControl::buttonTag(TableControl::FastDesk)) && tapInClubRow(evening, second, "加入"); });
  }
}

TEST_F(ClubEvening, AChangeToATableWithoutAnAddressLeadsBackIntoTheClub) {
  auto first = tableIn(JoinedClub), lost = tableIn(JoinedClub);
  auto& address = tables.byNumber(lost)->info;
  // Cleared before the client logs on, so it learns of the table without an address from the
  // beginning. The change cannot even start to connect, and must not leave the player waiting.
  address.wServerID = address.wServerPort = 0;
  ASSERT_TRUE(into(JoinedClub) && joinClubTable(evening, first)) << evening.trouble();
  ASSERT_TRUE(run.tap(TableControl::buttonTag(TableControl::FastDesk)) && tapInClubRow(evening, lost, "加入"));
  EXPECT_TRUE(reachClub(evening, JoinedClub)) << evening.trouble();
}

// Covers two sides of presets: the owner reads why his was refused and stays in the club, and a
// member of another club opens a table from one that exists.
TEST_F(ClubEvening, AMemberSitsDownAtTheTableHeOpensAndARefusedPresetIsTold) {
  ASSERT_TRUE(into(OwnClub)) << evening.trouble();
  meet({"gateway"}, {"preset-append:refuse", Maintenance, df::SCENE_TEAHOUSE}, [&] { addClubPreset(evening, {}); });
  ASSERT_TRUE(goHome(evening) && openClubs(evening) && enterClub(evening, JoinedClub)) << evening.trouble();
  ASSERT_TRUE(run.tap(CTeaHouseInfo::BT_INFO_CREATE) && run.awaits("创建") && run.tap("创建"));
  ASSERT_TRUE(run.until([&] { return evening.shows(df::SCENE_GAME); }));
  // The seat is checked at the server and the room and club in the client, as the member made no
  // second tap to join. An owner who opens a table in the first test has to join it himself.
  EXPECT_TRUE(sitsAt(ServerManage.dwCurMappedNum) && ServerManage.nCurGroupID == JoinedClub);
}
