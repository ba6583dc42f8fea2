// The table shows one event after the other, however fast the server sends them. Each item has a start step, which says how the
// item ends, and a finish step.
#pragma once
#include <deque>
#include <functional>
#include <memory>

#include "floor/base/Life.h"
#include "floor/stage/Timer.h"
#include "game/sparrowkvmj/engine/ActionItem.h"

struct Ending {
  enum How {
    Ends,   // after so many seconds
    Again,  // the start step runs once more after so many seconds
    Held    // until somebody calls begin()
  } how = Ends;
  double seconds = 0;
  bool called = false;  // the view ends the step through called(); the seconds are only a timeout
};

class ActionQueue {
 public:
  using Start = std::function<Ending(ActionItem&)>;
  using Finish = std::function<void(ActionItem&)>;
  ActionQueue(
      Start start, Finish finish, std::function<void()> ranEmpty = [] {})
      : start_(std::move(start)), finish_(std::move(finish)), ranEmpty_(std::move(ranEmpty)) {}

  void add(ActionItem item) { items_.push_back(std::make_shared<ActionItem>(std::move(item))); }
  void begin();
  void clear();
  bool empty() const { return items_.empty(); }

  Reply<> called();  // the view calls it to end the running step; ignored once another step runs
  static Ending whenCalled(Ending::How how = Ending::Ends) { return {how, Patience, true}; }

 private:
  static constexpr double Patience = 5;  // an animation that never ends must not end the game
  void play();
  void over();    // the running step
  bool finish();  // false: the queue was cleared meanwhile

  Start start_;
  Finish finish_;
  std::function<void()> ranEmpty_;
  std::deque<std::shared_ptr<ActionItem>> items_;
  bool busy_ = false;
  Ending::How next_ = Ending::Ends;
  Life step_;
  Timer clock_;
};
