// The club's other tables, seen from one's own. While it is open it is the club frame's view.
#pragma once
#include "client/Dialog.h"
#include "plaza/club/view/ClubRoomCell.h"
#include "plaza/kit/PagedList.h"
#include "plaza/link/club/CTeaHouseFrame.h"

// TeaHouseView is a private base, so outside code cannot treat the dialog as a view; the
// constructor registers it from within.
class FastDeskLayer : public Dialog, private TeaHouseView {
 public:
  enum { BT_JOIN = 51 };
  FastDeskLayer(CTeaHouseFrame&, uint32_t group, Reply<TH_TableInfo> chosen);

 private:
  struct Cell;
  // The counterpart of setViewFrame() in the constructor. The club frame must outlive the dialog,
  // since it is still called here.
  void leaving() override { _frameEngine.releaseViewFrame(*this); }
  void updateSelectRooms();
  void onJoinBattleRoom(uint16_t kind, uint32_t room);

  // These three events ignore their arguments and read the club's tables afresh, as rows may have
  // to appear or vanish.
  void onEventTableItem(const TH_TableInfo&, const tagIMGroupProperty*) override { updateSelectRooms(); }
  void onEventBattleTableParamList() override { updateSelectRooms(); }
  void onEventBattleTableDismiss(uint32_t) override { updateSelectRooms(); }
  void onEventBattleUserUpdate(uint32_t room, const TH_TableParam&) override;
  void onEventBattleTableParam(uint32_t room, const TH_TableParamEX&) override;

  CTeaHouseFrame& _frameEngine;
  uint32_t m_CurTeaHouseID;
  Reply<TH_TableInfo> chosen_;
  PagedList<Cell>* rooms_;
  Label* count_;
};
