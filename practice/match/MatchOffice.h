// Takes the sign-ups for the matches on offer and starts them. The desks forward its signals to hall and waiting room.
#pragma once
#include <map>
#include <set>

#include "practice/match/Tournament.h"

struct OpenGroup {  // the next instance of a match
  explicit OpenGroup(const MatchPlan& offered) : plan(offered) {}
  const MatchPlan& plan;
  MatchGroupID id;
  double opened = 0, starts = 0;  // seconds since 1970; only a match with a set time has a start
  std::vector<Account*> players;
  int computers = 0;
  std::set<uint32_t> waiting, shared;  // users in its waiting room; users who have shared it
  Timer clock;

  bool has(uint32_t dwUserID) const { return std::ranges::find(players, dwUserID, &Account::dwUserID) != players.end(); }
  bool soon() const;  // its start is near, and its players are reminded
  uint16_t count() const { return uint16_t(std::min<int>(MatchPlan::Entrants, int(players.size()) + computers)); }
};

class MatchOffice {
 public:
  explicit MatchOffice(Room&);

  OpenGroup* open(uint32_t dwMatchID);
  Tournament* runningFor(uint32_t dwUserID);
  MS_MatchGroupItem itemOf(const MatchGroupID&, df::MatchStatus) const;

  const char* signUp(OpenGroup&, Account&);  // why not; nullptr: done
  void withdraw(OpenGroup&, Account&);       // the fee is paid back

  Room& room;
  std::list<OpenGroup> groups;
  Signal<OpenGroup&> opened, counted, startsSoon;
  Signal<const MatchGroupID&, uint32_t> endedFor;  // this user is no longer in that group
  Signal<RoomUser&> missed;                        // he was waiting, and it has started without him

 private:
  void reopen(OpenGroup&);
  void fill(OpenGroup&);
  void start(OpenGroup&);

  std::list<Tournament> running_;
  Life life_;
};
