#include "widget/Sprite.h"

#include <algorithm>

#include "draw/Painter.h"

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

Action frames(std::vector<Picture> all, double each) {
  return change(each * double(all.size()), [all = std::move(all)](Node& n) -> Change {
    auto* sprite = dynamic_cast<Sprite*>(&n);
    return [sprite, all](double part) {
      if (sprite && !all.empty()) sprite->picture = all[std::min(std::size_t(part * double(all.size()) + 1e-9), all.size() - 1)];
    };
  });
}
