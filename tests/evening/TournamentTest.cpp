// Whole matches by touch, against the practice tournament.
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/match/MatchTexts.h"
#include "plaza/match/view/CMatchAlert.h"
#include "plaza/match/view/CMatchDetail.h"
#include "plaza/match/view/CMatchRemind.h"
#include "plaza/match/view/CMatchScene.h"
#include "plaza/match/view/CMatchWaiting.h"
#include "plaza/match/view/MatchRow.h"
#include "plaza/match/view/MatchSetting.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "practice/match/Tournament.h"
#include "tests/support/BadLine.h"
#include "tests/support/BadLuckEvening.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/MatchSteps.h"
#include "tools/evening/TouchPlayer.h"
#include "tools/evening/Touches.h"

#define STEP(done) ASSERT_TRUE(done) << evening.trouble()

namespace {

struct Match : BadLuckEvening {
  static constexpr int64_t Purse = 200000, Ahead = 1000000, Behind = -1000000;
  void SetUp() override { STEP(evening.arriveAs("qinglan") && openMatchHall(evening)); }
  Room& room() { return evening.servers.room(10); }
  Account& account() { return *evening.servers.accounts.byName("qinglan"); }
  bool join(const char* match) { return enterWaitingRoom(evening, match) && signUpForMatch(evening); }
  bool sees(std::string_view text, double limit = 30) {
    return evening.reach(std::string(text), [&] { return run.sees(text); }, limit);
  }
  bool comesTo(int page, double limit = 30) {
    return evening.reach("the next page", [&] { return evening.shows(page); }, limit);
  }
  bool beginRound(int64_t score) {  // no hand can make up for such a score
    if (!awaitMatchHand(evening)) return false;
    room().user(account().dwUserID)->record.lScore = score;
    return true;
  }
  bool playRound(int64_t score) { return beginRound(score) && playMatchRound(evening); }
  void playOwnHand() {
    while (room().user(account().dwUserID)->table->playing()) evening.playOn(), run.pass(.5);
  }
  std::string ownRank() {  // and what it brings, from the ranking on the screen
    auto* id = run.find("ID:" + std::to_string(account().dwGameID()));
    if (!id) return {};
    auto row = seenNodes<Label>(*id->parent()->parent());
    return row.front()->text + " " + row.back()->text;
  }
  void expectCoins(int64_t coins) {
    EXPECT_EQ(GlobalUserItem.lUserScore, coins);
    EXPECT_EQ(account().lUserScore, coins);
  }
};

}  // namespace

TEST_F(Match, FromTheHallToThePrizeAndItsHistory) {
  for (auto& match : evening.lobby()->matchFrame().getMatchOptionList()) {  // others sign up
    MS_MatchOptionSignup counts{{match->dwMatchID, match->lMatchNo.value()}, 9, 7};
    evening.servers.gateway.everybody(
        [&](Peer& peer) { peer.tell(df::MDM_GA_MATCH_SERVICE, df::SUB_GA_MATCH_GROUP_SIGNUP, counts); });
  }
  STEP(sees("已报名：7"));
  STEP(touchMatchRow(evening, TimedMatch, MatchRow::BT_MATCH_DETAIL) && run.tap(CMatchDetail::CBT_RULE));
  STEP(run.until([&] { return findNode<RulePane>(*run.stage.scene())->child<Scroller>(); }) && !run.sees("规则加载中"));
  STEP(run.tap(CMatchDetail::BT_BAOMING) && comesTo(df::SCENE_MATCHWAIT) && signUpForMatch(evening));
  expectCoins(Purse - 2000);
  STEP(withdrawFromMatch(evening));
  expectCoins(Purse);
  STEP(signUpForMatch(evening) && sees("青岚晨曦杯即将开始！", 200));

  auto diamonds = GlobalUserItem.lUserIngot;
  STEP(playRound(Ahead) && beginRound(Ahead));
  EXPECT_TRUE(run.sees("每桌")) << "the strip follows the round";
  STEP(run.tap(TableControl::buttonTag(TableControl::MatchRank)));
  STEP(ownRank().starts_with("第 1 名 ") && run.tap(Dialog::BT_CLOSE));
  STEP(playMatchRound(evening) && playRound(Ahead) && sees("恭喜您在本场比赛中荣获", 0) && leaveMatch(evening));
  expectCoins(Purse - 2000);
  EXPECT_EQ(GlobalUserItem.lUserIngot, diamonds + 50);
  EXPECT_EQ(account().lUserIngot, diamonds + 50);

  STEP(openLatestMatchRanking(evening));
  EXPECT_TRUE(run.sees("钻石 x50"));
  EXPECT_EQ(ownRank(), "第 1 名 50钻石");
  EXPECT_EQ(evening.lostLines, 0);
}

