// A match on offer, with its latest status and counts. List, pages and room link share the one record.
#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "wire/MatchRecords.h"

struct MatchOption : MS_tagMatchViewOption {
  explicit MatchOption(const MS_tagMatchViewOption& offer = {}) : MS_tagMatchViewOption(offer) {}

  uint8_t cbMatchStatus = df::MS_FREE, cbUserMatchStatus = df::MUS_NULL;
  uint16_t wStartCount = 0, wSignupCount = 0;
  std::optional<MatchNumber> lMatchNo;
  std::optional<tagLockTimeGroupDetail> GroupDetail;  // of a match with a set time
  double MobileLocalTime = 0;                         // on the stage's clock, when that detail came

  bool joined() const { return cbMatchStatus >= df::MS_SIGNUP; }
  bool started() const { return cbMatchStatus > df::MS_SIGNUP; }
  void count(const MS_MatchOptionSignup& counts) {
    lMatchNo = counts.id.lMatchNo;
    wStartCount = counts.wStartCount;
    wSignupCount = counts.wSignupCount;
  }
};
using MatchOptions = std::vector<std::shared_ptr<MatchOption>>;
