// At the table: the match's ranking, prizes and rules.
#pragma once
#include "plaza/match/view/MatchPopup.h"
#include "plaza/room/RunningMatch.h"

class CMatchRank : public MatchPopup {
 public:
  enum { CBT_RANK = 4 };
  CMatchRank(const MatchOption&, std::shared_ptr<const RunningMatch>);

 private:
  void showTab() override;
  MatchOption option_;
  std::shared_ptr<const RunningMatch> match_;
};
