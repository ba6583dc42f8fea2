// Matches without servers: records as they lie on the wire, texts, clocks, and what the pages make of odd news.
#include <gtest/gtest.h>

#include "client/Profile.h"
#include "plaza/link/CMatchFrame.h"
#include "plaza/lobby/view/GlobalNotify.h"
#include "plaza/match/MatchTexts.h"
#include "plaza/match/view/CMatchAlert.h"
#include "plaza/match/view/CMatchDetail.h"
#include "plaza/match/view/CMatchRemind.h"
#include "plaza/match/view/CMatchWaiting.h"
#include "plaza/match/view/EndSheet.h"
#include "plaza/user/ServerManage.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/SampleMatches.h"
#include "tests/support/SimulatedPhone.h"

namespace {

struct Matches : testing::Test {
  Driver run;
  ClientScene& scene = sampleLobby(run);

  bool enabled(int tag) { return static_cast<Button*>(run.find(tag))->enabled; }
  void waitFor(std::shared_ptr<MatchOption> match) {  // in a waiting room without a connection
    ServerManage.MatchItem = std::move(match);
    scene.onChangeToDstView(SCENE_MATCHLIST);
    scene.onChangeView(SCENE_MATCHWAIT);
    EXPECT_TRUE(run.sees("比赛信息获取失败"));
    scene.getCurScene()->child<CMatchAlert>()->remove();
    static_cast<CMatchWaiting*>(scene.getCurScene())->UpdateMatchNumber();
  }
};

}  // namespace

TEST(MatchRecords, OnlyAMatchWithASetTimeHasATail) {
  auto body = [](std::size_t size, char type) { return std::string(size, '\0').replace(12, 1, 1, type); };
  EXPECT_TRUE(readRecord<MS_MatchGroupDetail>(body(17, 1)) && readRecord<MS_MatchGroupDetail>(body(65, 0)));
  EXPECT_TRUE(readRecord<MS_MatchData>(body(282, 1)) && readRecord<MS_MatchData>(body(282, 7)) &&
              readRecord<MS_MatchData>(body(288, 0)));
  EXPECT_FALSE(readRecord<MS_MatchGroupDetail>(body(17, 0)) || readRecord<MS_MatchData>(body(282, 0)));
}

TEST(MatchRecords, APrizeBandNamesItsLastRankFirstAndThereAreAtMostEight) {
  std::string body(606, '\0');
  body[124] = 99, body[126] = 3, body[128] = 1, body[138] = 20;
  auto option = readRecord<MS_tagMatchViewOption>(body).value();
  ASSERT_EQ(option.rewards().size(), 8U);
  auto& band = option.rewards()[0];
  EXPECT_EQ(rankText(band.wStartRankID, band.wEndRankID) + GetRewardName(band.reward), "第 1-3 名奖牌 x20");
}

TEST(MatchTexts, FeesPrizesAndMessages) {
  for (auto [fee, text] : std::initializer_list<std::pair<int64_t, const char*>>{{9999, "X9999"},
                                                                                 {10000, "X1万"},
                                                                                 {12345, "X1.2345万"},
                                                                                 {999999, "X99.9999万"},
                                                                                 {1009999, "X100万"},
                                                                                 {150000000, "X1.5亿"},
                                                                                 {123456789012345, "X123兆"}})
    EXPECT_EQ(GetMatchFeeNum(fee), text);
  EXPECT_EQ(GetRewardName({}, "无"), "无");
  EXPECT_EQ(GetRewardName({500, 20}), "奖牌 x20");
  EXPECT_EQ(GetRewardName({500, 20, 5}, "", "x"), "钻石x5");
  EXPECT_EQ(GetRewardName({500, 20, 5, "手机"}), "手机");
  EXPECT_EQ(withoutShareWords("请分享到朋友圈再分享"), "请到再");
}

TEST_F(Matches, TheListSaysHowNearTheStartIs) {
  struct Case {
    double startsIn;
    df::MatchStatus status;
    const char* text;
  };
  for (auto [startsIn, status, text] :
       {Case{180, df::MS_SIGNUP, "现在已可报名"}, Case{179, df::MS_SIGNUP, "请进房间等待，超时视为"},
        Case{179, df::MS_FREE, "现在已可报名"}, Case{179, df::MS_WAITPLAY, "比赛已经开始"},
        Case{2 * Day, df::MS_FREE, "5月16日18:00 开启报名"}}) {
    auto match = sampleTimedMatch(startsIn);
    match->cbMatchStatus = status;
    EXPECT_EQ(startNotice(*match).text, text) << startsIn;
  }
}

