// The club scene while the practice servers change things behind it.
#include <gtest/gtest.h>

#include "plaza/club/view/CTeaHouseAlert.h"
#include "plaza/club/view/CTeaHouseInfo.h"
#include "plaza/club/view/TeaHousePlayRule.h"
#include "plaza/club/view/records/MemberRows.h"
#include "plaza/user/ServerManage.h"
#include "tests/support/SampleClub.h"
#include "tests/support/Talk.h"
#include "tools/evening/TouchPlayer.h"

namespace {

// The sample, clubs, tables and club are the practice servers' side, and scene is the client's:
// tests change the former and look at the latter. The order of the members matters, as later
// references come from earlier ones.
struct ClubHall : testing::Test {
  Driver run;
  SampleClub& sample = sampleClub(run);
  ClientScene& scene = *sample.above<ClientScene>();
  Clubs& clubs = sample.clubs;
  PrivateTables& tables = sample.tables;
  Club& club = *clubs.byID(OwnClub);

  ClubHall() { clubs.lively = false; }
  // Needs at least one preset. Tests that open many tables raise the club's wealth first.
  PrivateTable& newTable() { return *clubs.openByPreset(club, club.presets.begin()->first); }
  // Gives the lowest free chair: with 0 and 2 taken, chair 1. It knows no upper bound, so callers
  // see to it that there is room.
  void seat(PrivateTable& table, uint32_t user) {
    uint16_t chair = 0;
    while (std::ranges::count(table.players, chair, &UserScoreItem::wChairID)) ++chair;
    UserScoreItem player;
    player.wChairID = chair, player.dwUserID = user, player.szNickName = "客" + std::to_string(user);
    tables.seat(table, player);
  }
  // Waits up to ten seconds for a push to show, while run.sees() looks at what is there now.
  bool sees(std::string_view text) { return run.awaits(text, 10); }
  bool tap(auto what) {  // and lets the answer come, and a dialog open or close
    bool there = run.tap(what);
    run.pass(.5);
    return there;
  }
};

using Hall = std::map<uint32_t, std::pair<std::set<uint32_t>, std::size_t>>;  // by room: who sits there, hands played

}  // namespace

TEST_F(ClubHall, ShowsWhatTheServerHoldsAfterAnyRunOfPushes) {
  club.item.GroupWealth.lIngot = 100000;
  auto& page = sample.open(OwnClub);
  // The fixed seed makes a failing run repeat itself.
  std::mt19937 dice(3);
  for (uint32_t step = 0; step < 600; ++step) {
    bool joinable = step >= 300;
    if (step == 300) run.tap(int(RoomFilter::Joinable));
    auto open = clubs.tablesOf(club);
    auto* table = open.empty() ? nullptr : tables.byNumber(open[dice() % open.size()]->info.dwMappedNum);
    auto user = clubs.regulars[1 + dice() % 20];
    // Half of the throws, 5 to 9, seat somebody. With no table open there is nothing to pick, so
    // one is opened.
    switch (table ? dice() % 10 : 0) {
      case 0:
        newTable();
        break;
      case 1:
        if (open.size() > 6) tables.close(*table);
        break;
      case 2:
        if (table->players.size() == 3) tables.addHand(*table, {}, {});
        break;
      case 3:
        if (!table->players.empty()) tables.unseat(*table, table->players[dice() % table->players.size()].dwUserID);
        break;
      case 4:
        // remove() returns an error text, so a user who was no member is added, and a member is
        // just removed.
        if (!clubs.remove(sample.me(), {.dwGroupID = OwnClub, .dwMemberID = user}).empty()) clubs.addMember(club, user);
        break;
      default:
        if (table->players.size() < 3) seat(*table, 5000 + step);
    }
    // Compares after steps 19, 39 and so on, so that twenty steps pile up between two looks.
    if (step % 20 != 19) continue;
    run.pass(.2);
    Hall held, shown;
    for (auto* one : clubs.tablesOf(club)) {
      // The filter hides full tables and those with a hand played.
      if (joinable && (one->players.size() == 3 || !one->hands.empty())) continue;
      // This also enters a table where nobody sits, which the page has to show too.
      held[one->info.dwMappedNum].second = one->hands.size();
      for (auto& player : one->players) held[one->info.dwMappedNum].first.insert(player.dwUserID);
    }
    for (auto& row : page.child<CTeaHouseInfo>()->shownRooms()) {
      shown[row.dwMappedNum].second = row.wFinishCount;
      for (auto& player : row.tableUserList) shown[row.dwMappedNum].first.insert(player.dwUserID);
    }
    ASSERT_EQ(shown, held) << "after step " << step;
    ASSERT_EQ(page.getMemberList()->size(), club.members.size());
    for (auto& text : {"房间：" + std::to_string(held.size()), memberCount(club.item.GroupProperty),
                       std::to_string(club.item.GroupWealth.lIngot)})
      ASSERT_TRUE(run.sees(text)) << text << " after step " << step;
  }
}

