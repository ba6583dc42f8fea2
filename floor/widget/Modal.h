// Lies over everything below it and takes every touch.
#pragma once
#include "floor/stage/Node.h"

struct Modal : Node {
  explicit Modal(int dim = 125);
  virtual void outside() {}  // a tap beside all its children

 protected:
  void draw(Painter&) const override;
  bool touched(const Touch&) override;

 private:
  bool beside(Point) const;
  int dim_;
  bool began_ = false;
};
