// Matches as the servers might tell of them, for pages without servers.
#pragma once
#include "floor/stage/Stage.h"
#include "plaza/room/RunningMatch.h"
#include "plaza/user/MatchOption.h"

// Still open for players: 17 of the 24 it takes have signed up. Callers get a match of their own
// and may change it, as sampleTimedMatch does.
inline std::shared_ptr<MatchOption> sampleMatch(const char* name = "连环扣快速满人赛") {
  auto match = std::make_shared<MatchOption>();
  match->wKindID = 57;
  match->szMatchName = name;
  match->cbMatchType = df::MATCH_TYPE_IMMEDIATE;
  match->cbOptionStatus = df::OPTION_STATUS_SERVICE;
  match->MatchStartTime.wHour = 8;
  match->MatchCutOffTime.wHour = 22;
  match->wStartCount = 24;
  match->wSignupCount = 17;
  match->wRewardCount = 5;
  // The leading pairs run on without a gap, 1, 2, 3, 4 to 6 and 7 to 12, and wRewardCount above is
  // the number of these entries.
  match->RewardList = {{{1, 1, {0, 0, 0, "100元话费"}}, {2, 2, {0, 0, 50}}, {3, 3, {500, 20}}, {4, 6, {5000}}, {7, 12, {500}}}};
  return match;
}

// Its detail has just come, and told that the server's clock reads `serverNow`.
inline std::shared_ptr<MatchOption> sampleTimedMatch(double startsIn, Date serverNow = {2027, 5, 15, 18, 0, 0}) {
  auto match = sampleMatch("青岚晨曦杯千元话费赛");
  // Counts from the server's clock, not the stage's: with the default serverNow, 600 seconds give
  // 18:10:00.
  auto after = [&](double seconds) { return SystemTime::of(Date::at(serverNow.moment() + seconds)); };
  match->cbMatchType = df::MATCH_TYPE_LOCKTIME;
  match->lSignupFee = 10000;
  match->GroupDetail = {after(startsIn), after(startsIn - 24 * 3600), after(0)};
  // Taken together with after(0) above, so both clocks are noted for the same moment.
  match->MobileLocalTime = Stage::the().now();
  return match;
}

inline std::shared_ptr<RunningMatch> sampleRunningMatch() {
  auto match = std::make_shared<RunningMatch>();
  match->wRoundCount = 4;
  match->wCurrRoundID = 2;
  // The halved number is this round's promotion and the next round's start: 96 to 48, 48 to 24, 24
  // to 12.
  for (uint16_t players = 96; auto& round : match->MatchRoundList) {
    round.wStartCount = players;
    round.wPromoteCount = players /= 2;
    round.cbPromoteMode = df::PROMOTE_MODE_FIXED_GAME;
  }
  // These two overwrite what the loop has set, so they must follow it.
  match->MatchRoundList[0].cbPromoteMode = df::PROMOTE_MODE_OUT_GAME;
  match->MatchRoundList[2].cbPromoteMode = df::PROMOTE_MODE_FIXED_TABLE;
  match->MatchData = {df::FEE_TYPE_INGOT, 20, 3};
  match->MatchWait = {df::MASK_WAIT_RANKING, 2, 3, 5};
  match->MatchPromote.wRankID = 4;
  match->MatchEliminate = {31, 96, false, 1};
  // The player himself stands first with his rank 6, under the nickname that sampleLobby gives
  // him; the leaders follow from rank 1.
  match->MathRankList = {{6, 6, 100217, 1860, "青岚听雨客"},
                         {1, 1, 100592, 12864, "一蓑烟雨任平生的湖上来客"},
                         {2, 2, 100388, 9825, "云间鹤"},
                         {3, 3, 100731, 7601, "渔舟唱晚"},
                         {4, 4, 101846, 4120, "半夏"}};
  return match;
}
