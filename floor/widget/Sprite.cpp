#include "floor/widget/Sprite.h"

#include <algorithm>

#include "floor/draw/Painter.h"

Sprite::Sprite(Picture p, Size stretched, Caps c) : picture(p), caps(c) { size = stretched; }

void Sprite::draw(Painter& p) const {
  Size s = box();
  p.picture(picture, {0, 0, s.w, s.h}, caps);
}

void Fill::draw(Painter& p) const { p.fill({0, 0, size.w, size.h}, colour); }

void Pie::draw(Painter& p) const {
  Size s = box();
  p.wedge(picture, {0, 0, s.w, s.h}, part);
}

// Separate steps instead of one smooth change, so that the loop sleeps between two pictures.
Action frames(std::vector<Picture> all, double each) {
  std::vector<Action> steps;
  for (const Picture& p : all) {
    steps.push_back(change(0, [p](Node& n) -> Change {
      auto* sprite = dynamic_cast<Sprite*>(&n);
      return [sprite, p](double) {
        if (sprite) sprite->picture = p;
      };
    }));
    steps.push_back(wait(each));
  }
  return repeatOf(1, std::move(steps));
}
