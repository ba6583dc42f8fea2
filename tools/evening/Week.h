// A new player's first week, by touch. Client and servers are started anew every evening, so that only their files lead from one
// day to the next. After everything he does, the purse on his screen must be the one that the servers know.
#pragma once
#include <optional>
#include <ostream>

#include "tools/evening/Evening.h"

struct WeekPlan {
  std::string folder;     // for the phones' files and the servers' world
  bool pictures = false;  // of every page, in a folder for each day
  unsigned seed = 1;
};

class Week {
 public:
  Week(WeekPlan plan, std::ostream& diary) : plan_(std::move(plan)), diary_(diary) {}
  bool play();  // the diary gets a line for everything he does, and the trouble that ends the week early

  std::string log;  // the client's

 private:
  bool firstHand(Evening&), privateRoom(Evening&), newClub(Evening&), clubTable(Evening&), match(Evening&), subsidy(Evening&),
      newPassword(Evening&), allStillThere(Evening&);

  bool spend(int day, const std::string& name, bool (Week::*story)(Evening&));
  bool he(const std::string& does, bool done);
  bool comesBack();
  Account& account(const std::string& name);

  const WeekPlan plan_;
  std::ostream& diary_;
  std::optional<Evening> evening_;
  std::string lastPurse_;
  uint32_t room_ = 0, club_ = 0, clubRoom_ = 0;
};
