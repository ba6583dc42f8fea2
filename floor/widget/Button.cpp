#include "floor/widget/Button.h"

#include <algorithm>

#include "floor/draw/Painter.h"

static Picture either(const std::string& first, std::string_view second) {
  return Picture::exists(first) ? Picture(first) : Picture(second);
}

Button::Button(std::string_view name, std::function<void()> t)
    : tapped(std::move(t)), normal(either(std::string(name) + "_0", name)) {
  std::string other = std::string(name) + "_1";
  pressed = Picture::exists(other) ? Picture(other) : normal;
}
Button::Button(Picture n, Picture p, std::function<void()> t) : tapped(std::move(t)), normal(n), pressed(p) {}
Button::Button(Size unseen, std::function<void()> t) : tapped(std::move(t)) { size = unseen; }

void Button::draw(Painter& p) const {
  Size s = box();
  const Picture& now = down_ ? pressed : normal;
  if (!enabled) p.greyed();
  p.picture(now, {0, 0, s.w, s.h});
  if (down_ && pressed == normal && normal) p.dimmed(now, {0, 0, s.w, s.h});
}

bool Button::feels(Point onStage) const {  // the touch area is at least 64 wide and high
  Point p = toLocal(onStage);
  double x = std::max(0., (64 - width()) / 2), y = std::max(0., (64 - height()) / 2);
  return Rect{-x, -y, width() + 2 * x, height() + 2 * y}.holds(p);
}

bool Button::touched(const Touch& t) {
  switch (t.phase) {
    case Touch::Began:
      if (!feels(t.at)) return false;
      down_ = enabled;
      return true;
    case Touch::Moved:
      down_ = enabled && feels(t.at);
      break;
    case Touch::Cancelled:
      down_ = false;
      break;
    case Touch::Ended: {
      bool press = enabled && feels(t.at);
      down_ = false;
      if (press && tapped) {
        auto keep = tapped;  // a copy: the callback may replace itself
        keep();
      }
    }
  }
  return true;
}
