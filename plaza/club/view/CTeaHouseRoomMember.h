// The details of one club table: its terms, its players, and buttons to invite and to join.
#pragma once
#include "client/Dialog.h"
#include "floor/widget/Label.h"
#include "floor/widget/List.h"
#include "plaza/club/ClubRoomRow.h"

class CTeaHouse;

class CTeaHouseRoomMember : public Dialog {
 public:
  enum { BT_SHARE = 31, BT_JOIN };
  CTeaHouseRoomMember(CTeaHouse&, const ClubRoomRow&);
  void updateBattleInfo(const ClubRoomRow&);  // a newer row of the same table
  uint32_t room() const { return m_MemberList.dwMappedNum; }

 private:
  struct Player;
  void share();
  ClubRoomRow m_MemberList;
  List<Player>* players_;
  Label *count_, *tip_;
  Node* nobody_;
};
