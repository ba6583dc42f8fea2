// What the club scene does with the frame's events. Those that can answer a request end its wait.
#include "client/Text.h"
#include "floor/widget/Toast.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/CTeaHouseInfo.h"
#include "plaza/club/view/CTeaHouseMain.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/GlobalUserItem.h"

// ---- The service

void CTeaHouse::onSocketCallBack(int code, const std::string& message) {
  // Any other result ends the wait directly, without the exception that endWait() makes on the way
  // into a club.
  if (code != FrameResult::Failed) return wait_.end();
  // The new wait accepts news, so the club list that follows the next log-on ends it through
  // endWaitByNews().
  if (!wait_) return beginWait(Until::AnswerOrNews);  // he asked for nothing, and the link returns by itself
  scene_.refreshBalances();
  // When the link breaks during a transfer of wealth, its outcome is unknown, so the words must
  // not claim that it failed.
  showOver(pending_ == OP_WEALTH ? BaseFrame::MayBeDone : textOr(message, "网络错误！"));
}

void CTeaHouse::onEventSystemMessage(unsigned type, const std::string& text) {
  // type is a set of bits. Without SMT_CLOSE_LINK the text is only shown, and an empty one is
  // ignored; with it the scene is over, and an empty text gets default words.
  if (!(type & df::SMT_CLOSE_LINK)) return showAlertDlg(text);
  showOver(textOr(text, "其他地方登录，当前服务器连接断开！"));
}

void CTeaHouse::onEventGroupOption(const tagIMGroupOption&) {
  // The fields are filled by position, so this order must match the order in TeaHouseOption.
  m_TeaHouseOption = {frame_.isPaySupport(df::PAY_TYPE_OWNER), frame_.isPaySupport(df::PAY_TYPE_USER),
                      frame_.isCurrencySupport(df::OPTION_MASK_INGOT), frame_.isCurrencySupport(df::OPTION_MASK_ROOMCARD)};
  main_->updateGroupCount();
  endWait();
}

void CTeaHouse::onEventOperateFailure(int, const std::string& text) {
  endWait();
  // Without this, the next success of some other request would be taken for the one that failed.
  pending_ = OP_NONE;
  showAlertDlg(text);
}

void CTeaHouse::onEventOperateSuccess(int, const std::string& notice) {
  endWait();
  // Reads and clears the pending operation in one step, so a second success falls to OP_NONE and
  // repeats no effect.
  switch (std::exchange(pending_, OP_NONE)) {
    case OP_SETTLE:
      tellDialogs([this](ClubNews& dialog) {
        // The answer is not read for details, so the day, member and count come from the
        // settlement kept in settlement_.
        dialog.upDateUserBalance(settlement_.dwDateID, settlement_.dwMemberID, settlement_.wSettleCount);
      });
      if (auto* amount = child(DLG_BALANCE)) amount->remove();
      break;
    case OP_MODIFY:
      if (child(DLG_MODIFY)) showAlertDlg("修改成功！");
      break;
    case OP_WEALTH:
    case OP_AUTOCREATE:
      showToast(this, "操作成功！");
      break;
    case OP_NONE:
      break;
  }
  // A notice that is not empty replaces the alert shown for OP_MODIFY, as only one alert is open
  // at a time; an empty one leaves it standing.
  showAlertDlg(notice);
}

// ---- Finding and applying

void CTeaHouse::onEventSeachResult(const std::vector<tagIMGroupProperty>& clubs) {
  endWait();
  tellDialogs([&](ClubNews& dialog) { dialog.onUpdateCurTeaHouse(clubs); });
}

void CTeaHouse::onEventApplyMessage() {
  tellDialogs(&ClubNews::setMessageData);
  main_->updateMessageTip(getRequestMessage());
  info_->updateMessageTip(getRespondMessage().size());
}

void CTeaHouse::onEventApplyDelResult(bool success, const std::string& text) {
  endWait();
  // Runs the same refresh as news of an application, so the dialogs and both tips follow the
  // deletion.
  if (success) onEventApplyMessage();
  showAlertDlg(text);
}

// ---- Clubs and members

void CTeaHouse::onEventGroupInfo() {
  endWaitByNews();
  if (auto* founding = child(DLG_CREATE)) founding->remove();
  refillMain();
  if (info_->visible && !curGroupID()) returnHome();  // the link was lost, and he may be no member any more
  // Comes last, so that a wanted club is entered from a home that is already up to date.
  enterWanted();
}

void CTeaHouse::onEventEnterSuccess() {
  // Not endWait(), which would keep the wait while the frame's place is still Entering.
  wait_.end();
  if (getCurTeaHouse()) enterTeaHouse();
}

void CTeaHouse::onEventEnterFailure(int, const std::string& text) {
  // The page is already on the home, because enterWanted() went there before asking; only the wait
  // and the words are left to handle.
  endWait();
  showAlertDlg(text);
}

void CTeaHouse::onEventGroupUpdate(uint32_t group) {
  if (group != curGroupID()) return;
  refillInfo();
  tellDialogs(&ClubNews::updateAutoBtn);
}

void CTeaHouse::onEventGroupDelete(uint32_t group) {
  // A visible club view with no current club shows that the deleted club was the entered one; for
  // any other club just the home list changes.
  if (info_->visible && !curGroupID()) loseClub("茶馆ID：" + std::to_string(group) + "，已经解散。");
  refillMain();
}

void CTeaHouse::onEventMemberInsert(uint32_t group, const tagIMGroupMemberUser&) {
  if (group == curGroupID()) tellDialogs(&ClubNews::setMemberInfo);
}

void CTeaHouse::onEventMemberDelete(uint32_t group, uint32_t member, uint32_t current) {
  endWaitByNews();
  if (group != current) return;
  // The player's own leaving takes the page home, while another member's only refreshes the open
  // dialogs.
  if (member == GlobalUserItem.dwUserID) return loseClub("您已成功退出茶馆！");
  tellDialogs(&ClubNews::setMemberInfo);
}

void CTeaHouse::onEventGroupUserCount(uint32_t) {  // follows every member who comes or goes
  refillInfo();
  refillMain();
}

// ---- Presets and tables

void CTeaHouse::onEventConfigOperate(uint32_t group) {
  if (group == curGroupID()) tellDialogs(&ClubNews::setBattleConfig);
}

void CTeaHouse::onEventBattleTableParamList() {
  if (curGroupID()) info_->updateBattleInfo();
}

void CTeaHouse::onEventBattleUserUpdate(uint32_t room, const TH_TableParam&) {
  // A change of players can move a room into or out of the filtered list, so this takes the path
  // that checks for it; the event below only redraws the room.
  if (curGroupID()) info_->updateTableUserInfo(room);
}

void CTeaHouse::onEventBattleTableParam(uint32_t room, const TH_TableParamEX&) {
  if (curGroupID()) info_->updateTableUserInfoEX(room);
}

void CTeaHouse::onEventBattleDismissResult(int, const std::string& text) {
  endWait();
  showAlertDlg(text);
}
