// One member's statistics for each game, with their totals at the foot of the large panel.
#pragma once
#include "floor/widget/LabelRow.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/kit/PagedList.h"

class KindScoresView : public Node {
 public:
  enum { BT_HISTORY = 793, BT_NOTE };
  KindScoresView(CTeaHouse&, ClubUser);
  void show(GroupUserKindScores, Period);  // counts the big wins by this device's thresholds
  void showBlank();
  void showFailure();

 private:
  struct Row;
  CTeaHouse& club_;
  ClubUser user_;
  Period period_ = Period::Today;
  PagedList<Row>& list_;
  LabelRow& foot_;
};
