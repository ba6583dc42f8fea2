// At a private table, by touch: hands and votes to the summary, lost lines, and bad luck.
#include "client/Profile.h"
#include "floor/widget/Button.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "game/sparrowkvmj/view/SeatView.h"
#include "plaza/battle/view/BattleScoreLayer.h"
#include "plaza/table/view/DismissLayer.h"
#include "plaza/table/view/GameUserInfoLayer.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "practice/world/PrivateTables.h"
#include "tests/support/BadLine.h"
#include "tests/support/BadLuckEvening.h"
#include "tests/support/PrivateGuest.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/PrivateTableSteps.h"
#include "tools/evening/TouchPlayer.h"

namespace {

constexpr int VoteButton = TableControl::buttonTag(TableControl::Vote),
              GradeButton = TableControl::buttonTag(TableControl::Grades);
using Totals = std::map<std::string, int64_t>;  // by name

Totals totalsOf(const BattleRecordItem& summary) {
  Totals totals;
  for (auto& player : summary.UserScoreList) totals[player.szNickName] = player.lScore;
  return totals;
}

struct AtAPrivateTable : BadLuckEvening {
  PrivateTables& tables = evening.servers.world.get<PrivateTables>();
  Room& room = evening.servers.room(9);
  Account& other = *evening.servers.accounts.byName("qizhou");
  uint32_t number = 0;
  Totals sheets;  // summed up

