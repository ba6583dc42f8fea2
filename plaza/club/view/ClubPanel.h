// The entered club's facts, with the owner's tools beside them.
#pragma once
#include <array>

#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "wire/ClubRecords.h"

class CTeaHouse;

class ClubPanel : public Sprite {
 public:
  // The values count up from 13, so BT_ADD is 14 and BT_DESC_EDIT 15; inserting an entry shifts
  // those behind it.
  enum { BT_SHARE = 13, BT_ADD, BT_DESC_EDIT };
  explicit ClubPanel(CTeaHouse&);
  void show(const tagIMGroupItem&, bool owner);

 private:
  // Lines stands last and so equals the number of labels before it, 8. It sizes captions_ and
  // values_, so a new label goes in front of it.
  enum Line {
    LB_INDEX_HOUSE_NAME,
    LB_INDEX_HOUSE_ID,
    LB_INDEX_HOUSE_ORDER,
    LB_INDEX_HOUSE_USERCOUNT,
    LB_INDEX_HOUSE_WEALTH,
    LB_INDEX_HOUSE_PAYMODE,
    LB_INDEX_HOUSE_ROOMRULE,
    LB_INDEX_HOUSE_DESC,
    Lines
  };
  static constexpr double LB_SIZE = 26;
  void share();

  CTeaHouse& club_;
  std::array<Label*, Lines> captions_, values_;
  Node* tools_;
};
