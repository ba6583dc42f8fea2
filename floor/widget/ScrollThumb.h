// A slim bar at the right edge of a scroller: it shows that the content goes on, and how far.
#pragma once
#include "floor/draw/Painter.h"
#include "floor/widget/Scroller.h"

struct ScrollThumb : Node {
  static constexpr double Width = 3;    // fits into the margin that the pictures of rows have
  static constexpr double Margin = 16;  // width that the content leaves free for the bar
  explicit ScrollThumb(const Scroller& scroller, Colour thumb = {42, 130, 113, 200}) : scroller_(scroller), thumb_(thumb) {}

 protected:
  void draw(Painter& p) const override {
    if (scroller_.furthest() <= 0) return;
    double x = scroller_.width() - Width, view = scroller_.view(), length = std::max(48., view * view / scroller_.length());
    double part = std::clamp(scroller_.offset() / scroller_.furthest(), 0., 1.);
    p.fill({x, 0, Width, view}, {217, 202, 160, 110});
    p.fill({x, (view - length) * (1 - part), Width, length}, thumb_);
  }

 private:
  const Scroller& scroller_;
  Colour thumb_;
};
