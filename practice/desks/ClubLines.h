// The gateway connections that are logged on to the club service, and the notifications that each of them gets.
#pragma once
#include "practice/Gateway.h"
#include "practice/world/Clubs.h"

class ClubLines {
 public:
  ClubLines(Gateway&, World&);

  void logOn(Peer&), logOff(Peer&);  // of an authenticated connection
  bool serves(Peer& peer) const { return inside_.contains(&peer); }
  void enter(Peer&, Club&), leave(Peer&);

 private:
  void listenToMembers(), listenToPresets(), listenToTables();
  void tellUser(uint32_t dwUserID, const CCmd_Data&) const;
  void tellMembers(const Club&, const CCmd_Data&) const;
  void tellVisitors(uint32_t dwGroupID, const CCmd_Data&) const;  // the members who are inside
  void tellChange(uint32_t dwGroupID, uint8_t cbUpdateKind) const;
  void tellApplications(Peer&, uint8_t cbMessageType) const;
  tagIMGroupMemberUser describe(const tagIMGroupMember&) const;

  Accounts& accounts_;
  Clubs& clubs_;
  PrivateTables& tables_;
  std::map<Peer*, uint32_t> inside_;  // the club that each has entered, or 0
  Life life_;
};