TEST_F(ClubHall, TwoHundredTablesHaveAsFewRowsAsTenAndAPushRedrawsOne) {
  club.item.GroupWealth.lIngot = 100000;
  for (int i = 0; i < 200; ++i) newTable();
  auto& page = sample.open(OwnClub);
  ASSERT_TRUE(run.sees("房间：200"));
  auto& list = *seenNodes<Scroller>(page).back();
  // Goes down row by row, so a list that kept a row for each table it passed would fail the count
  // below.
  for (int row = 0; row <= 100; ++row) list.scrollTo(row * ClubRoomCell::Height);
  EXPECT_LE(list.content.children().size(), 6U);

  for (auto* label : seenNodes<Label>(list)) label->text = "stale";  // a row that is filled again loses the mark
  auto before = std::ranges::count(run.texts(), "stale");
  // Table 101 is in view at this place, so its row is redrawn: two labels lose the mark, and the
  // other rows keep theirs.
  seat(*tables.byNumber(clubs.tablesOf(club)[101]->info.dwMappedNum), 42);
  ASSERT_TRUE(sees("客42"));
  EXPECT_EQ(before - std::ranges::count(run.texts(), "stale"), 2);  // that row's number and progress
  newTable();
  ASSERT_TRUE(sees("房间：201"));
  EXPECT_EQ(list.offset(), 100 * ClubRoomCell::Height);
}

TEST_F(ClubHall, TwoThousandMembersHaveAsFewRowsAsTenAndAPushKeepsThePlace) {
  auto addMember = [&](int number) { clubs.addMember(club, sample.servers.accounts.add(std::to_string(number), "").dwUserID); };
  // These join before the club is opened and come with its list; the one added later comes as a
  // push.
  for (int i = 0; i < 2000; ++i) addMember(i);
  auto& page = sample.open(OwnClub);
  ASSERT_TRUE(tap(CTeaHouseInfo::BT_HOUSE_SCORE) && tap("成员"));
  auto& list = *seenNodes<List<MemberExRow>>(page).at(0);
  EXPECT_EQ(list.items.size(), club.members.size());
  for (int row = 0; row <= 1500; ++row) list.scrollTo(row * MemberExRow::Height);
  EXPECT_LE(list.content.children().size(), 7U);
  EXPECT_TRUE(run.sees("暂未进行过约战"));

  addMember(2000);
  ASSERT_TRUE(run.until([&] { return list.items.size() == club.members.size(); }));
  EXPECT_EQ(list.offset(), 1500 * MemberExRow::Height);
  EXPECT_LE(list.content.children().size(), 7U);
}

TEST_F(ClubHall, ADoubleTapDeletesOnePreset) {
  sample.open(OwnClub);
  // There are two presets, so a second tap that counted would leave none. The half second below
  // gives such a deletion time to show.
  ASSERT_TRUE(tap(CTeaHouseInfo::BT_TH_PLAYRULE) && run.doubleTap("删除", .32) && sees("已设：1个"));
  run.pass(.5);
  EXPECT_EQ(club.presets.size(), 1U);
}

