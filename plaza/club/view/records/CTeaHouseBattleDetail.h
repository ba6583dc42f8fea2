// One finished club room: its terms, each player's total, and its hands, which can be replayed.
#pragma once
#include "client/Dialog.h"
#include "plaza/club/view/CTeaHouse.h"

class CTeaHouseBattleDetail : public Dialog {
 public:
  enum { BT_REPLAY = 796 };
  CTeaHouseBattleDetail(CTeaHouse&, const GroupBattleRecord&, const GroupBattleDetail&);

 private:
  struct Player;
  struct HandRow;
  void addTerms(const GroupBattleRecord&);
  CTeaHouse& club_;
  uint16_t kind_;
  std::vector<UserScoreItem> players_;
};