TEST_F(Match, ARevivedPlayerPlaysOnAndOneWhoLetsItPassIsOut) {
  STEP(join(TimedMatch) && playRound(Behind) && run.tap(MatchSetting::BT_REVIVE) && sees("恭喜晋级，即将进入下一轮"));
  expectCoins(Purse - 3000);
  STEP(playRound(Behind) && sees("1/2", 0) && sees("本场比赛排名   第 ", 17) && comesTo(df::SCENE_MATCHLIST, 5));
  expectCoins(Purse - 3000);
  STEP(openLatestMatchRanking(evening));
  EXPECT_EQ(ownRank(), "第 6 名 无");
  EXPECT_EQ(std::ranges::count(run.texts(), "6"), 1) << "in the list behind the ranking";
}

TEST_F(Match, TheBackKeyDoesNotLeaveUnaskedWhileARevivalIsPending) {
  STEP(join(TimedMatch) && playRound(Behind));
  evening.servers.luck.add("room10:revive:silent");
  STEP(run.tap(MatchSetting::BT_REVIVE));
  run.stage.keyBack();
  run.pass(2);
  EXPECT_TRUE(evening.table());
  room().user(account().dwUserID)->tell(matchNotice("复活名额已满！"));
  STEP(sees("复活名额已满！", 1));
  EXPECT_FALSE(run.awaits("当前网络超时，未能确认是否复活。", BaseFrame::AnswerTime)) << "the room has answered";
}

TEST_F(Match, AResultRightBehindTheLastHandIsSeenWhateverThePlayerSendsMeanwhile) {
  STEP(join(QuickMatch) && beginRound(Ahead));
  room().user(account().dwUserID)->tell({df::MDM_GF_FRAME, df::SUB_GF_MATCH_RESULT, MS_MatchResult{1, "", {200}, "", {}}});
  run.pass(.01);
  evening.table()->GameModel::sendSocketData(cmd::SUB_C_TRUSTEE, cmd::TrusteeRequest{1});
  STEP(sees("恭喜您在本场比赛中荣获"));
}

TEST_F(Match, AMereStatusEndsNothingAndTheVerdictTakesThePlaceOfItsSheet) {
  STEP(join(TimedMatch) && beginRound(Behind));
  auto& user = *room().user(account().dwUserID);
  user.table->game.playOut();
  run.pass(1);
  auto& line = *std::exchange(user.peer, nullptr);  // from here on the test speaks for the room
  line.dwUserID = 0;
  line.tell(df::MDM_GR_MATCH, df::SUB_GR_MATCH_USTATUS, bytesOf(uint8_t{df::MUS_ELIMINATE}));
  run.pass(40);
  STEP(run.find(MatchSetting::BT_AGAIN) && !run.sees("本场比赛支持复活"));
  line.tell(df::MDM_GF_FRAME, df::SUB_GF_MATCH_ELIMINATE, MS_MatchEliminate{7, 9, true, 0});
  STEP(sees("本场比赛支持复活", 1));
  line.tell(df::MDM_GF_FRAME, df::SUB_GF_MATCH_RESULT, MS_MatchResult{1, "", {200}, "", {}});
  STEP(sees("恭喜您在本场比赛中荣获", 1));
  EXPECT_EQ(GlobalUserItem.lUserScore, Purse - 2000 + 200);
}

