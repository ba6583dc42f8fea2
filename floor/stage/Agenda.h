// The scheduler of timers and animations. Only advance() moves its clock, so tests and the real loop behave alike.
#pragma once
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "floor/base/Fault.h"

inline constexpr double Never = std::numeric_limits<double>::infinity();

struct Task {
  std::weak_ptr<void> life;  // the task ends when this expires
  double due = 0;            // the next moment at which something must happen exactly
  bool smooth = false;       // also changes between those moments: wants every frame
  bool calm = false;         // an endless decoration: fewer frames will do
  virtual ~Task() = default;
  virtual bool step(double now) = 0;          // false: done
  virtual bool seen() const { return true; }  // what is hidden needs no frames
};

class Agenda {
 public:
  double now() const { return now_; }
  void add(std::unique_ptr<Task>);
  void add(std::weak_ptr<void> life, double seconds, bool again, std::function<void()>);
  double next() const;                                              // the latest time for the next advance()
  void reach(double time);                                          // sets the clock as far as it gets without running a task
  bool moving() const;                                              // some task needs every frame
  bool lively() const;                                              // some moving task is more than a decoration
  void advance(double to, const std::function<void()>& afterEach);  // runs due tasks in order, each at its own time

 private:
  double now_ = 0;
  std::vector<std::unique_ptr<Task>> tasks_;
};
