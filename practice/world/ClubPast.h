// The made-up results that a sample club has from the first start on, so that its records have something to show. Their hands
// were never played; the replay desk makes up a replay for each.
#pragma once
#include <list>

#include "practice/world/Clubs.h"

class ClubPast {
 public:
  static constexpr char Name[] = "clubPast";
  explicit ClubPast(World& world) : world_(world) {}
  void keep(auto& io) { io("all", all_); }

  void invent(Club&);  // also sets its members' counts; the member with the highest number has never played
  const std::list<PrivateTable>& all() const { return all_; }

 private:
  struct Plan;
  void add(Club&, const Plan&);
  World& world_;
  std::list<PrivateTable> all_;
};
