// The final ranking of a match that the player has finished.
#pragma once
#include "plaza/match/MatchHistory.h"
#include "plaza/match/view/MatchPopup.h"

class CMatchRecordRank : public MatchPopup {
 public:
  explicit CMatchRecordRank(const MatchRecord&);
  void show(const std::vector<MatchRecordRank>&);

 private:
  RankPane& ranks_;
};
