// The implementation of a running Action; internal to floor/.
#pragma once
#include "floor/stage/Agenda.h"
#include "floor/stage/Node.h"

struct Motion {
  virtual ~Motion() = default;
  virtual void begin(Node&, double at) = 0;
  virtual double step(Node&, double now) = 0;  // the moment at which it ended, or Never while it goes on
  virtual double due() const = 0;              // the next time at which step() must run
  virtual bool smooth() const { return false; }
  virtual bool calm() const { return false; }
};
