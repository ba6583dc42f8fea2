#include "floor/widget/Choices.h"

#include <algorithm>
#include <cmath>

#include "floor/draw/Painter.h"

void CheckBox::draw(Painter& p) const {
  Size s = box();
  p.picture(on ? onPicture : off, {0, 0, s.w, s.h});
}

bool CheckBox::touched(const Touch& t) {
  if (t.phase == Touch::Ended && under(t.at)) {
    on = !on;
    if (turned) turned(on);
  }
  return t.phase != Touch::Began || under(t.at);
}

struct Choice::Option : Node {
  Choice& group;
  int number;
  Picture off, on;
  Option(Choice& g, int n, Picture off, Picture on) : group(g), number(n), off(off), on(on) {}
  void draw(Painter& p) const override {
    Size s = box();
    p.picture(group.chosen == number ? on : off, {0, 0, s.w, s.h});
  }
  Size natural() const override { return (group.chosen == number ? on : off).size(); }
  std::string_view reads() const override { return off.words(); }
  bool touched(const Touch& t) override {
    if (t.phase == Touch::Ended && under(t.at) && group.chosen != number) {
      group.chosen = number;
      if (group.changed) group.changed(number);
    }
    return t.phase != Touch::Began || under(t.at);
  }
};

Node& Choice::option(Place place, Picture off, Picture on) { return add<Option>(place, *this, int(children().size()), off, on); }

Slider::Slider(Picture track, Picture part, Picture thumb, std::function<void(int)> m, Caps caps)
    : moved(std::move(m)), fill(part), track_(track), thumb_(thumb), caps_(caps) {}

void Slider::draw(Painter& p) const {
  Size s = box(), f = fill.size(), t = thumb_.size();
  double at = s.w * std::clamp(value, 0, 100) / 100;
  p.picture(track_, {0, 0, s.w, s.h}, caps_);
  if (at >= 1) p.picture(fill, {0, (s.h - f.h) / 2, at, f.h}, caps_);
  p.picture(thumb_, {at - t.w / 2, (s.h - t.h) / 2, t.w, t.h});
}

bool Slider::touched(const Touch& t) {
  Point p = toLocal(t.at);
  if (t.phase == Touch::Began) {
    double reach = std::max(thumb_.size().h, 64.) / 2;
    if (!enabled || std::abs(p.y - height() / 2) > reach || p.x < -reach || p.x > width() + reach) return false;
  }
  if (t.phase != Touch::Cancelled) {
    value = int(std::lround(std::clamp(p.x / width(), 0., 1.) * 100));
    if (moved) moved(value);
  }
  return true;
}