TEST_F(ClubHall, ALinkGetsPastOpenDialogsAndUnansweredRequests) {
  auto& page = sample.open();
  // The search gets no answer, so the link meets an open dialog and a running wait at once.
  sample.servers.luck.add("gateway:club-search:silent");
  page.showJoinDlg();
  page.onSeachTeaHouse(OtherClub);
  page.onStartGroup(JoinedClub);
  EXPECT_TRUE(run.until([&] { return page.curGroupID() == JoinedClub; }));
  EXPECT_FALSE(page.child<Dialog>() || scene.isWaiting());
}

TEST_F(ClubHall, ALinkAsksOnceAndLeadsOnlyIntoHisOwnClubs) {
  newTable();
  auto& page = sample.open();
  // The first request is lost, and a success without the club does not count as being in it. The
  // two taps that follow must still list the table once.
  sample.servers.luck.add("gateway:club-enter:silent*1");
  page.onStartGroup(OwnClub);
  run.pass(.1);
  scene.teaHouseFrame().onSocketEvent({df::MDM_GA_GROUP_SERVICE, df::SUB_GA_ENTER_SUCCESS});  // without the club: he asks again
  for (int taps = 0; taps < 2; ++taps) page.onStartGroup(OwnClub);
  ASSERT_TRUE(sees("房间：1"));
  run.pass(1);
  EXPECT_EQ(page.getBattleTableList()->size(), 1U);

  // He is no member, so the link leads nowhere, and becoming one a moment later must not make it
  // work after the fact.
  page.onStartGroup(OtherClub);  // where he has only applied
  clubs.addMember(*clubs.byID(OtherClub), sample.me().dwUserID);
  run.pass(1);
  EXPECT_EQ(page.curGroupID(), OwnClub);
}

TEST_F(ClubHall, TheServerHearsOfEveryLeaving) {
  std::string heard;
  // Listens at the gateway itself, so a message is written down when it has really arrived.
  auto note = [&](unsigned main, unsigned sub, const char* step) {
    sample.servers.gateway.on(main, sub, step, [&heard, step](Peer&, const CCmd_Data&) { heard += step; });
  };
  note(df::MDM_GA_GROUP_SERVICE, df::SUB_GA_LEAVE_GROUP, "club ");
  note(df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_LEAVE_SERVER, "service ");
  // Clearing first keeps the steps apart, and the second that passes lets the message arrive.
  auto leaves = [&](const std::function<void()>& how) {
    heard.clear(), how(), run.pass(1);
    return heard;
  };
  auto& page = sample.open(JoinedClub);
  EXPECT_EQ(leaves([&] { run.stage.keyBack(); }), "club ");
  page.onEnterTeaHouse(JoinedClub);
  ASSERT_TRUE(run.until([&] { return page.curGroupID(); }));
  auto& owner = *sample.servers.accounts.byID(clubs.byID(JoinedClub)->owner());
  // Even a member who is put out reports that he leaves; after the dissolution below there is no
  // club left to leave.
  EXPECT_EQ(leaves([&] { clubs.remove(owner, {.dwGroupID = JoinedClub, .dwMemberID = sample.me().dwUserID}); }), "club ");
  page.onEnterTeaHouse(OwnClub);
  ASSERT_TRUE(run.until([&] { return page.curGroupID(); }));
  EXPECT_EQ(leaves([&] { clubs.dissolve(sample.me(), {.dwGroupID = OwnClub}); }), "");
  EXPECT_EQ(leaves([&] { scene.onChangeToDstView(SCENE_GAMELIST); }), "service ");
}

