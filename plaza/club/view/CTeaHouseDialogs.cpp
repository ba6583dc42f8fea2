// How the club scene opens its dialogs.
#include "plaza/club/view/Applications.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/CTeaHouseAlert.h"
#include "plaza/club/view/CTeaHouseCalculateDlg.h"
#include "plaza/club/view/CTeaHouseJoinDlg.h"
#include "plaza/club/view/CTeaHouseRoomMember.h"
#include "plaza/club/view/CTeaHouseRule.h"
#include "plaza/club/view/ClubForm.h"
#include "plaza/club/view/TeaHousePlayRule.h"
#include "plaza/club/view/records/CActualTimeInfo.h"
#include "plaza/club/view/records/CTeaHouseBigWinner.h"
#include "plaza/club/view/records/CTeaHouseMember.h"
#include "plaza/club/view/records/CTeaHouseOwner.h"
#include "plaza/user/GlobalUserItem.h"

void CTeaHouse::tellDialogs(const std::function<void(ClubNews&)>& news) {
  // The cast gives null for a closed dialog, an unused number and a dialog without ClubNews, so
  // these are skipped. DLG_ALERT lies beyond the range. A new dialog that wants news needs an ID
  // inside it.
  for (int id = DLG_CREATE; id <= DLG_USER_BALANCE; ++id)
    if (auto* dialog = dynamic_cast<ClubNews*>(child(id))) news(*dialog);
}

// ---- Alerts

void CTeaHouse::showAlertDlg(const std::string& text) {
  // Event handlers pass on the server's text as it came, so an empty one has to mean that there is
  // nothing to show.
  if (text.empty()) return;
  if (auto* old = child(DLG_ALERT)) old->remove();
  // Uses add() and not open(), because an alert must also appear while the service is not running.
  // The newest alert replaces the one before.
  add<CTeaHouseAlert>(text).tag = DLG_ALERT;
}

void CTeaHouse::confirm(DialogID id, const std::string& text, Reply<> confirmed) {
  // open() gives null when the service is not running or the ID is taken; the question is then not
  // asked and confirmed is dropped.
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
  // From here on open() refuses every dialog, so the box below is put in with add().
  frame_.stopService();
  if (auto* old = child(DLG_OVER)) old->remove();
  add<CTeaHouseAlert>(words).setCloseListener(bind([this] { exitScene(); })).tag = DLG_OVER;
}

// ---- From the club home

void CTeaHouse::showCreateDlg() { open<CTeaHouseCreateDlg>(DLG_CREATE, *this); }
void CTeaHouse::showJoinDlg() { open<CTeaHouseJoinDlg>(DLG_JOIN, *this); }
void CTeaHouse::showMessageDlg() { open<CTeaHouseMessage>(DLG_MESSAGE, *this); }

void CTeaHouse::showRuleDlg() { open<CTeaHouseRule>(DLG_RULE); }

// ---- From inside a club

void CTeaHouse::showApplyMessageDlg() { open<CTeaHouseApplyList>(DLG_APPLYLIST, *this); }
void CTeaHouse::showBigWinnerDlg(Reply<bool> closed) { open<CTeaHouseBigWinner>(DLG_BIGWINNER, *this, std::move(closed)); }

void CTeaHouse::showModifyDlg() {
  if (getCurTeaHouse()) open<CTeaHouseModifyDlg>(DLG_MODIFY, *this);
}

void CTeaHouse::showMemberDlg() {
  auto* club = getCurTeaHouse();
  if (!club) return;
  // Both variants share DLG_MEMBER, so tellDialogs() reaches whichever is open and the two cannot
  // be open together.
  if (club->GroupProperty.dwCreaterID == GlobalUserItem.dwUserID)
    open<CTeaHouseOwner>(DLG_MEMBER, *this);
  else
    open<CTeaHouseMember>(DLG_MEMBER, *this);
}

void CTeaHouse::showCalculateDlg() {
  auto* club = getCurTeaHouse();
  if (!club) return;
  // The currency changes only the title. The amount goes to operateWealth() with its sign, so
  // taking out 50 arrives there as -50.
  bool diamonds = club->GroupBattleRule.cbCurrencyKind == df::CURRENCY_KIND_INGOT;
  open<CTeaHouseCalculateDlg>(DLG_CALCULATE, bind([this](int64_t count) { operateWealth(count); }),
                              diamonds ? "title_teahouse_diamond" : "title_teahouse_card");
}

void CTeaHouse::showUserBalanceDlg(uint32_t dwDateID, uint32_t member) {
  // open() would refuse while the ID is taken, and the old box is bound to the date and member it
  // was opened for, so it has to go first.
  if (auto* old = child(DLG_BALANCE)) old->remove();
  open<CTeaHouseCalculateDlg>(DLG_BALANCE, bind([=, this](int64_t count) { settleBattle(dwDateID, member, count); }),
                              "title_teahouse_endinfo", CTeaHouseCalculateDlg::Confirm);
}

void CTeaHouse::showActualTimeDlg() {
  if (curGroupID()) open<CActualTimeInfo>(DLG_ACTUALTIME, *this);
}

// The row is the state at the moment of opening. CTeaHouseInfo::updateRoomMember() later refreshes
// the dialog, or removes it when the table is gone.
void CTeaHouse::showRoomMemberDlg(const ClubRoomRow& row) { open<CTeaHouseRoomMember>(DLG_ROOMMEMBER, *this, row); }

void CTeaHouse::showPlayRuleDlg(bool owner) { open<TeaHousePlayRule>(DLG_PLAY_RULE, *this, owner); }
