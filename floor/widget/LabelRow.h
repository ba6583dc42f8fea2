// Labels and pictures on one line, each after the end of the one before. The row is as wide as they are together, so its anchor
// aligns them all. It follows when a text changes; a hidden or empty child takes no room.
#pragma once
#include "floor/widget/Label.h"

struct LabelRow : Node {
  explicit LabelRow(double gap = 0) : gap(gap) {}
  double gap;

  template <class T, class... A>
  T& put(A&&... a) {
    auto& made = add<T>(at(0, 0, Left), std::forward<A>(a)...);
    natural();
    return made;
  }
  Label& label(std::string text, double points, Colour colour = White) { return put<Label>(std::move(text), points, colour); }
  void space(double width) { put<Node>().size = {width, 1}; }

 protected:
  Size natural() const override;  // also places the children: it is called before the row is drawn or touched
};
