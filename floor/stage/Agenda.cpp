#include "floor/stage/Agenda.h"

#include <algorithm>

namespace {
struct Alarm : Task {
  std::function<void()> fn;
  double interval = 0;  // 0: once
  bool step(double now) override {
    if (due > now) return true;
    if (interval == 0) {
      fn();
      return false;
    }
    due += interval;
    fn();
    return true;
  }
};
}  // namespace

void Agenda::add(std::unique_ptr<Task> task) { tasks_.push_back(std::move(task)); }

void Agenda::add(std::weak_ptr<void> life, double seconds, bool again, std::function<void()> fn) {
  auto alarm = std::make_unique<Alarm>();
  seconds = std::max(seconds, .001);  // never inside the turn that asked for it
  alarm->life = std::move(life);
  alarm->due = now_ + seconds;
  alarm->interval = again ? seconds : 0;
  alarm->fn = std::move(fn);
  add(std::move(alarm));
}

double Agenda::next() const {
  double first = Never;
  for (auto& t : tasks_)
    if (t && !t->life.expired()) first = std::min(first, t->due);
  return first;
}

static bool moves(const std::unique_ptr<Task>& t) { return t && t->smooth && !t->life.expired() && t->seen(); }

bool Agenda::moving() const { return std::ranges::any_of(tasks_, moves); }
bool Agenda::lively() const {
  return std::ranges::any_of(tasks_, [](auto& t) { return moves(t) && !t->calm; });
}

// After the phone slept the clock leaps: a wait that begins now must not spend the time of the sleep.
void Agenda::reach(double time) {
  static constexpr double Sleep = 1;
  double first = std::max(next(), now_);
  if (time <= first + Sleep) return void(now_ = std::clamp(time, now_, first));
  now_ = time;
  std::ranges::stable_sort(tasks_, {}, [](auto& task) { return task->due; });  // all that fell due runs now, the oldest first
}

void Agenda::advance(double to, const std::function<void()>& afterEach) {
  if (to < now_) return;
  for (;;) {
    double stop = std::min(std::max(next(), now_), to);
    now_ = stop;
    std::size_t count = tasks_.size();  // what a task adds has its turn after this one
    for (std::size_t i = 0; i < count; ++i) {
      if (!tasks_[i]) continue;
      if (tasks_[i]->life.expired()) {
        tasks_[i].reset();
        continue;
      }
      if (tasks_[i]->due > now_ && !tasks_[i]->smooth) continue;
      auto task = std::move(tasks_[i]);  // keeps the task alive while it runs, even if the list changes
      bool goesOn = false;
      guarded("a timed step", [&] { goesOn = task->step(now_); });
      if (goesOn) tasks_[i] = std::move(task);
      afterEach();
    }
    std::erase_if(tasks_, [](auto& t) { return !t || t->life.expired(); });
    if (next() > to) break;
  }
  now_ = to;
}
