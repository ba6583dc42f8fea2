// Looks a club up by its number and applies to join it.
#pragma once
#include <vector>

#include "client/Dialog.h"
#include "floor/widget/LabelRow.h"
#include "floor/widget/TextField.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/kit/Columns.h"

class CTeaHouseJoinDlg : public Dialog, public ClubNews {
 public:
  enum { BT_SEARCH = 710, BT_JOIN, EDIT_ID };
  explicit CTeaHouseJoinDlg(CTeaHouse&);
  void onUpdateCurTeaHouse(const std::vector<tagIMGroupProperty>& found) override;  // the first one is shown

 private:
  struct Found;
  void onSeachTeaHouse();
  CTeaHouse& club_;
  TextField& number_;
  Node& row_;
  LabelRow& hint_;
  Label& tips_;
};