TEST_F(Match, ARevivalThatCannotBePaidEndsInWords) {
  STEP(join(TimedMatch) && playRound(Behind));
  account().lUserScore = 999;
  STEP(run.tap(MatchSetting::BT_REVIVE) && sees("您的余额不足，无法复活！") && run.tap("确定") && comesTo(df::SCENE_MATCHLIST));
  EXPECT_EQ(account().lUserScore, 999);
}

TEST_F(Match, TheReminderLeadsFromHomeIntoTheWaitingRoomAlsoAfterAChangeOfNetwork) {
  STEP(join(TimedMatch) && run.tap(CMatchWaiting::BT_EXIT) && run.tap(CMatchAlert::BT_CONFIRM) && sees("继续比赛"));
  run.stage.keyBack();
  STEP(comesTo(df::SCENE_GAMELIST));
  {
    NoNetwork gone;
    evening.servers.gateway.drop();
    run.pass(1.5);
  }
  STEP(sees("进入比赛", 200) && run.tap(CMatchRemind::BT_ENTER) && sees("退赛"));
  run.pass(1);
  run.stage.keyBack();
  STEP(sees("请进房间等待，超时视为") && run.until([&] { return !run.sees("继续比赛"); }, 130)) << "who stays away forfeits";
}

TEST_F(Match, WhoLeavesTheHallShortlyBeforeHisMatchIsCalledBack) {
  auto leaveHall = [&] {
    bool left = run.tap(CMatchWaiting::BT_EXIT) && run.tap(CMatchAlert::BT_CONFIRM) && sees("继续比赛");
    run.stage.keyBack();
    return left && comesTo(df::SCENE_GAMELIST);
  };
  STEP(enterWaitingRoom(evening, TimedMatch) && run.until([&] { return secondsToStart(*ServerManage.MatchItem) < 100; }, 130));
  STEP(signUpForMatch(evening) && leaveHall()) << "after the reminder";
  STEP(sees("进入比赛", 1) && run.tap(CMatchRemind::BT_ENTER) && sees("退赛"));
  run.pass(1);
  STEP(leaveHall() && sees("进入比赛", 1)) << "after another visit";
}

TEST_F(Match, WhoLeavesSeesThePrizeThatTheRobotWins) {
  STEP(join(QuickMatch) && playRound(Ahead));
  run.stage.keyBack();
  run.pass(1);
  STEP(run.tap("确定") && comesTo(df::SCENE_MATCHLIST) && goHome(evening));
  STEP(run.until([&] { return account().lUserScore > Purse; }, 900));
  STEP(openProfile(evening));
  run.pass(1);
  expectCoins(Purse + 5000);
}

TEST_F(Match, BackFromTheShopTheListIsThereWithoutAsking) {
  evening.log.clear();
  STEP(run.tap(CMatchScene::BT_SHOP) && comesTo(df::SCENE_SHOP));
  run.stage.keyBack();
  EXPECT_TRUE(evening.shows(df::SCENE_MATCHLIST) && run.sees(QuickMatch));
  run.pass(1);
  EXPECT_EQ(evening.log.find("gateway matches"), std::string::npos);
}

TEST_F(Match, TheHallIsLiveAgainAfterItsLineWasLost) {
  evening.servers.gateway.drop();
  run.pass(1);
  STEP(run.until([&] { return !evening.lobby()->isWaiting(); }));
  STEP(join(QuickMatch));
}

