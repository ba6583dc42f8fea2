// A club's life by touch on two phones, and what bad luck does to its dialogs.
#include "plaza/club/view/CTeaHouseAlert.h"
#include "plaza/club/view/CTeaHouseInfo.h"
#include "plaza/club/view/records/CTeaHouseBattleDetail.h"
#include "plaza/club/view/records/CTeaHouseOwner.h"
#include "plaza/club/view/records/ResultList.h"
#include "plaza/user/BattleRecordItem.h"
#include "plaza/user/GlobalUserItem.h"
#include "practice/world/Results.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/BadLuckEvening.h"
#include "tools/evening/ClubManagementSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/PrivateTableSteps.h"
#include "tools/evening/TouchPlayer.h"

namespace {

// Only the client is started again when the player changes; the servers and their world stay. So
// what one player does on his phone is there when the other logs on, and the reference to the
// clubs holds for the whole test.
struct ClubManagement : BadLuckEvening {
  Clubs& clubs = evening.servers.world.get<Clubs>();
  // A second folder keeps what the client stores for one player apart from what it stores for the
  // other.
  TestFolder otherPhone;

  // Works for accounts whose password is their name followed by 123, such as qinglan with
  // qinglan123. The chain stops at the first step that fails, so the steps after it do not run on
  // a wrong page.
  bool comeAs(const std::string& name, const TestFolder& on) {
    clubs.lively = false;
    evening.startAgain(on.path);
    return evening.reachLogon() && evening.logOn(name, name + "123") && openClubs(evening);
  }
  // Words and scene must hold at the same moment, so the same words on another page do not count.
  bool reads(const std::string& words) {
    return run.until([&] { return run.sees(words) && evening.shows(df::SCENE_TEAHOUSE); });
  }
};

}  // namespace

// Two players take turns: the owner founds the club, the other applies, and the owner admits him.
// They play one table, which must then turn up in the records, and at last the owner undoes it all
// by removing the member and dissolving the club.
TEST_F(ClubManagement, FromFoundingToDissolving) {
  auto& friendly = *evening.servers.accounts.byName("yuanshan");
  ASSERT_TRUE(comeAs("qinglan", phone)) << evening.trouble();
  auto group = foundClub(evening, "竹林小院");
  ASSERT_TRUE(group && comeAs("yuanshan", otherPhone) && applyToClub(evening, group)) << evening.trouble();
  ASSERT_TRUE(comeAs("qinglan", phone) && enterClub(evening, group) && readLowWealth(evening) &&
              admitApplicant(evening, friendly.dwGameID()) && putIntoClub(evening, 100))
      << evening.trouble();
  EXPECT_TRUE(clubs.byID(group)->members.contains(friendly.dwUserID));

  auto room = openClubTable(evening, {"4局"});
  ASSERT_TRUE(room && joinClubTable(evening, room)) << evening.trouble();
  auto& tables = evening.servers.world.get<PrivateTables>();
  // The guests need no phones. One regular is made a member directly at the server, and both are
  // invited to the table there, while only the owner plays by touch.
  clubs.addMember(*clubs.byID(group), clubs.regulars[0]);
  for (auto* guest : {&friendly, evening.servers.accounts.byID(clubs.regulars[0])}) tables.invite(*tables.byNumber(room), *guest);
  auto summary = playToSummary(evening);
  ASSERT_TRUE(summary && leaveSummary(evening, df::SCENE_TEAHOUSE) && reachClub(evening, group)) << evening.trouble();

  ASSERT_TRUE(openClubRecords(evening)) << evening.trouble();
  // The club was given 100 diamonds, so what it has spent is 100 less what the server still holds
  // for it. With 92 left, the page would have to read 8.
  EXPECT_TRUE(reads("建房总数：1") && reads("消耗钻石：" + std::to_string(100 - clubs.byID(group)->item.GroupWealth.lIngot)));
  for (auto& player : summary->UserScoreList) EXPECT_TRUE(run.sees(signedScore(player.lScore)));
  run.tap("统计");
  // A table may end without a big winner, and then the statistics must stay at 0.
  EXPECT_TRUE(reads(lastBigWinner(summary->UserScoreList) ? "大赢家总数：1" : "大赢家总数：0"));
  run.tap("战绩");
  run.tap(CTeaHouseOwner::BT_LATEST);
  ASSERT_TRUE(reads("最新总数：1") && openClubResult(evening, room)) << evening.trouble();
  // The code is taken from the server's record of the first hand, to find the row on the page
  // whose replay button is tapped.
  auto code = std::to_string(evening.servers.world.get<Results>().all().front().hands[0].dwPlayBackCode);
  ASSERT_TRUE(tapInRow(run, code, CTeaHouseBattleDetail::BT_REPLAY));
  // A replay runs in the same scene as a live table, so the guest's name must be seen as well
  // before it counts as open.
  ASSERT_TRUE(evening.reach("club-replay", [&] { return evening.shows(df::SCENE_GAME) && run.sees(friendly.szNickName); }))
      << evening.trouble();
  run.pass(5);
  // The back key does not end the replay by itself; the question it raises has to be confirmed,
  // after half a second for it to appear.
  run.stage.keyBack();
  run.pass(.5);
  run.tap("确定");
  ASSERT_TRUE(reachClub(evening, group)) << evening.trouble();

  ASSERT_TRUE(removeMember(evening, friendly.dwGameID())) << evening.trouble();
  EXPECT_FALSE(clubs.byID(group)->members.contains(friendly.dwUserID));
  ASSERT_TRUE(dissolveClub(evening)) << evening.trouble();
  // Both must be false: the club is gone at the server, and its name is gone from the screen.
  EXPECT_FALSE(clubs.byID(group) || run.sees("竹林小院"));
}

