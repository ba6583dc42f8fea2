// Applications to join a club: those that wait for the owner, and the player's own.
#pragma once
#include "client/Dialog.h"
#include "floor/widget/TextField.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/kit/PagedList.h"

class CTeaHouseApplyList : public Dialog, public ClubNews {
 public:
  enum { BT_AGREE = 730, BT_REFUSE, BT_AGREE_ALL, BT_REFUSE_ALL, BT_SEARCH, EDIT_SEARCH };
  explicit CTeaHouseApplyList(CTeaHouse&);
  void setMessageData() final;

 private:
  struct Row;
  void decideAll(const char* question, uint8_t status);
  void onSeach();
  CTeaHouse& club_;
  Label& count_;
  TextField& search_;
  PagedList<Row>& list_;
  int found_ = -1;  // index of the row that the search marked; it is kept when the list changes
};

class CTeaHouseMessage : public Dialog, public ClubNews {
 public:
  enum { BT_CANCEL = 740, BT_DELETE, BT_CANCEL_ALL, BT_DELETE_ALL };
  explicit CTeaHouseMessage(CTeaHouse&);
  void setMessageData() final;

 private:
  struct Row;
  void cancelAll();
  void deleteAll();
  CTeaHouse& club_;
  PagedList<Row>& list_;
};
