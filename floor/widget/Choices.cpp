#include "floor/widget/Choices.h"

#include <algorithm>
#include <cmath>

#include "floor/draw/Font.h"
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
  std::string caption;
  static constexpr double Points = 26, Gap = 8, Finger = 64;
  Option(Choice& g, int n, Picture off, Picture on, std::string c)
      : group(g), number(n), off(off), on(on), caption(std::move(c)) {}
  bool chosen() const { return group.chosen == number; }
  const Picture& mark() const { return chosen() ? on : off; }
  void draw(Painter& p) const override {
    Size s = box(), m = caption.empty() ? s : mark().size();
    p.picture(mark(), {0, (s.h - m.h) / 2, m.w, m.h});
    p.text(caption, {Points, chosen() ? Colour{23, 107, 88} : Ink, chosen()}, {m.w + Gap, 0, s.w, s.h}, Left, false);
  }
  Size natural() const override {
    Size m = mark().size();
    return caption.empty() ? m : Size{m.w + Gap + textWidth(caption, Points, true), std::max(m.h, Finger)};
  }
  std::string_view reads() const override { return caption.empty() ? off.words() : caption; }
  bool touched(const Touch& t) override {
    if (t.phase == Touch::Ended && under(t.at) && group.chosen != number) {
      group.chosen = number;
      if (group.changed) group.changed(number);
    }
    return t.phase != Touch::Began || under(t.at);
  }
};

Node& Choice::option(Place place, Picture off, Picture on, std::string caption) {
  return add<Option>(place, *this, int(children().size()), off, on, std::move(caption));
}

Slider::Slider(Picture track, Picture part, Picture thumb, std::function<void(int)> m, Caps caps)
    : moved(std::move(m)), fill(part), track_(track), thumb_(thumb), caps_(caps) {
  repeats = true;
}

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
