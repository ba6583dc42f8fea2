#include "practice/match/MatchPlan.h"

#include "practice/world/House.h"

MatchReward MatchPlan::prizeFor(int rank) const {
  for (auto& band : option.rewards())
    if (rank >= band.wStartRankID && rank <= band.wEndRankID) return band.reward;
  return {};
}

int64_t& purse(Account& account, uint8_t type) {
  return type == df::FEE_TYPE_MEDAL ? account.lUserMedal : type == df::FEE_TYPE_INGOT ? account.lUserIngot : account.lUserScore;
}

// Three rounds of one hand each: nine players, then six, then three.
static void planRounds(MS_MatchData& data) {
  for (auto mode : {df::PROMOTE_MODE_FIXED_GAME, df::PROMOTE_MODE_FIXED_TABLE, df::PROMOTE_MODE_FIXED_GAME}) {
    auto& round = data.MatchRoundList[data.wRoundCount];
    round.wStartCount = uint16_t(MatchPlan::Entrants - 3 * data.wRoundCount);
    round.wPromoteCount = uint16_t(std::max(3, round.wStartCount - 3));
    round.wRoundID = ++data.wRoundCount;
    round.wPlayCount = 1;
    round.lInitBaseScore = 10 * round.wRoundID;
    round.cbPromoteMode = mode;
  }
}

static MatchPlan planOf(uint32_t id, const char* name, df::MatchType type, std::initializer_list<tagMatchRewardItem> prizes) {
  MatchPlan plan;
  auto& option = plan.option;
  option.wKindID = Mahjong;
  option.dwMatchID = id;
  option.szMatchName = name;
  option.cbMatchType = plan.rounds.cbMatchType = type;
  option.cbOptionStatus = df::OPTION_STATUS_SERVICE;
  option.cbSignupMode = df::SIGNUP_MODE_SIGNUP_FEE;
  for (auto& band : prizes) option.RewardList[option.wRewardCount++] = band;
  planRounds(plan.rounds);
  return plan;
}

static std::vector<MatchPlan> makePlans() {
  auto quick = planOf(1, "九人快速赛", df::MATCH_TYPE_IMMEDIATE, {{1, 1, {5000}}, {2, 2, {2000}}, {3, 3, {1000}}, {4, 6, {200}}});
  quick.option.MatchCutOffTime = {.wHour = 23, .wMinute = 59};

  auto soon = planOf(2, "青岚晨曦杯", df::MATCH_TYPE_LOCKTIME, {{1, 1, {0, 0, 50}}, {2, 2, {0, 20}}, {3, 3, {3000}}});
  soon.lead = 180;
  soon.option.lSignupFee = 2000;
  soon.rounds.MatchData = {df::FEE_TYPE_GOLD, 1000, 2};

  auto grand = planOf(3, "湖心亭大师赛", df::MATCH_TYPE_LOCKTIME, {{1, 1, {0, 0, 0, "100元话费"}}, {2, 3, {0, 100}}});
  grand.lead = 2 * 24 * 3600;
  grand.shares = 1;
  grand.option.cbSignupMode = df::SIGNUP_MODE_WECHAT_SHARE;
  return {quick, soon, grand};
}

std::span<const MatchPlan> matchPlans() {
  static const auto all = makePlans();
  return all;
}
