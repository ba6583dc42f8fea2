// Content larger than its window. Taps belong to the children, drags to the scroller.
#pragma once
#include <algorithm>
#include <functional>

#include "floor/stage/Node.h"

struct Scroller : Node {
  enum Way { Down, Across };
  explicit Scroller(Size view, Way = Down);
  Node& content;  // its start lies at the top, or left
  std::function<void()> moved;
  std::function<void()> pulledPastEnd;  // once per drag, when the content is pulled past its end

  double offset() const { return offset_; }
  void scrollTo(double offset);   // at once, never past the ends
  void setLength(double length);  // the content's length in the scroll direction
  double length() const { return length_; }
  double furthest() const { return std::max(0., length_ - view()); }
  double view() const { return way_ == Down ? size.h : size.w; }

 protected:
  bool touched(const Touch&) override;
  bool takesOver(Point from, Point to) override;
  virtual void laidOut() {}        // the content has moved
  virtual void tappedAt(Point) {}  // in the content's own units
  Way way_;

 private:
  void slideTo(double offset, double seconds);
  void put(double offset);
  double along(Point onStage) const;
  double offset_ = 0, length_ = 0, from_ = 0, finger_ = 0, speed_ = 0, last_ = 0, lastTime_ = 0;
  bool dragged_ = false, pulled_ = false;
};
