// Everybody in the room and where he sits. The own player's seat decides whether there is a table to show.
#pragma once
#include <map>
#include <optional>

#include "plaza/room/ClientUserItem.h"
#include "wire/RoomRecords.h"

ClientUserItem userOf(const UserEnter&);

// Copies the score fields from a UserEnter or a UserScore.
void keepScore(ClientUserItem& user, const auto& r) {
  user.lScore = r.lScore;
  user.dwWinCount = r.dwWinCount, user.dwLostCount = r.dwLostCount, user.dwDrawCount = r.dwDrawCount;
  user.dwFleeCount = r.dwFleeCount, user.dwExperience = r.dwExperience;
}

class RoomUsers {
 public:
  explicit RoomUsers(uint32_t dwMeID = 0) : dwMeID_(dwMeID) {}

  const ClientUserItem* getMeUserItem() const { return find(dwMeID_); }
  const ClientUserItem* getTableUserItem(uint16_t table, uint16_t chair) const;
  const ClientUserItem* find(uint32_t dwUserID) const;
  uint16_t getTableID() const { return seat_.wTableID; }
  uint16_t getChairID() const { return seat_.wChairID; }

  const ClientUserItem* enter(const UserEnter&);  // nullptr: the record has nothing new
  const ClientUserItem* score(const UserScore&);  // nullptr: the user is not in this room

  enum Outcome { Nothing, Unknown, LeaveRoom, LeaveTable, EnterTable, Tell };  // Unknown: a stranger at the own table
  struct Change {
    Outcome outcome = Nothing;
    ClientUserItem now = {};
    UserSeat before = {};
  };
  Change status(const UserStatus&, bool matchRoom);

 private:
  Change stranger(const UserStatus&);
  void move(const ClientUserItem&, const UserSeat& from);

  uint32_t dwMeID_;
  UserSeat seat_;  // the player's own seat; in a match it is kept after standing up
  std::map<uint32_t, ClientUserItem> m_UserList;
  std::map<std::pair<uint16_t, uint16_t>, uint32_t> m_TableUserList;
};