TEST_F(Matches, AHallWhoseGatewayCannotBeReachedSaysSo) {
  ServerManage.TeaHouseServer.clear();
  scene.onChangeView(SCENE_MATCHLIST);
  EXPECT_TRUE(run.until([&] { return run.sees("找不到服务器！"); }));
  EXPECT_FALSE(scene.isWaiting());
}

TEST_F(Matches, EachMatchCountsFromItsOwnDetail) {
  scene.onChangeView(SCENE_MATCHLIST);
  scene.gateway().onCloseSocket();  // the test plays the gateway
  SocketAgent& agent = scene.matchFrame();
  agent.onConnectCompeleted();
  auto hear = [&](unsigned sub, auto record) { agent.onSocketEvent({df::MDM_GA_MATCH_SERVICE, sub, record}); };
  std::vector<MS_tagMatchViewOption> options(2, *sampleTimedMatch(0));
  options[1].dwMatchID = 1;
  hear(df::SUB_GA_MATCH_OPTION_LIST, bytesOf(options) + std::string(88, 'x'));
  auto& list = scene.matchFrame().getMatchOptionList();
  ASSERT_EQ(list.size(), 2U);

  hear(df::SUB_GA_MATCH_GROUP_DETAIL,
       MS_MatchGroupDetail{{0}, df::MATCH_TYPE_LOCKTIME, 9, 3, *sampleTimedMatch(600)->GroupDetail});
  run.stage.advance(run.stage.now() + 3);
  hear(df::SUB_GA_MATCH_GROUP_DETAIL,
       MS_MatchGroupDetail{{1}, df::MATCH_TYPE_LOCKTIME, 9, 3, *sampleTimedMatch(600)->GroupDetail});
  EXPECT_NEAR(secondsToStart(*list[0]), 597, .01);

  hear(df::SUB_GA_MATCH_GROUP_LIST, MS_MatchGroupItem{{1}, df::MS_MATCHEND, 0, 0, 0, ""});
  EXPECT_TRUE(!list[0]->joined() && list[1]->joined());
  hear(df::SUB_GA_MATCH_GROUP_STATUS, MS_MatchGroupStatus{{1}, df::MS_MATCHEND});
  EXPECT_FALSE(list[1]->joined());
  hear(df::SUB_GA_MATCH_OPTION_STATUS, MS_MatchOptionStatus{0, df::OPTION_STATUS_FINISH});
  EXPECT_TRUE(list.size() == 1 && list[0]->dwMatchID == 1);
}

TEST_F(Matches, TheWaitingRoomCountsByTheServersClockOverMidnightAndTheMonthsEnd) {
  for (Date server : {Date::at(run.stage.wall() - Hour), Date{2027, 5, 15, 23, 0, 0}, Date{2027, 2, 28, 23, 59, 58}}) {
    waitFor(sampleTimedMatch(2 * Hour + 300, server));
    EXPECT_TRUE(run.sees("02:05:00") && run.sees("比赛尚未开始，请按时参赛"));
    run.pass(5.5);
    EXPECT_TRUE(run.sees("02:04:55"));
  }
  waitFor(sampleTimedMatch(31 * Day));
  EXPECT_TRUE(run.sees("06y15r"));
  waitFor(sampleTimedMatch(3));
  EXPECT_TRUE(enabled(CMatchWaiting::BT_SIGNUP));
  run.pass(3.5);
  EXPECT_FALSE(enabled(CMatchWaiting::BT_SIGNUP));
}

TEST_F(Matches, NewCountsDoNotOpenAClosedOrStartedMatch) {
  auto closed = sampleMatch(), late = sampleTimedMatch(2);
  closed->cbOptionStatus = df::OPTION_STATUS_WAIT;
  for (auto& match : {late, closed}) {
    auto& detail = scene.add<CMatchDetail>(match, [](auto&) {});
    EXPECT_EQ(enabled(CMatchDetail::BT_BAOMING), match == late);
    run.tap(CMatchDetail::CBT_AWARD);  // the clock runs on behind another tab
    run.pass(3);
    EXPECT_FALSE(enabled(CMatchDetail::BT_BAOMING));
    detail.updateMatchDetail({match});
    EXPECT_FALSE(enabled(CMatchDetail::BT_BAOMING));
    detail.remove();
  }
}

