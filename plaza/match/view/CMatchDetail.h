// One match in full: prize, start, players and fee; all prizes; the rules.
#pragma once
#include "floor/stage/Countdown.h"
#include "floor/widget/Button.h"
#include "plaza/match/view/MatchPopup.h"

class CMatchDetail : public MatchPopup {
 public:
  enum { CBT_DETAIL = 4, BT_BAOMING = 8, BT_ENTER };
  using Match = std::shared_ptr<MatchOption>;
  CMatchDetail(Match, std::function<void(const Match&)> join);  // in the hall
  CMatchDetail(Match, int tab);                                 // in the waiting room, where there is nothing to join
  void updateMatchDetail(const MatchOptions&);

 private:
  void showTab() override;
  void addPrize();
  void addStart();
  void addFixedStart();
  void addEntry();
  void refreshButtons();

  Match match_;
  Button *signup_ = nullptr, *enter_ = nullptr;
  Countdown clock_;
};