TEST_F(Match, NewsDoesNotAnswerTheSignUp) {
  STEP(enterWaitingRoom(evening, QuickMatch));
  evening.servers.luck.add("room10:signup:slow*1");
  STEP(run.tap(CMatchWaiting::BT_SIGNUP));
  run.pass(.5);
  room().user(account().dwUserID)->tell(matchNotice("恭喜某某！", df::SMT_RUNNING));
  STEP(sees("恭喜某某！", 1) && run.tap(CMatchAlert::BT_CONFIRM));
  EXPECT_FALSE(findNode<Button>(*run.find(CMatchWaiting::BT_SIGNUP))->enabled) << "he could ask twice";
  STEP(sees("退赛"));
}

TEST_F(Match, AShareConditionIsMetBeforeTheSignUp) {
  STEP(join(SharedMatch));
  EXPECT_LT(evening.log.find("room10 share"), evening.log.find("room10 signup"));
}

TEST_F(Match, ALostLineIsFoundAgainWhereverThePlayerIs) {
  auto lose = [&](int page, double seconds) {
    int before = evening.lostLines;
    std::optional<NoNetwork> gone(std::in_place);
    room().drop();
    run.pass(seconds);
    bool read = run.sees("重连中...");
    gone.reset();
    return read && comesTo(page) && evening.lostLines == before + 1;
  };
  STEP(join(QuickMatch) && lose(df::SCENE_MATCHWAIT, 30) && sees("您曾离开比赛房间，已视为退赛，请重新报名。"));
  STEP(run.tap(CMatchAlert::BT_CONFIRM) && signUpForMatch(evening) && beginRound(Ahead));
  STEP(lose(df::SCENE_GAME, 1) && playMatchRound(evening));
  STEP(!room().user(account().dwUserID)->table && lose(df::SCENE_GAME, 1) && sees("恭喜晋级，即将进入下一轮", 1));
  STEP(playRound(Behind) && leaveMatch(evening));
  expectCoins(Purse + 200);
}

TEST_F(Match, WhoLeavesTheTableIsPlayedForAndMayComeBack) {
  STEP(join(QuickMatch) && beginRound(Ahead));
  evening.table()->onExitGame();
  STEP(sees("比赛中") && touchMatchRow(evening, QuickMatch, MatchRow::BT_MATCH_SIGNUP) && comesTo(df::SCENE_GAME));
  STEP(playMatchToTheEnd(evening) && leaveMatch(evening));
  expectCoins(Purse + 5000);
}

TEST_F(Match, NobodyWaitsForATableOfComputers) {
  STEP(join(QuickMatch) && beginRound(Ahead));
  auto playing = [&] { return std::ranges::count_if(room().tables, &RoomTable::playing); };
  room().user(account().dwUserID)->table->game.playOut();
  run.pass(7);
  EXPECT_GT(playing(), 0);
  run.pass(2);
  EXPECT_EQ(playing(), 0);
}

TEST_F(Match, AResultThatComesInTheWaitingRoomIsToldAndPaid) {
  STEP(join(QuickMatch));
  auto* user = room().user(account().dwUserID);
  user->tell({df::MDM_GF_FRAME, df::SUB_GF_MATCH_DATA, MS_MatchData{}});
  user->tell({df::MDM_GF_FRAME, df::SUB_GF_MATCH_RESULT, MS_MatchResult{5, "", {200}, "", {}}});
  STEP(sees("恭喜您在本场比赛中荣获第 5 名，获得奖励：金币 x200"));
  EXPECT_EQ(GlobalUserItem.lUserScore, Purse + 200);
  STEP(run.tap(CMatchAlert::BT_CONFIRM) && comesTo(df::SCENE_MATCHLIST));
}

// ---- Bad luck

