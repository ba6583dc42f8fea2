#include "tools/evening/MatchSteps.h"

#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/match/view/CMatchAlert.h"
#include "plaza/match/view/CMatchQuest.h"
#include "plaza/match/view/CMatchWaiting.h"
#include "plaza/match/view/MatchSetting.h"
#include "tools/evening/Evening.h"

static bool reachHall(Evening& e) {
  return e.reach("match-hall", [&] { return e.shows(df::SCENE_MATCHLIST) && e.run.sees(QuickMatch); });
}
static bool reachButton(Evening& e, const std::string& place, int button) {
  return e.reach(place, [&] { return e.shows(df::SCENE_MATCHWAIT) && e.run.find(button); });
}
static bool ended(Evening& e) { return e.run.find(MatchSetting::BT_AGAIN); }

bool openMatchHall(Evening& e) { return e.touch("the matches", e.run.tap(GameListLayer::BT_MATCH)) && reachHall(e); }

bool touchMatchRow(Evening& e, const std::string& match, int button) {
  auto* name = e.run.find(match);
  auto* row = name ? name->above<MatchRow>() : nullptr;
  auto* wanted = row ? row->child(button) : nullptr;
  return e.touch("the row of " + match, wanted && e.run.tap(wanted->toStage(wanted->middle())));
}

bool enterWaitingRoom(Evening& e, const std::string& match) {
  return touchMatchRow(e, match, MatchRow::BT_MATCH_SIGNUP) && reachButton(e, "match-waiting-room", CMatchWaiting::BT_EXIT);
}

bool signUpForMatch(Evening& e) {
  return e.touch("signing up", e.run.tap(CMatchWaiting::BT_SIGNUP)) &&
         reachButton(e, "match-signed-up", CMatchWaiting::BT_UNSIGNUP);
}

bool withdrawFromMatch(Evening& e) {
  return e.touch("withdrawing", e.run.tap(CMatchWaiting::BT_UNSIGNUP) && e.run.tap(CMatchAlert::BT_CONFIRM)) &&
         reachButton(e, "match-waiting-room", CMatchWaiting::BT_SIGNUP);
}

bool awaitMatchHand(Evening& e) {
  auto runs = [&] {
    return e.table() && e.table()->GameModel::getGameStatus() == cmd::GS_PLAYING && !e.table()->child<MatchSetting>();
  };
  return e.reach("match-hand", runs, 300);
}

bool playMatchRound(Evening& e) {
  auto judged = [&] { return ended(e) || e.run.sees("恭喜晋级，即将进入下一轮"); };
  for (double end = e.run.stage.now() + 1200; e.table() && !judged() && e.run.stage.now() < end; e.run.pass(.5))
    e.table()->child<MatchSetting>() ? e.picture("match-between-hands") : e.playOn();
  return e.reach(ended(e) ? "match-end" : "match-promoted", judged, 0);
}

bool playMatchToTheEnd(Evening& e) {
  while (!ended(e))
    if (!awaitMatchHand(e) || !playMatchRound(e)) return false;
  return true;
}

bool leaveMatch(Evening& e) { return e.touch("the way back to the hall", e.run.tap(MatchSetting::BT_AGAIN)) && reachHall(e); }

bool openLatestMatchRanking(Evening& e) {
  auto listed = [&] { return e.shows(df::SCENE_MATCHLIST) && e.run.find(MatchRow::BT_MATCH_CHECKRANK); };
  return e.touch("the own matches", e.run.tap(CMatchQuest::CBT_MINE)) && e.reach("match-history", listed) &&
         touchMatchRow(e, "已结束", MatchRow::BT_MATCH_CHECKRANK) &&
         e.reach("match-ranking", [&] { return e.run.sees("第 1 名"); });
}
