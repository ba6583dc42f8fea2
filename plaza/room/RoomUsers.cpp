/*
 * Keeps the room's users in two maps that have to agree: the records by user id, and the ids by
 * table and chair. enter(), score() and status() update the records and return what the caller
 * should announce, while move() carries a change of seat into the chair map. The own seat is held
 * apart in seat_, and newcomers and strangers matter to the page only when they are at that table.
 */
#include "plaza/room/RoomUsers.h"

#include "floor/base/Lookup.h"

static constexpr char Somebody[] = "游戏玩家";

const ClientUserItem* RoomUsers::find(uint32_t dwUserID) const { return lookUp(m_UserList, dwUserID); }

const ClientUserItem* RoomUsers::getTableUserItem(uint16_t table, uint16_t chair) const {
  auto found = m_TableUserList.find({table, chair});
  return found == m_TableUserList.end() ? nullptr : find(found->second);
}

void RoomUsers::move(const ClientUserItem& user, const UserSeat& from) {
  auto left = m_TableUserList.find({from.wTableID, from.wChairID});
  // The chair is freed only while it is still this user's. If B took it before A's leaving was
  // heard, B's entry stays.
  if (left != m_TableUserList.end() && left->second == user.dwUserID) m_TableUserList.erase(left);
  if (user.atTable()) m_TableUserList[{user.wTableID, user.wChairID}] = user.dwUserID;
}

ClientUserItem userOf(const UserEnter& r) {
  ClientUserItem user;
  static_cast<UserSeat&>(user) = {r.wTableID, r.wChairID, r.cbUserStatus};
  user.dwUserID = r.dwUserID, user.dwGameID = r.dwGameID;
  user.wFaceID = r.wFaceID, user.dwCustomID = r.dwCustomID;
  user.cbGender = r.cbGender, user.cbMemberOrder = r.cbMemberOrder;
  keepScore(user, r);
  user.dGlobalPosLng = r.dGlobalPosLng, user.dGlobalPosLat = r.dGlobalPosLat;
  // A name that is empty or cut off becomes the placeholder; a record without a name block keeps
  // the default.
  if (auto name = r.blocks.text(df::DTP_GR_NICK_NAME)) user.szNickName = name->empty() ? Somebody : *name;
  if (r.blocks.cut == df::DTP_GR_NICK_NAME) user.szNickName = Somebody;
  return user;
}

const ClientUserItem* RoomUsers::enter(const UserEnter& r) {
  bool own = r.dwUserID == dwMeID_;
  // A second record of the own player is ignored once he is known, and onlookers are not listed.
  if ((own && getMeUserItem()) || r.cbUserStatus == df::US_LOOKON) return nullptr;
  auto& user = m_UserList[r.dwUserID];
  UserSeat before = user;
  user = userOf(r);
  // Comes before the test below, so the own entry is compared with the new seat. Users who arrive
  // before the own record are stored, but not reported.
  if (own) seat_ = user;
  move(user, before);
  return getMeUserItem() && seat_.atTable() && user.wTableID == seat_.wTableID ? &user : nullptr;
}

const ClientUserItem* RoomUsers::score(const UserScore& r) {
  auto found = m_UserList.find(r.dwUserID);
  if (found == m_UserList.end()) return nullptr;
  keepScore(found->second, r);
  return &found->second;
}

RoomUsers::Change RoomUsers::stranger(const UserStatus& r) {
  if (r.cbUserStatus == df::US_LOOKON || !seat_.atTable() || r.wTableID != seat_.wTableID) return {};
  // A provisional record with only seat, id and placeholder name; a later enter record overwrites
  // it whole.
  auto& user = m_UserList[r.dwUserID];
  static_cast<UserSeat&>(user) = {r.wTableID, r.wChairID, r.cbUserStatus};
  user.dwUserID = r.dwUserID;
  user.szNickName = Somebody;
  return {Unknown, user};
}

static RoomUsers::Outcome ownOutcome(const UserSeat& now, const UserSeat& before) {
  // Tested first, since leaving the room would otherwise be taken for leaving the table.
  if (now.cbUserStatus == df::US_NULL) return RoomUsers::LeaveRoom;
  if (!now.seated() && before.seated()) return RoomUsers::LeaveTable;
  if (now.seated() && !before.seated()) return RoomUsers::EnterTable;
  return RoomUsers::Tell;
}

RoomUsers::Change RoomUsers::status(const UserStatus& r, bool matchRoom) {
  bool own = r.dwUserID == dwMeID_;
  auto found = m_UserList.find(r.dwUserID);
  if (found == m_UserList.end()) return own ? Change{} : stranger(r);
  auto& user = found->second;
  UserSeat before = user, now{r.wTableID, r.wChairID, r.cbUserStatus};
  // Someone who turns onlooker gives up his chair and counts as free.
  if (now.cbUserStatus == df::US_LOOKON) now = {df::INVALID_TABLE, df::INVALID_CHAIR, df::US_FREE};
  static_cast<UserSeat&>(user) = now;
  // Returns before move() and seat_ are reached, so the old chair stays known and nothing is
  // announced.
  if (matchRoom && now.cbUserStatus == df::US_FREE && before.seated()) return {};  // between two tables of a match
  move(user, before);
  if (own) {
    seat_ = now;
    return {ownOutcome(now, before), user, before};
  }
  Change change{before.atTable() || now.atTable() ? Tell : Nothing, user, before};
  // The change already holds a copy of the user, so it outlives the erased record.
  if (now.cbUserStatus == df::US_NULL) m_UserList.erase(found);
  return change;
}
