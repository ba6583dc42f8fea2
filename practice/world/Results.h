// The private tables that have been played, for the records on the web.
#pragma once
#include <list>

#include "floor/store/Value.h"
#include "practice/world/PrivateTable.h"

class Results {
 public:
  static constexpr char Name[] = "results";
  void keep(auto& io) { io("all", all_); }

  const PrivateTable& add(PrivateTable);                       // gives it its record number, and its players their ranks
  const std::list<PrivateTable>& all() const { return all_; }  // the newest first

 private:
  std::list<PrivateTable> all_;
};

Value webRecord(const PrivateTable&);         // one element of a "list" of results
std::string webPlayers(const PrivateTable&);  // its "UserScoreString": a JSON array as a text
std::string webName(const std::string&);      // the hexadecimal digits of its UTF-16 bytes
