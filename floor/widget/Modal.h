// Covers everything below it and takes every touch and key. Dialogs derive from Dialog (client/Dialog.h).
#pragma once
#include "floor/stage/Node.h"

// The z order of what lies over a page, or over the scene's pages.
struct Layers {
  enum { Dialog = 98, OverDialogs, PopShop = 200, Wait = 254, OverWait = 256, Toast = 300 };
};

struct Modal : Node {
  explicit Modal(int dim = 125);
  int dim;                   // the alpha of the black below its children
  virtual void outside() {}  // called for a tap outside all its children

 protected:
  void draw(Painter&) const override;
  bool touched(const Touch&) override;
  bool covers() const override { return true; }
  void takeKeyboard();  // takes the focus from a field outside it

 private:
  bool beside(Point) const;
  bool began_ = false;
};
