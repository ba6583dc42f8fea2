#include "floor/widget/Scroller.h"

#include <cmath>
#include <utility>

#include "floor/stage/Stage.h"

static constexpr double Threshold = 12;  // a finger that moved less has tapped

Scroller::Scroller(Size view, Way way) : content(add<Node>(at(0, 0, BottomLeft))), way_(way) {
  size = view;
  clips = true;
  put(0);
}

double Scroller::along(Point p) const {
  Point local = toLocal(p);
  return way_ == Down ? local.y : -local.x;  // grows when the content moves on
}

void Scroller::put(double offset) {
  offset_ = offset;
  if (way_ == Down) {
    content.size = {size.w, std::max(length_, 1.)};
    content.pos = {0, size.h + offset - length_};
  } else {
    content.size = {std::max(length_, 1.), size.h};
    content.pos = {-offset, 0};
  }
  laidOut();
  if (moved) moved();
}

void Scroller::scrollTo(double offset) {
  stopActions();
  speed_ = 0;
  put(std::clamp(offset, 0., furthest()));
}

void Scroller::setLength(double length) {
  length_ = length;
  put(std::clamp(offset_, 0., furthest()));
}

void Scroller::slideTo(double to, double seconds) {
  stopActions();
  auto slide = [this, to, from = offset_](double part) {
    put(from + (to - from) * part);
    if (std::abs(to - offset_) < Threshold) speed_ = 0;  // it looks still: a touch is a tap again
  };
  run(eased(change(seconds, slide), easeOut));
}

bool Scroller::takesOver(Point from, Point to) {
  if (dragged_ || speed_ != 0) return under(from);  // what moves is stopped first
  Point way = toLocal(to) - toLocal(from);
  double along = std::abs(way_ == Down ? way.y : way.x), aside = std::abs(way_ == Down ? way.x : way.y);
  return along > Threshold && along > aside && under(from);
}

bool Scroller::touched(const Touch& t) {
  double at = along(t.at), now = Stage::the().now();
  switch (t.phase) {
    case Touch::Began:
      if (!under(t.at)) return false;
      stopActions();
      dragged_ = speed_ != 0;  // a touch that stops a glide is no tap
      from_ = offset_;
      finger_ = last_ = at;
      lastTime_ = now;
      speed_ = 0;
      pulled_ = false;
      return true;
    case Touch::Moved: {
      if (!dragged_ && std::abs(at - finger_) <= Threshold) return true;
      dragged_ = true;
      if (now > lastTime_) {  // a screen may report the finger several times in one turn
        speed_ = speed_ * .3 + (at - last_) / (now - lastTime_) * .7;
        last_ = at;
        lastTime_ = now;
      }
      double to = from_ + at - finger_, end = furthest(), inside = std::clamp(to, 0., end);
      put(inside + (to - inside) * .5);  // past its ends it follows slowly
      if (offset_ >= end + 2 && pulledPastEnd && !std::exchange(pulled_, true)) pulledPastEnd();
      return true;
    }
    case Touch::Ended:
      if (!dragged_) {
        tappedAt(content.toLocal(t.at));
        return true;
      }
      [[fallthrough]];
    case Touch::Cancelled: {
      dragged_ = false;
      double glide = now - lastTime_ < .1 ? speed_ * .3 : 0, to = std::clamp(offset_ + glide, 0., furthest());
      if (to == offset_)
        speed_ = 0;
      else
        slideTo(to, std::abs(glide) > 20 ? .7 : .25);
    }
  }
  return true;
}
