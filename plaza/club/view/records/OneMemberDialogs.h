// One member's statistics for each game, and his results. Both open with an answer that the club scene has fetched.
#pragma once
#include "client/Dialog.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/records/ResultList.h"

struct CTeaHouseUserBalance : Dialog {
  CTeaHouseUserBalance(CTeaHouse&, const ClubUser&, Period, const GroupUserKindScores&);
};

class CTeaHouseUserBattle : public Dialog {
 public:
  CTeaHouseUserBattle(CTeaHouse&, const ClubUser&, Period, int kind, const GroupBattlePage& first);  // kind 0: every game

 private:
  ResultPages pages_;
};
