#include "tools/evening/MatchSteps.h"

#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/match/view/CMatchAlert.h"
#include "plaza/match/view/CMatchQuest.h"
#include "plaza/match/view/CMatchWaiting.h"
#include "plaza/match/view/MatchSetting.h"
#include "tools/evening/Touches.h"

static bool reachHall(Evening& evening) {
  return evening.reach("match-hall", [&] { return evening.shows(df::SCENE_MATCHLIST) && evening.run.sees(QuickMatch); });
}
static bool reachButton(Evening& evening, const std::string& place, int button) {
  return evening.reach(place, [&] { return evening.shows(df::SCENE_MATCHWAIT) && evening.run.find(button); });
}
static bool ended(Evening& evening) { return evening.table() && evening.run.find(MatchSetting::BT_AGAIN); }

bool openMatchHall(Evening& evening) {
  return evening.touch("the matches", evening.run.tap(GameListLayer::BT_MATCH)) && reachHall(evening);
}

bool touchMatchRow(Evening& evening, const std::string& match, int button) {
  return evening.touch("the row of " + match, tapInRow(evening.run, match, button));
}

bool enterWaitingRoom(Evening& evening, const std::string& match) {
  return touchMatchRow(evening, match, MatchRow::BT_MATCH_SIGNUP) &&
         reachButton(evening, "match-waiting-room", CMatchWaiting::BT_EXIT);
}

bool signUpForMatch(Evening& evening) {
  return evening.touch("signing up", evening.run.tap(CMatchWaiting::BT_SIGNUP)) &&
         reachButton(evening, "match-signed-up", CMatchWaiting::BT_UNSIGNUP);
}

bool withdrawFromMatch(Evening& evening) {
  return evening.touch("withdrawing", evening.run.tap(CMatchWaiting::BT_UNSIGNUP) && evening.run.tap(CMatchAlert::BT_CONFIRM)) &&
         reachButton(evening, "match-waiting-room", CMatchWaiting::BT_SIGNUP);
}

bool awaitMatchHand(Evening& evening) {
  auto runs = [&] {
    return evening.table() && evening.table()->getGameStatus() == cmd::GS_PLAYING && !evening.table()->child<MatchSetting>();
  };
  return evening.reach("match-hand", runs, 300);
}

bool playMatchRound(Evening& evening) {
  auto judged = [&] { return ended(evening) || evening.run.sees("恭喜晋级，即将进入下一轮"); };
  for (double end = evening.run.stage.now() + 1200; evening.table() && !judged() && evening.run.stage.now() < end;
       evening.run.pass(.5))
    evening.table()->child<MatchSetting>() ? evening.picture("match-between-hands") : evening.playOn();
  return evening.reach(ended(evening) ? "match-end" : "match-promoted", judged, 0);
}

bool playMatchToTheEnd(Evening& evening) {
  while (!ended(evening))
    if (!awaitMatchHand(evening) || !playMatchRound(evening)) return false;
  return true;
}

bool leaveMatch(Evening& evening) {
  return evening.touch("the way back to the hall", evening.run.tap(MatchSetting::BT_AGAIN)) && reachHall(evening);
}

bool openLatestMatchRanking(Evening& evening) {
  auto listed = [&] { return evening.shows(df::SCENE_MATCHLIST) && evening.run.find(MatchRow::BT_MATCH_CHECKRANK); };
  return evening.touch("the own matches", evening.run.tap(CMatchQuest::CBT_MINE)) && evening.reach("match-history", listed) &&
         touchMatchRow(evening, "已结束", MatchRow::BT_MATCH_CHECKRANK) && evening.reachWords("match-ranking", "第 1 名");
}
