// A table of where controls lead, and the check of a press against it. tests/evening/EveryButton.txt explains the notation.
#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

using Signs = std::set<std::string>;  // what could be noticed after a press

struct Lead {
  std::string text = "stays";
  bool fits(const Signs&) const;
  bool possibleIn(const Signs& edition) const;  // false: it is only for other platforms or profiles
};

class Leads {
 public:
  explicit Leads(const std::string& table);
  std::string rowOf(const std::string& control) const;  // by Control::name; empty: it is not listed
  std::map<std::string, Lead> rows;                     // as in "GameListLayer/商城"
};
