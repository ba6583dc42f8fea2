// How the club scene opens its dialogs.
#include "plaza/teahouse/view/CTeaHouse.h"
#include "plaza/teahouse/view/CTeaHouseAlert.h"
#include "plaza/teahouse/view/CTeaHouseRoomMember.h"
#include "plaza/teahouse/view/CTeaHouseRule.h"
#include "plaza/teahouse/view/TeaHousePlayRule.h"

void CTeaHouse::tellDialogs(const std::function<void(ClubNews&)>& news) {
  for (int id = DLG_CREATE; id <= DLG_USER_BALANCE; ++id)
    if (auto* dialog = dynamic_cast<ClubNews*>(child(id))) news(*dialog);
}

// ---- Alerts

void CTeaHouse::showAlertDlg(const std::string& text) {
  if (text.empty()) return;
  if (auto* old = child(DLG_ALERT)) old->remove();
  add<CTeaHouseAlert>(text).tag = DLG_ALERT;
}

void CTeaHouse::confirm(DialogID id, const std::string& text, Reply<> confirmed) {
  if (auto* alert = open<CTeaHouseAlert>(id, text)) alert->setConfirmListener(std::move(confirmed));
}

void CTeaHouse::showAlertDlgCall(Reply<> confirmed, const std::string& text) {
  confirm(DLG_ALERT_CALL, text, std::move(confirmed));
}

void CTeaHouse::showDeleteGroupDlg() {
  if (auto* club = getCurTeaHouse())
    confirm(DLG_DELETE_TH, "是否确定解散【" + club->GroupProperty.szGroupName + "】？", bind([this] { deleteCurTeaHouse(); }));
}

void CTeaHouse::showExitDlg() {
  if (auto* club = getCurTeaHouse())
    confirm(DLG_EXIT_TH, "是否确定退出【" + club->GroupProperty.szGroupName + "】？", bind([this] { exitCurTeaHouse(); }));
}

void CTeaHouse::showOver(const std::string& words) {  // the service has ended: however it is closed, the scene is left
  endAllWaits();
  if (auto* old = child(DLG_OVER)) old->remove();
  add<CTeaHouseAlert>(words).setCloseListener(bind([this] { exitScene(); })).tag = DLG_OVER;
}

// ---- From the club home

void CTeaHouse::showCreateDlg() {}
void CTeaHouse::showJoinDlg() {}
void CTeaHouse::showMessageDlg() {}

void CTeaHouse::showRuleDlg() { open<CTeaHouseRule>(DLG_RULE); }

// ---- From inside a club

void CTeaHouse::showApplyMessageDlg() {}
void CTeaHouse::showBigWinnerDlg(Reply<bool>) {}

void CTeaHouse::showModifyDlg() {}

void CTeaHouse::showMemberDlg() {}

void CTeaHouse::showCalculateDlg() {}

void CTeaHouse::showUserBalanceDlg(uint32_t, uint32_t) {}

void CTeaHouse::showActualTimeDlg(bool) {}

void CTeaHouse::showRoomMemberDlg(const ClubRoomRow& row) { open<CTeaHouseRoomMember>(DLG_ROOMMEMBER, *this, row); }

void CTeaHouse::showPlayRuleDlg(bool owner) { open<TeaHousePlayRule>(DLG_PLAY_RULE, *this, owner); }
