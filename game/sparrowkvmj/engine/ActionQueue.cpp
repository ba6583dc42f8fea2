/*
 * Runs the items in order. play starts the front one; if its step Ends, it is finished and removed
 * at once, when the clock fires, or when the view calls the reply from called(). The token of
 * step_ tells a running step whether clear or over has replaced it.
 */
#include "game/sparrowkvmj/engine/ActionQueue.h"

#include "floor/base/Log.h"

void ActionQueue::begin() {
  if (busy_) return;
  busy_ = true;
  play();
}

void ActionQueue::play() {
  while (!items_.empty()) {
    auto item = items_.front();  // it outlives a step that clears the queue
    step_.renew();
    auto step = step_.token();
    Ending ending = start_(*item);
    if (step.expired()) return;  // cleared, and perhaps begun anew
    if (ending.how == Ending::Held) break;
    if (ending.seconds > 0) {
      next_ = ending.how;
      return clock_.after(ending.seconds, [this, ending] {
        if (ending.called) say("ActionQueue", "the table never ended step", items_.front()->nKind);
        over();
      });
    }
    // Again without seconds skips finish, so the loop starts the same item anew.
    if (ending.how == Ending::Ends && !finish()) return;
  }
  busy_ = false;
  if (items_.empty()) ranEmpty_();
}

void ActionQueue::over() {
  // Voids the step's outstanding replies, so that timer and view cannot both end it.
  step_.renew();
  clock_.stop();
  if (next_ == Ending::Again || finish()) play();
}

bool ActionQueue::finish() {
  auto item = items_.front();
  auto step = step_.token();
  finish_(*item);
  if (step.expired()) return false;
  items_.pop_front();
  return true;
}

void ActionQueue::clear() {
  items_.clear();
  step_.renew();
  clock_.stop();
  busy_ = false;
}

Reply<> ActionQueue::called() {
  return step_.bind([this] {
    if (busy_) over();  // a replay runs its steps without the queue
  });
}
