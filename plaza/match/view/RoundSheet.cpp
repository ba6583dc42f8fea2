/*
 * Lays out the sheet of a player who is still in the match: a status line, his rank, what it takes
 * to get on, and a row of markers for the rounds. The constructor picks the source of the rank by
 * state and by whether the round is played at fixed tables. The rank's digits are kept in
 * m_wRankNum, through which showRank() can change them later.
 */
#include "plaza/match/view/RoundSheet.h"

#include "plaza/kit/Tints.h"

static constexpr double StatusY = 570, PlanY = 160, Pitch = 180;

RoundSheet::RoundSheet(const RunningMatch& match, MatchLayer state) : MatchSheet("ui/lobby") {
  add<Sprite>(at(667, 456), "ui/panel_match_round");
  add<Fill>(at(667, 520), LacquerRule, Size{760, 2});
  add<Sprite>(at(667, 488), "ui/match_latest");
  bool byTable = match.roundIs(df::PROMOTE_MODE_FIXED_TABLE);
  // A fixed table leaves this empty, since its number of players comes from MatchWait and is not
  // known to the promoted case. Before there is a round the count is 0.
  auto players = byTable ? "" : "/" + std::to_string(match.round() ? match.round()->wStartCount : 0);
  if (state == MATCH_LAYER_SUCCESS) {
    add<Sprite>(at(667, StatusY), "ui/match_promoted");
    UpdateRoundInfo(match, std::to_string(match.MatchPromote.wRankID), players);
  } else if (byTable) {
    UpdateWaiting(match);
    UpdateRoundInfo(match, std::to_string(match.MatchWait.wTableRankID), "/" + std::to_string(match.MatchWait.wTableUserCount));
  } else {
    UpdateWaiting(match);
    // Without a ranking yet the digits start blank, and showRank() fills them when one comes.
    UpdateRoundInfo(match, match.MathRankList.empty() ? "" : std::to_string(match.MathRankList.front().wRankID), players);
  }
  addPlan(match);
}

void RoundSheet::UpdateWaiting(const RunningMatch& match) {
  auto& wait = match.MatchWait;
  // The mask becomes part of a picture's name, so a value outside the known range falls back to 1.
  int mask = wait.wWaitMask >= df::MASK_WAIT_RANKING && wait.wWaitMask <= df::MASK_WAIT_SWITCHTABLE ? wait.wWaitMask : 1;
  auto& line = add<LabelRow>(at(667, StatusY));
  line.put<Sprite>("set_match_tip_" + std::to_string(mask));
  std::vector<Picture> dots{"Match/match_set_dot_1", "Match/match_set_dot_2", "Match/match_set_dot_3"};
  line.put<Sprite>(dots[0]).run(forever(frames(dots, .33)));
  // The number of tables still playing is left out where it is 0, while waiting for distribution,
  // and in the mode OUT_GAME.
  if (mask == df::MASK_WAIT_DISTRIBUTE || match.roundIs(df::PROMOTE_MODE_OUT_GAME) || !wait.wWaitTableCount) return;
  line.space(24);
  line.put<Sprite>("ui/match_tables_left");
  line.put<BigNumber>(std::to_string(wait.wWaitTableCount), Tint::Red, .55);
}

void RoundSheet::UpdateRoundInfo(const RunningMatch& match, const std::string& rank, const std::string& ofHowMany) {
  bool byTable = match.roundIs(df::PROMOTE_MODE_FIXED_TABLE);
  auto& standing = add<LabelRow>(at(667, 424), 4);
  standing.label(byTable ? "本桌排名：" : "当前排名：", 32, LightText);
  m_wRankNum = &standing.put<BigNumber>(rank, Tint::Green, .9);
  standing.put<BigNumber>(ofHowMany, Tint::Gold, .5);

  auto& goal = add<LabelRow>(at(667, 350));
  if (byTable) return void(goal.label("本桌第一名晋级，第二名待定", 26, LightText));
  if (!match.round()) return;
  // The same wPromoteCount serves both texts: in the last round it tells how many players win
  // prizes, before that how many go on.
  goal.label(match.lastRound() ? "比赛奖励：" : "本轮晋级：", 26, LightText);
  goal.label("前", 26, LightText);
  goal.space(6);
  goal.put<CImageText>(RES_MATCH_NUM, std::to_string(match.round()->wPromoteCount), Tint::Gold);
  goal.label(" 名", 26, LightText);
}

// ---- The plan

static const char* GetMatchTypeName(uint8_t cbPromoteMode) {
  // The mode is the index, so the order of the names must match the modes' numbers; a mode of 3 or
  // more gets the fallback text.
  static constexpr const char* Names[] = {"打立出局", "定局积分", "按桌积分"};
  return cbPromoteMode < std::size(Names) ? Names[cbPromoteMode] : "未知类型";
}

void RoundSheet::addPlan(const RunningMatch& match) {
  static constexpr Caps Ends{14, 14, 0, 0};
  auto rounds = match.rounds();
  // Markers stand 180 apart around the middle, 667. Four rounds give a length of 540 and a first
  // marker at 397, the last at 937. The size is made a double before 1 is taken off, so no rounds
  // give -180 instead of wrapping round, and the bars are skipped.
  double length = Pitch * (double(rounds.size()) - 1), first = 667 - length / 2;
  add<Sprite>(at(667, PlanY - 16), "ui/veil_match");
  if (length > 0) {
    add<Sprite>(at(first, PlanY, Left), "ui/slider_frame", Size{length, 28}, Ends);
    add<Sprite>(at(first, PlanY, Left), "ui/slider_fill", Size{Pitch, 28}, Ends);
  }
  for (int number = 1; auto& round : rounds) {
    // Both numbers count from 1. In round 2 of 4 the markers get -1, 0, 1 and 2: below zero is
    // played, zero is current, above zero is to come.
    addMarker({first + Pitch * (number - 1), PlanY}, round, number - match.wCurrRoundID);
    ++number;
  }
}

void RoundSheet::addMarker(Point where, const tagMatchRoundItem& round, int roundsAhead) {
  static constexpr Colour Pale{214, 214, 200};
  Colour ink = roundsAhead > 0 ? Pale : AmberInk;
  auto& marker = add<Node>(at(where));
  marker.add<Sprite>(at(0, 0), "ui/match_round").tint = roundsAhead > 0 ? Tint::Shadow : White;
  fitWidth(marker.add<Label>(at(0, 20), std::to_string(round.wStartCount), 36, ink).strong(), 70);
  marker.add<Label>(at(0, -14), "强赛", 22, ink);
  if (roundsAhead) marker.scale = {.8, .8};
  // The mode's name is added to the sheet and not to the marker, so the marker's scale of .8 does
  // not shrink it; it has its own smaller size instead.
  auto& mode = add<Label>(at(where.x, where.y - 82), GetMatchTypeName(round.cbPromoteMode), roundsAhead ? 22 : 26,
                          roundsAhead ? Pale : GoldText);
  mode.bold = !roundsAhead;
}
