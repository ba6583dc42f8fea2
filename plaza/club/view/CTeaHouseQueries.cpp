// The club scene's web queries, and the dialogs that open with their answers.
#include "floor/widget/Toast.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/records/CTeaHouseBattleDetail.h"
#include "plaza/club/view/records/OneMemberDialogs.h"
#include "plaza/lobby/Ask.h"
#include "plaza/video/view/PlayReplay.h"

// Runs one query within a family. `begin` gets the answer callback to pass on to frame_, and
// `done` gets the result, or nothing when none came. The callers' `begin` lambdas capture their
// parameters by reference, so it must be called before this function returns and must not be
// stored for later.
template <class T>
void CTeaHouse::query(ClubQueries::Family family, ClubAnswer<T> done, const std::function<void(ClubAnswer<T>)>& begin) {
  // With no service nothing is asked and `done` is not called either, so callers must not count on
  // an answer.
  if (!frame_.isService()) return;
  // Queries of one family share an asker, and it is cleared before the new wait is set up on it.
  // The battle list, the battles of one room and a user's scores by game all use Battle, so
  // starting one of them clears what another left there.
  askers_[family]->clear();
  waitFor<std::optional<T>>(*askers_[family], begin, done, {.cancelAfter = 3});
}

void CTeaHouse::getTeaHouseBattleRecord(ClubAnswer<GroupBattlePage> done, Period period, int page) {
  query<GroupBattlePage>(ClubQueries::Battle, done, [&](auto answer) { frame_.getTeaHouseBattleRecord(answer, period, page); });
}

void CTeaHouse::getTeaHouseUserBattleRecord(ClubAnswer<GroupBattlePage> done, uint32_t user, Period period, int page, int kind) {
  query<GroupBattlePage>(ClubQueries::User, done,
                         [&](auto answer) { frame_.getTeaHouseUserBattleRecord(answer, user, period, page, kind); });
}

void CTeaHouse::getTeaHouseMapBattleRecord(ClubAnswer<GroupBattlePage> done, Period period, uint32_t room) {
  query<GroupBattlePage>(ClubQueries::Battle, done,
                         [&](auto answer) { frame_.getTeaHouseMapBattleRecord(answer, period, room); });
}

void CTeaHouse::getBalanceInfo(ClubAnswer<GroupBalance> done, Period period) {
  query<GroupBalance>(ClubQueries::Balance, done, [&](auto answer) { frame_.getBalanceInfo(answer, period); });
}

void CTeaHouse::getTeaHouseUserBalanceScore(ClubAnswer<GroupUserKindScores> done, uint32_t user, Period period) {
  query<GroupUserKindScores>(ClubQueries::Battle, done,
                             [&](auto answer) { frame_.getTeaHouseUserBalanceScore(answer, user, period); });
}

void CTeaHouse::getTeaHouseDetail(ClubAnswer<GroupBattleDetail> done, const std::string& RecordID) {
  query<GroupBattleDetail>(ClubQueries::Detail, done, [&](auto answer) { frame_.getTeaHouseDetail(answer, RecordID); });
}

void CTeaHouse::showBattleDetailDlg(const GroupBattleRecord& record) {
  // The record is copied because the answer comes after the caller's reference may have ended.
  auto show = [this, record](const std::optional<GroupBattleDetail>& detail) {
    // Details without players are treated like a failed query, since the dialog would have nothing
    // to list.
    if (!detail || detail->userList.empty()) return showToast(this, NoRecordsCame, 2);
    open<CTeaHouseBattleDetail>(DLG_BATTLE_DETAIL, *this, record, *detail);
  };
  if (!record.RecordID.empty()) getTeaHouseDetail(bind(show), record.RecordID);
}

void CTeaHouse::showUserBattleDlg(const ClubUser& user, Period period, int kind) {
  // The first page is fetched before the dialog opens and is handed to it. Only a missing answer
  // gives the toast; a page that came but is empty still opens the dialog.
  auto show = [=, this](const std::optional<GroupBattlePage>& first) {
    if (!first) return showToast(this, NoRecordsCame, 2);
    open<CTeaHouseUserBattle>(DLG_BATTLE, *this, user, period, kind, *first);
  };
  if (user.dwUserID) getTeaHouseUserBattleRecord(bind(show), user.dwUserID, period, 1, kind);
}

void CTeaHouse::showUserGameBalanceDlg(const ClubUser& user, Period period) {
  auto show = [=, this](const std::optional<GroupUserKindScores>& games) {
    if (!games) return showToast(this, NoRecordsCame, 2);
    open<CTeaHouseUserBalance>(DLG_USER_BALANCE, *this, user, period, *games);
  };
  // A user number of zero stands for nobody, so nothing is asked and no toast appears.
  if (user.dwUserID) getTeaHouseUserBalanceScore(bind(show), user.dwUserID, period);
}

void CTeaHouse::onVideoPlay(uint16_t kind, const std::string& number) {
  // The text passed to the callback is ignored; the player sees the same alert whatever it says.
  playReplay(*this, {number, kind, 0, {}, {}}, [this](const std::string&) { showAlertDlg("获取回放数据失败！"); });
}