TEST_F(ClubHall, TheDetailFollowsItsTableAndClosesWithIt) {
  auto& table = newTable();
  auto& page = sample.open(OwnClub);
  ASSERT_TRUE(tap("详情"));
  // Three players fill the table. The open dialog has to follow each push without being opened
  // again.
  for (uint32_t user : {41U, 42U, 43U}) seat(table, user);
  EXPECT_TRUE(sees("房间已满员，无法加入。") && run.sees("人数:3/3"));
  tables.addHand(table, {}, {});
  EXPECT_TRUE(sees("房间已开始，正在游戏中。") && run.sees("类型:0/4局") && run.sees("1/4局"));
  tables.close(table);
  EXPECT_TRUE(sees("房间：0") && !page.child(CTeaHouse::DLG_ROOMMEMBER));
}

TEST_F(ClubHall, TheOwnerDismissesATableAndTablesOpenByThemselves) {
  newTable();
  sample.open(OwnClub);
  ASSERT_TRUE(tap("解散") && run.sees("是否确定解散房间？") && tap(CTeaHouseAlert::BT_CONFIRM));
  EXPECT_TRUE(sees("房间解散成功！") && run.sees("房间：0") && run.sees("2000") && tap(CTeaHouseAlert::BT_CONFIRM));

  // The double tap has to count as one, or the switch would be off again. Each of the two presets
  // then opens a table.
  ASSERT_TRUE(tap(CTeaHouseInfo::BT_TH_PLAYRULE) && run.doubleTap(TeaHousePlayRule::CBT_AUTO));
  EXPECT_TRUE(sees("操作成功！") && sees("房间：2"));
  EXPECT_TRUE(static_cast<CheckBox*>(run.find(TeaHousePlayRule::CBT_AUTO))->on);
  // The switch goes off and both presets are deleted. With nothing to open it then refuses, and
  // the club's flag stays off.
  ASSERT_TRUE(tap(TeaHousePlayRule::CBT_AUTO) && tap("删除") && tap("删除") && sees("已设：0个"));
  ASSERT_TRUE(tap(TeaHousePlayRule::CBT_AUTO));
  EXPECT_TRUE(run.sees("请您先设置茶馆玩法，才可操作自动开房"));
  EXPECT_FALSE(club.item.GroupBattleRule.bAutoCreated);
}

TEST_F(ClubHall, LowWealthIsToldOnceALogOn) {
  // One below the limit of 100 that the notice names.
  club.item.GroupWealth.lIngot = 99;
  ServerManage.bTeahouseNotice = true;
  auto& page = sample.open(OwnClub);
  EXPECT_TRUE(run.sees("\"听雨茶馆\"茶馆内钻石数量低于100，请您及时补充钻石！"));
  // The first press closes the notice and the second leaves the club; entering it again must stay
  // quiet.
  for (int presses = 0; presses < 2; ++presses) run.stage.keyBack(), run.pass(.5);
  ASSERT_TRUE(tap("620518") && page.curGroupID());
  EXPECT_FALSE(page.child(CTeaHouse::DLG_ALERT));
}

TEST_F(ClubHall, NoDialogOutlivesItsClub) {
  auto& page = sample.open(OwnClub);
  page.showPlayRuleDlg(true);
  page.showDeleteGroupDlg();
  page.showRuleDlg();
  clubs.dissolve(sample.me(), {.dwGroupID = OwnClub});
  EXPECT_TRUE(sees("茶馆ID：620518，已经解散。") && run.sees("已建：0个"));
  // The one dialog left is the notice of the dissolution.
  EXPECT_EQ(seenNodes<Dialog>(page).size(), 1U);
}

TEST_F(ClubHall, ALogOnElsewhereEndsTheService) {
  sample.open(OwnClub);
  // A second connection logs on as the same user, which ends the first one's service.
  Talk other(
      run, sample.servers.house.gatewayPort,
      {df::MDM_GA_LOGIC_SERVICE, df::SUB_GA_LOGON_SERVER, TH_LogonServer{sample.me().dwUserID, 0, 2, sample.me().szLogonPass}});
  ASSERT_TRUE(sees("其他地方登录，当前服务器连接断开！"));
  run.stage.keyBack();
  EXPECT_FALSE(scene.teaHouseFrame().isService());
}
