// The matches on offer: what the hall says of each, and the rounds by which it is played.
#pragma once
#include <span>

#include "practice/world/Accounts.h"
#include "wire/MatchRecords.h"

struct MatchPlan {
  static constexpr uint16_t Entrants = 9;
  MS_tagMatchViewOption option;
  MS_MatchData rounds;
  double lead = 0;      // of a match with a set time: seconds from its opening to its start
  uint16_t shares = 0;  // wanted before signing up

  bool timed() const { return option.cbMatchType == df::MATCH_TYPE_LOCKTIME; }
  MatchReward prizeFor(int rank) const;
};

std::span<const MatchPlan> matchPlans();

int64_t& purse(Account&, uint8_t cbFeeType);
