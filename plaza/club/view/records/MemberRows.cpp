/*
 * Fills the rows of the people tables from the records handed to them. A row may be filled again
 * for somebody else, so those with a button also keep whom they show, for use when it is pressed.
 * MemberRow and MemberExRow need `club` set before the first fill(), since they ask it who the
 * owner is.
 */
#include "plaza/club/view/records/MemberRows.h"

#include "client/Text.h"
#include "plaza/club/ClubTallies.h"
#include "plaza/club/view/CTeaHouse.h"

bool PersonRow::isOwner(uint32_t user) const {
  auto* entered = club->getCurTeaHouse();
  return entered && entered->GroupProperty.dwCreaterID == user;
}

// The owner's nickname gives up 50 units to the mark: of a width of 200 it is cut at 150 before
// the mark follows.
std::string PersonRow::nameOf(const tagIMUserInfo& user, double width) const {
  constexpr double Mark = 50;
  return isOwner(user.dwUserID) ? cutToWidth(user.szNickName, width - Mark, 24) + "(馆主)"
                                : cutToWidth(user.szNickName, width, 24);
}

void MemberRow::fill(const Item& member) {
  head_.show(member.UserInfo);
  name_.text = nameOf(member.UserInfo, 270);
  fitWidth(name_, 330);
  id_.text = std::to_string(member.UserInfo.dwGameID);
  joined_.text = member.MemberInfo.JoinDateTime.date().text();
}

void MemberExRow::fill(const Item& member) {
  auto& [user, info] = member;
  member_ = info.dwMemberID;
  head_.show(user);
  name_.text = nameOf(user, 200);
  fitWidth(name_, 240);
  id_.text = std::to_string(user.dwGameID);
  created_.text = std::to_string(info.dwCreateCount);
  played_.text = std::to_string(info.dwBattleCount);
  last_.text = lastPlayedText(info, Date::now());
  joined_.text = info.JoinDateTime.date().text();
  kick_.enabled = !isOwner(user.dwUserID);
}

void MemberExRow::onDeletMember() {
  auto remove = [&scene = *club, member = member_] {  // by then this row may show somebody else, and the member may have left
    if (auto* members = scene.getMemberList(); members && members->contains(member)) scene.deleteMember(member);
  };
  club->showAlertDlgCall(bind(remove), "确定将该玩家踢出茶馆？");
}

BalanceRow::BalanceRow() {
  // `opened` is looked up at the press, so it may be set after the row is made, but must be set by
  // then.
  add<Button>(in(Columns[5], -1).tagged(BT_STATISTICS), "club/bt_statistics", [this] { opened(member_); });
}

void BalanceRow::fill(const Item& member) {
  member_ = member;
  head_.show(member);
  name_.text = cutToWidth(member.szNickName, 160, 24);
  fitWidth(name_, 220);
  id_.text = std::to_string(member.dwGameID);
  rooms_.text = std::to_string(member.nBattleCount);
  wins_.text = std::to_string(member.nWinCount);
}