TEST_F(ClubManagement, EveryQueryThatFailsEndsInWords) {
  ASSERT_TRUE(comeAs("qinglan", phone) && enterClub(evening, OwnClub)) << evening.trouble();
  // Read at the time of the tap, not here, because the records page is not open yet. It takes the
  // first result of the first list, so that page must be showing at least one.
  auto room = [&] { return "房号: " + std::to_string(seenNodes<ResultList>(*clubPage(evening))[0]->items[0].dwMappedNum); };
  std::pair<const char*, std::function<void()>> steps[] = {
      {"web:getgroupbattleinfo", [&] { run.tap("本周"); }},
      {"web:getgroupbattlebalance", [&] { run.tap("统计"); }},
      {"web:GetGroupNewBattleInfo", [&] { run.tap(CTeaHouseOwner::BT_LATEST); }},
      {"web:getgroupbattlegame", [&] { tapInRow(run, room(), ScoreRow::BT_DETAIL); }},
      {"web:GetGroupBattleUserScore",
       [&] { clubPage(evening)->showUserGameBalanceDlg(ClubUser::of(GlobalUserItem), Period::Today); }}};
  // Five questions with five misfortunes make 25 passes, and all of them must end in the same
  // words on the club page.
  for (auto& [door, step] : steps)
    for (auto* misfortune : {"silent", "refuse", "drop", "cut", "garbage"}) {
      SCOPED_TRACE(door);
      // The page is opened afresh for each pass, because the step before may have changed its tab.
      // Dialogs that a step leaves behind are removed after it, or they would lie over the next
      // one.
      ASSERT_TRUE(openClubRecords(evening)) << evening.trouble();
      meet({door}, {misfortune, NoRecordsCame, df::SCENE_TEAHOUSE}, step);
      while (auto* dialog = clubPage(evening)->child<Dialog>()) dialog->remove();
    }
}

// A request is left without an answer while the server sends other club news down the same line.
// The wait must go on, for ending it would tell the player that his request was done.
TEST_F(ClubManagement, NewsThatNobodyAskedForAreNoAnswer) {
  ASSERT_TRUE(comeAs("qinglan", phone) && enterClub(evening, OwnClub)) << evening.trouble();
  evening.servers.luck.add("gateway:club-update:silent");
  clubPage(evening)->operateWealth(5);
  // The request has to be on its way before the news arrive.
  run.pass(.1);
  evening.servers.gateway.everybody([&](Peer& peer) {
    // Both messages belong to the same service as the missing answer, and one even concerns the
    // same club, so they are the likeliest to be mistaken for it.
    peer.tell(df::MDM_GA_GROUP_SERVICE, df::SUB_GA_GROUP_PROPERTY, clubs.byID(OwnClub)->item.GroupProperty);
    peer.tell(df::MDM_GA_GROUP_SERVICE, df::SUB_GA_MEMBER_DELETE, TH_MemberDelete{OwnClub, clubs.regulars[0]});
  });
  run.pass(4);
  // The button to close the wait is there only if neither message has ended it.
  EXPECT_TRUE(run.find(PopWaitEx::BT_CLOSE));
}

TEST_F(ClubManagement, NoRequestThatFailsClaimsSuccess) {
  ASSERT_TRUE(comeAs("qinglan", phone)) << evening.trouble();
  auto inside = [&] { return enterClub(evening, OwnClub); };
  auto gameID = [&](std::size_t regular) { return evening.servers.accounts.byID(clubs.regulars[regular])->dwGameID(); };
  // Searching and applying share one step, since an application passes through both questions; the
  // luck alone decides which of them fails. The steps inside a club enter it first, because each
  // pass starts from the list of clubs.
  std::pair<std::string, std::function<bool()>> steps[] = {
      {"club-found", [&] { return foundClub(evening, "竹林小院") != 0; }},
      {"club-search", [&] { return applyToClub(evening, OtherClub); }},
      {"club-apply", [&] { return applyToClub(evening, OtherClub); }},
      {"club-decide", [&] { return inside() && admitApplicant(evening, gameID(clubs.regulars.size() - 1)); }},
      {"club-update", [&] { return inside() && putIntoClub(evening, 5); }},
      {"club-remove", [&] { return inside() && removeMember(evening, gameID(0)); }},
      {"club-dissolve", [&] { return inside() && dissolveClub(evening); }}};
  for (auto& [name, step] : steps) {
    // When the line drops during a payment into the club, the client cannot know whether it went
    // through. An invitation to try again could make the player pay twice, so this step has words
    // of its own.
    auto* cut = name == "club-update" ? BaseFrame::MayBeDone : "与服务器连接失败，请重试。";
    for (Row row : {Row{"refuse", Maintenance, df::SCENE_TEAHOUSE}, Row{"drop", cut, df::SCENE_TEAHOUSE},
                    Row{"silent", "", df::SCENE_GAMELIST}}) {  // he closes the wait layer, which leaves the clubs
      SCOPED_TRACE(name);
      meet({("gateway:" + name).c_str()}, row, [&] {
        EXPECT_FALSE(step());
        // The silent row has no words to wait for, so the player ends it by hand.
        if (!*row.reads) run.tap(PopWaitEx::BT_CLOSE);
      });
      // A closed wait leads out of the clubs and a refusal does not. Going home and back gives the
      // next pass the same start after either.
      ASSERT_TRUE(goHome(evening) && openClubs(evening)) << evening.trouble();
    }
  }
}
