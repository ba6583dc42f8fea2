// The first page of the club scene: the clubs that the player has created, and those he has joined.
#pragma once
#include "floor/stage/Node.h"
#include "plaza/link/club/ClubModel.h"

class CTeaHouse;

class CTeaHouseMain : public Node {
 public:
  enum { BT_CREATE_HOUSE = 1, BT_JOIN_HOUSE, BT_HELP, BT_MESSAGE };
  static constexpr int MAX_CREAT_COUNT = 10, MAX_JOIN_COUNT = 10;  // until the service has named its limits

  explicit CTeaHouseMain(CTeaHouse&);
  void setGroupInfo(const ClubMap& own, const ClubMap& joined);
  void updateGroupCount();
  void updateMessageTip(const ClubApplications& own) { tip_->visible = !own.empty(); }

 private:
  struct Row;
  struct Panel;
  CTeaHouse& club_;
  Panel *m_MyHouseList, *m_JoinedHouseList;
  Node* tip_;
};