TEST_F(Matches, OneReminderAtATimeAndItsButtonEndsWithItsClock) {
  MatchRemind match;
  match.dwSurplusTime = 600;
  GlobalNotify::notifyMatchRemind(scene, match);
  EXPECT_FALSE(scene.child<CMatchRemind>()) << "nobody is logged on";
  scene.onChangeView(SCENE_ROOMLIST);
  GlobalNotify::notifyMatchRemind(scene, match);
  match.dwSurplusTime = 60;
  GlobalNotify::notifyMatchRemind(scene, match);
  EXPECT_TRUE(run.sees("09:59") && !run.sees("00:59") && run.sees("标题获取失败"));
  run.pass(599.5);
  EXPECT_TRUE(run.sees("00:00") && enabled(CMatchRemind::BT_ENTER));
  run.pass(1);
  EXPECT_FALSE(enabled(CMatchRemind::BT_ENTER));
}

TEST_F(Matches, AReminderThatWaitedWhileThePhoneSleptCountsToTheStart) {
  ServerManage.MatchItem = sampleTimedMatch(100);
  ServerManage.MatchItem->lMatchNo = MatchNumber{1};
  MatchRemind match;
  match.dwMatchID = ServerManage.MatchItem->dwMatchID, match.lMatchNo = {1}, match.dwSurplusTime = 120;
  run.stage.turn(run.stage.now() + 50);
  scene.onChangeView(SCENE_ROOMLIST);
  GlobalNotify::notifyMatchRemind(scene, match);
  EXPECT_TRUE(run.sees("00:49"));
}

TEST_F(Matches, AReviveIsAskedForOnce) {
  auto match = sampleRunningMatch();
  match->MatchEliminate = {.wRankID = 0, .bEnableRevive = true, .cbReviveTimes = 1};  // he has no place yet
  int revives = 0;
  scene.add<MatchSetting>(match, MATCH_LAYER_FAILED, MatchOwner{[] {}, [&] { ++revives; }});
  EXPECT_TRUE(run.sees("00:15") && run.sees("2/3"));
  run.pass(12);
  run.tap(MatchSetting::BT_REVIVE);
  run.tap(MatchSetting::BT_REVIVE);
  run.pass(10);
  EXPECT_EQ(revives, 1);
  EXPECT_TRUE(run.sees("本场比赛支持复活，等你来战！") && !run.sees("2/3"));
}

TEST_F(Matches, ANewRankingChangesTheRankExceptInARoundByTable) {
  for (auto [round, shown] : {std::pair{2, true}, {3, false}, {0, false}, {6, false}}) {
    auto match = sampleRunningMatch();
    match->wRoundCount = 999;
    match->wCurrRoundID = uint16_t(round);
    auto& overlay = scene.add<MatchSetting>(match, MATCH_LAYER_WAITING, MatchOwner{});
    match->MathRankList[0].wRankID = 77;
    overlay.UpdateRank();
    EXPECT_EQ(run.sees("77"), shown) << round;
    match->MathRankList[0].wRankID = 78;
    overlay.UpdateMatchStatus(df::MS_SIGNUP);  // builds the sheet afresh, from the newest data
    EXPECT_EQ(run.sees("78"), round != 3) << round;
    overlay.remove();
  }
}

TEST_F(Matches, ASharedResultComesBackAsItWas) {
  auto& phone = simulated(appdf.platform);
  auto& overlay = scene.add<MatchSetting>(sampleRunningMatch(), MATCH_LAYER_END, MatchOwner{});
  overlay.frame.child<EndSheet>()->onShareEnd();
  run.pass(4);
  ASSERT_TRUE(run.tap("微信好友") && run.until([&] { return run.sees("分享成功！"); }));
  EXPECT_NE(phone.calls.back().arguments.toJson().find("tmp_share_matchend.jpg"), std::string::npos);
  EXPECT_TRUE(run.find(MatchSetting::BT_AGAIN) && !run.sees("扫码一起玩"));
}
