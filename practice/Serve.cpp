#include "practice/Serve.h"

#include <algorithm>
#include <chrono>

#include "floor/loop/Loop.h"
#include "floor/stage/Stage.h"

static double clockNow() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

void serve(Stage& stage, const std::function<bool()>& goesOn) {
  for (double start = clockNow() - stage.now(); goesOn();) {
    Loop::the().wait(std::clamp(stage.agenda.next() - (clockNow() - start), 0., 60.));
    stage.advance(clockNow() - start);  // first the clock: a timer that a message starts counts from the message's arrival
    Loop::the().turn(0);
    stage.turnEnded();
  }
}
