#include "floor/stage/Timer.h"

#include "floor/stage/Stage.h"

void Timer::after(double seconds, std::function<void()> fn) {
  stop();
  running_ = true;
  Stage::the().agenda.add(life_.token(), seconds, false, [this, fn = std::move(fn)] {
    running_ = false;
    fn();
  });
}

void Timer::every(double seconds, std::function<void()> fn) {
  stop();
  running_ = true;
  Stage::the().agenda.add(life_.token(), seconds, true, std::move(fn));
}

void Timer::stop() {
  life_.renew();
  running_ = false;
}
