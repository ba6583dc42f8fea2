// Pictures and plain colour on the stage.
#pragma once
#include <vector>

#include "floor/draw/Picture.h"
#include "floor/stage/Node.h"

struct Sprite : Node {
  Sprite(Picture p = {}) : picture(p) {}
  Sprite(const char* name) : picture(name) {}
  Sprite(const std::string& name) : picture(name) {}
  Sprite(Picture, Size stretched, Caps = {});
  Picture picture;
  Caps caps;

 protected:
  void draw(Painter&) const override;
  Size natural() const override { return picture.size(); }
  std::string_view reads() const override { return picture.words(); }
};

struct Fill : Node {
  Fill(Colour c, Size s = Screen) : colour(c) { size = s; }
  Colour colour;

 protected:
  void draw(Painter&) const override;
};

// Empties or fills like a pie: clocks, loading.
struct Pie : Node {
  Pie(Picture p, double part = 1) : picture(p), part(part) {}
  Picture picture;
  double part;

 protected:
  void draw(Painter&) const override;
  Size natural() const override { return picture.size(); }
};

Action frames(std::vector<Picture>, double secondsEach);  // animates a Sprite; the last picture stays
