// The vote to end a table early. It needs everybody; who stays silent to the end has agreed.
#pragma once
#include <functional>
#include <set>

#include "practice/RoomTable.h"

class TableVote {
 public:
  TableVote(RoomTable& table, std::function<void()> passed) : table_(table), passed_(std::move(passed)) {}

  void launch(const RoomUser&);
  void answer(const RoomUser&, bool agrees);
  void remind(const RoomUser&) const;  // for a player who comes back while it runs
  void stop();

 private:
  bool running() const { return deadline_.running(); }
  CCmd_Data notice() const;
  void nextComputerAnswers();
  void pass();

  RoomTable& table_;
  std::function<void()> passed_;
  uint32_t launcher_ = 0;
  std::set<uint32_t> agreed_;
  double ends_ = 0;
  int launched_ = 0;
  Timer deadline_, thinking_;
};