  void SetUp() override { ASSERT_TRUE(evening.arriveAs("qinglan")) << evening.trouble(); }
  void create() {
    ASSERT_TRUE(createPrivateRoom(evening, {"4局", "房卡"})) << evening.trouble();
    number = ServerManage.dwCurMappedNum;
  }
  template <class Dialog>
  Dialog* over() {
    return evening.table()->child<Dialog>();
  }
  bool playing() { return evening.shows(df::SCENE_GAME) && evening.table()->getGameStatus() == cmd::GS_PLAYING; }
  void playHand() {
    auto hand = evening.playHand();
    ASSERT_TRUE(hand) << evening.trouble();
    EXPECT_EQ(hand->disagreement, "");
    for (auto& player : hand->players) sheets[player.name] += player.score;
  }
  void playToSheet() {
    while (!evening.sheet() && run.stage.now() < 3600) evening.playOn(), run.pass(.5);
  }
  void beginNextHand() {
    ASSERT_TRUE(run.tap(ScoreView::BT_GAME_CONTINUE) && run.until([&] { return playing(); }));
    run.pass(6);
  }
  void endTableBehindALostLine() {
    NoNetwork gone;
    room.drop();
    tables.close(*tables.byNumber(number));
    run.pass(1.5);
  }
  void expectChairAndScore() {
    ASSERT_TRUE(run.awaits("1/4") && evening.shows(df::SCENE_GAME) && run.tap(GradeButton));
    EXPECT_TRUE(run.sees(std::to_string(number)));
    for (auto& [name, score] : sheets) EXPECT_TRUE(run.sees(score ? signedScore(score) : "0")) << name << score;
    run.tap(GradeButton);
  }
  void tell(unsigned sub, std::string body) {
    evening.seat()->tell({df::MDM_GF_FRAME, sub, std::move(body)});
    run.pass(.1);
  }
};

TEST_F(AtAPrivateTable, FourHandsAndAFailedVoteAddUpOnTheSummaryAndInTheRecords) {
  ASSERT_NO_FATAL_FAILURE(create());
  EXPECT_TRUE(run.sees("0/4"));
  EXPECT_FALSE(run.find(VoteButton));
  ASSERT_NO_FATAL_FAILURE(playHand());
  ASSERT_TRUE(launchVote(evening)) << evening.trouble();
  EXPECT_FALSE(run.find(DismissLayer::BT_AGREE)) << "who launches has agreed";
  ASSERT_TRUE(run.awaits("投票未通过") && run.until([&] { return !over<DismissLayer>(); }, 4));
  for (int hand = 2; hand <= 4; ++hand) ASSERT_NO_FATAL_FAILURE(playHand());
  run.pass(30);  // the link closes while the last sheet is read
  EXPECT_FALSE(over<BattleScoreLayer>());
  auto summary = reachSummary(evening);
  ASSERT_TRUE(summary) << evening.trouble();
  EXPECT_EQ(totalsOf(*summary), sheets);
  EXPECT_EQ(summary->dwOwnerID, GlobalUserItem.dwUserID);
  ASSERT_TRUE(leaveSummary(evening) && openRecords(evening)) << evening.trouble();
  for (auto& [name, score] : sheets) EXPECT_TRUE(run.awaits(signedScore(score))) << name;
  EXPECT_EQ(ServerManage.recentBattleMap(), 0U);
  EXPECT_EQ(GlobalUserItem.lUserRoomCard, 7);
  EXPECT_EQ(GlobalUserItem.lUserScore, 200000);
  EXPECT_EQ(evening.lostLines, 0);
}

TEST_F(AtAPrivateTable, TheRoomsMessagesRunAcrossTheTableOrOpenADialog) {
  ASSERT_NO_FATAL_FAILURE(create());
  tell(df::SUB_GF_SYSTEM_MESSAGE, bytesOf(SystemMessage{df::SMT_RUNNING, 0, 0, "今晚八点维护"}));
  run.pass(5);
  EXPECT_TRUE(run.sees("今晚八点维护"));
  tell(df::SUB_GF_ACTION_MESSAGE, bytesOf(ActionMessage{df::SMT_DIALOG, 0, 0, "请文明用语"}));
  run.pass(1);
  EXPECT_TRUE(run.sees("请文明用语") && run.tap("确定"));
  run.pass(5);
  EXPECT_FALSE(run.sees("请文明用语") || run.sees("今晚八点维护"));
}

TEST_F(AtAPrivateTable, AVoteThatPassesInMidHandLeadsToTheSummary) {
  ASSERT_NO_FATAL_FAILURE(create());
  ASSERT_NO_FATAL_FAILURE(playHand());
  ASSERT_TRUE(launchVote(evening) && run.until([&] { return !over<DismissLayer>(); }));  // the computers refuse a first vote
  ASSERT_NO_FATAL_FAILURE(beginNextHand());
  ASSERT_TRUE(launchVote(evening)) << evening.trouble();
  EXPECT_TRUE(run.awaits("经过玩家的决议，当前房间解散成功！"));
  auto summary = reachSummary(evening);
  ASSERT_TRUE(summary) << evening.trouble();
  EXPECT_EQ(totalsOf(*summary), sheets);
  EXPECT_FALSE(run.find(VoteButton) || run.find(TableControl::buttonTag(TableControl::Speak)));
  ASSERT_TRUE(leaveSummary(evening) && evening.openRooms() && evening.sitDown()) << evening.trouble();
}

TEST_F(AtAPrivateTable, ASummaryWaitsForWhatTheTableStillShows) {
  ASSERT_NO_FATAL_FAILURE(create());
  ASSERT_NO_FATAL_FAILURE(playHand());
  ASSERT_TRUE(run.tap(ScoreView::BT_GAME_CONTINUE) && run.until([&] { return playing(); }));
  tables.close(*tables.byNumber(number));  // while the dice roll
  run.pass(.2);
  EXPECT_FALSE(over<BattleScoreLayer>());
  EXPECT_TRUE(run.until([&] { return over<BattleScoreLayer>(); }));
}

TEST_F(AtAPrivateTable, AServerThatFreesTheSeatAndHangsUpAfterTheResultsLeavesTheSummary) {
  ASSERT_NO_FATAL_FAILURE(create());
  ASSERT_NO_FATAL_FAILURE(playHand());
  tables.close(*tables.byNumber(number));
  evening.seat()->tell({df::MDM_GR_USER, df::SUB_GR_USER_STATUS, UserStatus{GlobalUserItem.dwUserID}});
  run.pass(1);
  room.drop();
  run.pass(30);
  ASSERT_TRUE(evening.table());
  evening.table()->onTrustee(false);  // whatever the table still sends
  run.pass(1);
  auto summary = reachSummary(evening);
  ASSERT_TRUE(summary && leaveSummary(evening)) << evening.trouble();
  EXPECT_EQ(totalsOf(*summary), sheets);
}

TEST_F(AtAPrivateTable, ATableThatEndsWhileTheLineIsLostStillShowsItsSummary) {
  ASSERT_NO_FATAL_FAILURE(create());
  ASSERT_NO_FATAL_FAILURE(playHand());
  ASSERT_NO_FATAL_FAILURE(beginNextHand());
  endTableBehindALostLine();
  auto summary = reachSummary(evening);
  ASSERT_TRUE(summary && leaveSummary(evening)) << evening.trouble();
  EXPECT_EQ(totalsOf(*summary), sheets);

  ASSERT_NO_FATAL_FAILURE(create());
  endTableBehindALostLine();
  EXPECT_TRUE(run.awaits(PrivateTables::Unknown) && evening.shows(df::SCENE_GAMELIST)) << "without a hand there is no result";
}

TEST_F(AtAPrivateTable, ALostLineAndARestartLeadBackToTheChairAndTheRunningScore) {
  ASSERT_NO_FATAL_FAILURE(create());
  ASSERT_NO_FATAL_FAILURE(playHand());
  auto chair = evening.table()->getMeChairID();
  room.drop();  // between two hands
  ASSERT_TRUE(run.until([&] { return !evening.sheet(); }, 30));
  ASSERT_NO_FATAL_FAILURE(expectChairAndScore());
  ASSERT_TRUE(run.tap(GameClientView::BT_START) && run.until([&] { return playing(); }));
  run.pass(6);

  room.drop();
  run.pass(3);
  ASSERT_NO_FATAL_FAILURE(expectChairAndScore());

  GlobalUserItem.bAutoLogon = true;
  GlobalUserItem.onSaveAccountConfig();
  ServerManage = {};  // a new process knows no room number
  evening.start();
  ASSERT_TRUE(run.until([&] { return evening.table() && playing(); }, 30));
  ASSERT_NO_FATAL_FAILURE(expectChairAndScore());
  EXPECT_EQ(evening.table()->getMeChairID(), chair);
  playToSheet();
  auto summary = playToSummary(evening);
  ASSERT_TRUE(summary) << evening.trouble();
  EXPECT_EQ(summary->dwMappedNum, number);
}

TEST_F(AtAPrivateTable, AFriendsVoteIsAnsweredAlsoAfterALostLine) {
  auto info = tables.create(fourHands(other)).table->info;
  PrivateGuest owner(run, other, info);
  ASSERT_TRUE(joinPrivateRoom(evening, info.dwMappedNum) && run.tap(GameClientView::BT_START) && owner.beginHand());
  run.pass(6);
  ASSERT_TRUE(run.tap(VoteButton));
  EXPECT_FALSE(over<StartDismissLayer>()) << "no vote before a hand is finished";
  owner.line.send({df::MDM_GF_GAME, cmd::SUB_C_TRUSTEE, cmd::TrusteeRequest{1}});
  playToSheet();

  auto launch = [&] {
    owner.line.send({df::MDM_GF_FRAME, df::SUB_GF_LAUNCH_DISMISS});
    return run.until([&] { return run.find(DismissLayer::BT_AGREE); });
  };
  evening.servers.luck.add("room9:vote:silent*1");  // somebody else refuses before the own answer is echoed
  ASSERT_TRUE(launch() && run.tap(DismissLayer::BT_AGREE) && run.awaits("投票未通过", 3));
  EXPECT_FALSE(run.awaits(BaseFrame::NoAnswer, BaseFrame::AnswerTime + 1));
  ASSERT_TRUE(launch() && run.tap(DismissLayer::BT_REJECT) && run.awaits("投票未通过", 1) && launch());
  evening.seat()->peer->close();
  run.pass(5);
  ASSERT_TRUE(run.tap(DismissLayer::BT_AGREE));
  auto summary = reachSummary(evening);
  ASSERT_TRUE(summary) << evening.trouble();
  EXPECT_EQ(bytesOf(summary->UserScoreList), owner.find(df::MDM_GF_FRAME, df::SUB_GF_TABLE_BATTLE)->body);
}

TEST_F(AtAPrivateTable, AVoteThatIsRefusedInWordsIsNotTakenForSilence) {
  ASSERT_NO_FATAL_FAILURE(create());
  ASSERT_NO_FATAL_FAILURE(playHand());
  evening.servers.luck.add("room9:launch:silent*1");
  ASSERT_TRUE(run.tap(VoteButton) && run.tap(StartDismissLayer::BT_CONFIRM));
  tell(df::SUB_GF_SYSTEM_MESSAGE, bytesOf(SystemMessage{0, 0, 0, "暂时不能解散。"}));
  EXPECT_TRUE(run.awaits("暂时不能解散。", 1));
  EXPECT_FALSE(run.awaits(BaseFrame::NoAnswer, BaseFrame::AnswerTime + 1));
  EXPECT_TRUE(launchVote(evening)) << evening.trouble();
}

TEST_F(AtAPrivateTable, ANeighbourOpensTheDistancesAndAHeadDoesToo) {
  ASSERT_NO_FATAL_FAILURE(create());
  run.pass(2);
  EXPECT_FALSE(over<GameUserInfoLayer>());
  auto* head = findNode<Button>(*seenNodes<SeatView>(*evening.table()).at(1));  // his own
  ASSERT_TRUE(head && run.tap(head->toStage(head->middle())) && run.awaits("青岚市棋舟路"));
  run.tap(Dialog::BT_CLOSE);

  auto& neighbour = room.hire();
  neighbour.record.dGlobalPosLat = evening.seat()->record.dGlobalPosLat + .0005;
  neighbour.record.dGlobalPosLng = evening.seat()->record.dGlobalPosLng;
  room.tellAll({df::MDM_GR_USER, df::SUB_GR_USER_ENTER, neighbour.record});
  evening.seat()->table->sit(neighbour);
  EXPECT_TRUE(run.awaits("55:;", 1));
  room.remove(neighbour);
  run.pass(.1);
  EXPECT_TRUE(over<GameUserInfoLayer>() && !run.sees("55:;"));
}

TEST_F(AtAPrivateTable, ResultsOfAWrongLengthAreIgnoredButCloseTheLine) {
  ASSERT_NO_FATAL_FAILURE(create());
  tell(df::SUB_GF_TABLE_BATTLE, std::string(340, '\0'));
  EXPECT_NE(evening.log.find("onSocketTableBattle error len 340"), std::string::npos);
  EXPECT_EQ(ServerManage.dwCurMappedNum, number);
  run.pass(9.5);
  EXPECT_TRUE(evening.table()->link().isSocketServer());
  run.pass(1);
  EXPECT_FALSE(evening.table()->link().isSocketServer() || over<BattleScoreLayer>());
}

TEST_F(AtAPrivateTable, BadLuckOnTheWayToTheChair) {
  auto info = tables.create(fourHands(other)).table->info;
  constexpr char Closed[] = "房间维护中，请稍后再试。";
  constexpr int Join = df::SCENE_BATTLE_FIND;
  ASSERT_TRUE(openJoinPage(evening));
  for (const Row& row :
       {Row{"enter:silent", Unreachable, Join}, Row{"enter:refuse", Closed, Join}, Row{"enter:drop", Unreachable, Join},
        Row{"sit:silent", Unreachable, Join}, Row{"sit:refuse", Closed, Join}, Row{"sit:drop", Unreachable, Join},
        Row{"sit:slow", "", df::SCENE_GAME}})
    meet({"room9", "agent9"}, row, [&] { confirmRoomNumber(evening, info.dwMappedNum); });
}

TEST_F(AtAPrivateTable, BadLuckWithAVoteLeavesTheTablePlayable) {
  ASSERT_NO_FATAL_FAILURE(create());
  ASSERT_NO_FATAL_FAILURE(playHand());
  constexpr auto* NoAnswer = BaseFrame::NoAnswer;
  for (const Row& row :
       {Row{"launch:silent", NoAnswer, df::SCENE_GAME}, Row{"launch:refuse", "房间维护中，请稍后再试。", df::SCENE_GAME},
        Row{"launch:drop", NoAnswer, df::SCENE_GAME}, Row{"launch:slow", "投票未通过", df::SCENE_GAME},
        Row{"launch:cut*1", "经过玩家的决议，当前房间解散成功！", df::SCENE_GAME}})
    meet({"room9", "agent9"}, row, [&] {
      run.tap(VoteButton);
      run.tap(StartDismissLayer::BT_CONFIRM);
    });
  EXPECT_TRUE(reachSummary(evening)) << evening.trouble();
}

}  // namespace