TEST_F(Match, BadLuckInTheHall) {
  constexpr int Hall = df::SCENE_MATCHLIST;
  constexpr char Cut[] = "与服务器连接失败，请重试。", Closed[] = "比赛服务维护中，请稍后再试。";
  auto again = [&] {  // from wherever the last row has left the player
    run.tap(CMatchAlert::BT_CONFIRM);
    evening.lobby()->onChangeToDstView(SCENE_GAMELIST);
    run.pass(1);
    evening.lobby()->onChangeView(SCENE_MATCHLIST);
    run.pass(1);
  };
  for (Row row : {Row{"matches:refuse", Closed, Hall}, Row{"matches:drop", Cut, Hall}, Row{"matches:slow", QuickMatch, Hall}})
    meet({"gateway"}, row, again);
  auto choose = [&] { again(), touchMatchRow(evening, QuickMatch, MatchRow::BT_MATCH_SIGNUP); };
  for (Row row : {Row{"matchgroup:refuse", Closed, Hall}, Row{"matchgroup:drop", Cut, Hall}}) meet({"gateway"}, row, choose);
  auto giveUp = [&] { choose(), run.pass(3), run.tap(PopWaitEx::BT_CLOSE); };
  for (auto* silence : {"matches:silent", "matchgroup:silent"}) meet({"gateway"}, {silence, "", df::SCENE_GAMELIST}, giveUp);
  for (auto* luck : {"GetMatchHistory:silent", "GetMatchHistory:drop", "GetMatchHistory:garbage"}) {
    meet({"web"}, {luck, "比赛记录获取失败，请稍后再试", Hall}, [&] { again(), run.tap("我的比赛"); });
    EXPECT_FALSE(run.sees("暂时没有比赛")) << "nobody has said so";
  }
}

TEST_F(Match, BadLuckInTheWaitingRoom) {
  constexpr int Waiting = df::SCENE_MATCHWAIT;
  auto enter = [&] { touchMatchRow(evening, SharedMatch, MatchRow::BT_MATCH_SIGNUP); };
  for (Row row : {Row{"enter:refuse", "房间维护中，请稍后再试。", Waiting}, Row{"enter:outdated", "版本信息不对", Waiting},
                  Row{"enter:silent", Unreachable, Waiting}, Row{"enter:drop", Unreachable, Waiting}}) {
    meet({"room10", "agent10"}, row, enter);
    STEP(run.tap(CMatchAlert::BT_CONFIRM) && comesTo(df::SCENE_MATCHLIST));
  }
  STEP(enterWaitingRoom(evening, SharedMatch));
  for (Row row :
       {Row{"share:silent", "当前网络超时，请重试。", Waiting}, Row{"signup:refuse", "比赛服务繁忙，请稍后再试。", Waiting},
        Row{"signup:silent", "当前网络超时，请重试。", Waiting}, Row{"signup:drop", "", Waiting}}) {
    meet({"room10"}, row, [&] { run.tap(CMatchWaiting::BT_SIGNUP); });
    run.tap(CMatchAlert::BT_CONFIRM);
  }
  STEP(signUpForMatch(evening));
}

TEST_F(Match, BadLuckWithTheReviveAndTheFinalRanking) {
  STEP(join(TimedMatch) && playRound(Behind));
  meet({"room10"}, {"revive:silent", "本场比赛排名   第 ", df::SCENE_MATCHLIST}, [&] { run.tap(MatchSetting::BT_REVIVE); });
  expectCoins(Purse - 2000);
  STEP(openLatestMatchRanking(evening));
  auto reopen = [&] { run.tap(Dialog::BT_CLOSE), run.pass(1), touchMatchRow(evening, "已结束", MatchRow::BT_MATCH_CHECKRANK); };
  for (auto* luck : {"GetMatchRank:silent", "GetMatchRank:refuse", "GetMatchRank:garbage"})
    meet({"web"}, {luck, "排名获取失败，请稍后再试", df::SCENE_MATCHLIST}, reopen);
}

TEST_F(Match, AMatchThatEndedWhileTheLineWasLostIsTold) {
  STEP(join(QuickMatch) && beginRound(Behind));
  playOwnHand();
  run.pass(6);  // the verdict is two seconds away, and the way back takes three
  evening.servers.luck.add("agent10:enter:slow");
  room().drop();
  STEP(sees("您的比赛已经结束，名次为第 9 名。") && comesTo(df::SCENE_MATCHLIST));
}
