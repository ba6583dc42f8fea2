/*
 * Brings a player to one of four places in a match and feeds the client altered records there.
 * Three of them get a list of well-formed messages, which send() alters one by one and delivers
 * through the gateway or the room, with a random button touched and the screen drawn after each.
 * The fourth alters web answers instead. All choices here are drawn from the caller's generator.
 */
#include "tools/fuzz/Matches.h"

#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/match/view/CMatchDetail.h"
#include "plaza/match/view/CMatchQuest.h"
#include "plaza/match/view/CMatchWaiting.h"
#include "practice/match/MatchPlan.h"
#include "tools/evening/Evening.h"
#include "tools/evening/MatchSteps.h"

using Messages = std::vector<CCmd_Data>;

static Messages inTheHall(const MatchPlan& plan) {
  constexpr auto Main = df::MDM_GA_MATCH_SERVICE;
  // The group records share the plan's match id, so before twisting they belong to a match from
  // the plans and to one another.
  MatchGroupID id{plan.option.dwMatchID};
  // One moment serves for all three times of the group's details.
  auto now = SystemTime::of(Date::now());
  MS_MatchGroupItem group{id, df::MS_SIGNUP, 1, 1, 0, "nowhere"};
  return {{Main, df::SUB_GA_MATCH_OPTION_LIST, std::vector{plan.option, plan.option}},
          {Main, df::SUB_GA_MATCH_GROUP_LIST, group},
          {Main, df::SUB_GA_MATCH_GROUP_DETAIL, MS_MatchGroupDetail{id, df::MATCH_TYPE_LOCKTIME, 9, 3, {now, now, now}}},
          {Main, df::SUB_GA_MATCH_GROUP_SIGNUP, MS_MatchOptionSignup{id, 9, 4}},
          {Main, df::SUB_GA_MATCH_GROUP_STATUS, MS_MatchGroupStatus{id, df::MS_MATCHING}},
          {Main, df::SUB_GA_MATCH_OPTION_STATUS, MS_MatchOptionStatus{id.dwMatchID, df::OPTION_STATUS_WAIT}},
          {Main, df::SUB_GA_MATCH_GROUP_ITEM, group},
          {Main, df::SUB_GA_OPERATE_FAILURE, TH_OperateFailure{1, "不行"}},
          {df::MDM_GA_MESSAGE_SERVICE, df::SUB_GA_MATCH_REMIND, MatchRemind{}}};
}

static Messages inTheWaitingRoom() {
  return {{df::MDM_GR_MATCH, df::SUB_GR_MATCH_NUMBER, MS_MatchNumber{9, 4}},
          {df::MDM_GR_MATCH, df::SUB_GR_MATCH_STATUS, "\1"},
          {df::MDM_GR_MATCH, df::SUB_GR_MATCH_USTATUS, "\1"},
          {df::MDM_GR_USER, df::SUB_GR_USER_MATCH_SHARE, MS_UserMatchShare{0, 1, 0}},
          {df::MDM_GR_MATCH, df::SUB_GR_SHARE_RESULT, MS_ShareResult{1, 0, "分享"}}};
}

// The round data comes from the chosen plan, while scores, ranks and results are small made-up
// values that need no played match behind them.
static Messages atTheTable(const MatchPlan& plan) {
  constexpr auto Main = df::MDM_GF_FRAME;
  return {{Main, df::SUB_GF_MATCH_DATA, plan.rounds},
          {Main, df::SUB_GF_MATCH_ROUND_SWITCH, MS_MatchRoundSwitch{2}},
          {Main, df::SUB_GF_MATCH_SCORE, MS_MatchScore{0, 10, 0}},
          {Main, df::SUB_GF_MATCH_RANK, std::vector<tagMatchRankItem>(3)},
          {Main, df::SUB_GF_MATCH_WAIT, MS_MatchWait{df::MASK_WAIT_RANKING, 1, 3, 2}},
          {Main, df::SUB_GF_MATCH_PROMOTE, MS_MatchPromote{1, 6, 100}},
          {Main, df::SUB_GF_MATCH_ELIMINATE, MS_MatchEliminate{7, 9, true, 0}},
          {Main, df::SUB_GF_MATCH_RESULT, MS_MatchResult{1, "", {100}, "", {}}}};
}

// After each message the player touches one of these, and the screen is drawn.
static void send(Evening& evening, Service& server, Messages messages, std::mt19937& chance, const std::vector<int>& buttons) {
  // The list is passed by value, so altering a body here leaves the caller's messages alone.
  for (auto& message : messages) {
    // One value in four gives a body made by anything() at the good length. The other three give a
    // twisted copy of the good body, which keeps a link to what the page expects.
    message.body = chance() % 4 ? twisted(chance, message.body) : anything(chance, message.body.size());
    // Sent to every peer of that server, so the player's own connection need not be picked out.
    server.everybody([&](Peer& peer) { peer.tell(message); });
    evening.run.pass(.2);
    evening.run.tap(buttons[chance() % buttons.size()]);
    evening.run.look(.1);
  }
}

void twistMatch(Evening& evening, std::mt19937& chance) {
  // There must be at least one plan, because the remainder is taken by their number.
  auto& plan = matchPlans()[chance() % matchPlans().size()];
  auto& room = evening.servers.room(10);
  // If the hall cannot be reached, the round ends here without sending anything.
  if (!evening.arriveAs("yuanshan") || !openMatchHall(evening)) return;
  switch (chance() % 4) {
    case 0:
      return send(evening, evening.servers.gateway, inTheHall(plan), chance,
                  {MatchRow::BT_MATCH_DETAIL, CMatchDetail::CBT_AWARD});
    case 1:
      // Added only once the hall is open, so the way there is not affected. The step's result is
      // dropped, since a ranking built from twisted answers may well fail to open.
      evening.servers.luck.add({"web", "", Luck::Twisted});
      return void(openLatestMatchRanking(evening));
    case 2:
      if (!enterWaitingRoom(evening, plan.option.szMatchName)) return;
      return send(evening, room, inTheWaitingRoom(), chance, {CMatchWaiting::BT_SIGNUP, CMatchWaiting::BT_UNSIGNUP});
    default:
      if (!enterWaitingRoom(evening, QuickMatch)) return;
      evening.run.tap(CMatchWaiting::BT_SIGNUP);
      // The records for the table are sent only after the game scene is up. If it does not come
      // within the limit, the round ends.
      if (!evening.run.until([&] { return evening.shows(df::SCENE_GAME); }, 30)) return;
      send(evening, room, atTheTable(plan), chance, {TableControl::buttonTag(TableControl::MatchRank), Dialog::BT_CLOSE});
  }
}
