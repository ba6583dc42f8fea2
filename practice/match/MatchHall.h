// The gateway's side of the matches: the list, kept current for the players in the hall, and the reminders.
#pragma once
#include "practice/Gateway.h"
#include "practice/match/MatchOffice.h"

class MatchHall {
 public:
  MatchHall(Gateway&, MatchOffice&);

 private:
  void enter(Peer&, const MS_EnterMatch&);
  void queryGroup(Peer&, const MS_QueryMatchGroup&);
  std::vector<MS_MatchGroupItem> groupsOf(uint32_t dwUserID);
  void leave(Peer&, const MS_LeaveMatch&);
  void remind(Peer&, const OpenGroup&);  // if he takes part
  void tellVisitors(const CCmd_Data&, uint32_t onlyUser = 0);

  Gateway& gateway_;
  MatchOffice& office_;
  std::set<Peer*> visitors_;
  Life life_;
};
