// Inside a club: its facts on the left, its tables on the right, and what the owner or a member may do there.
#pragma once
#include "floor/widget/List.h"
#include "plaza/club/view/ClubPanel.h"
#include "plaza/club/view/ClubRoomCell.h"

class CTeaHouseInfo : public Node {
 public:
  enum { BT_INFO_CREATE = 10, BT_HOUSE_SCORE, BT_HOUSE_MSG, BT_TH_PLAYRULE = 17, BT_TH_RETURN_ROOM };

  explicit CTeaHouseInfo(CTeaHouse&);
  void setTeaHouseInfo(const tagIMGroupItem&);
  void updateMessageTip(std::size_t pending) { tip_->visible = m_bOwner && pending; }
  void updateBattleInfo();                    // tables have come or gone
  void updateTableUserInfo(uint32_t room);    // somebody sat down or stood up
  void updateTableUserInfoEX(uint32_t room);  // a hand has ended
  void scrollToTop();
  const ClubRoomRows& shownRooms() const;

 private:
  struct Cell;
  void warnOfLowWealth(const tagIMGroupItem&);
  void updateSelectRooms();
  void updateRoomMember();

  CTeaHouse& club_;
  bool m_bOwner = false;
  RoomFilter m_nSelectedIndex = RoomFilter::All;
  ClubPanel* panel_;
  List<Cell>* rooms_;
  Label* count_;
  Node *none_, *tip_;
  Button *score_, *messages_, *create_, *return_;
};
