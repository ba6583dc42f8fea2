// Check box, tabs and slider. Their callbacks run for the player's touches, not when code sets `on`, `chosen` or `value`.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "floor/widget/Sprite.h"

struct CheckBox : Node {
  CheckBox(Picture off, Picture on, std::function<void(bool)> turned) : off(off), onPicture(on), turned(std::move(turned)) {}
  bool on = false;
  Picture off, onPicture;
  std::function<void(bool)> turned;

 protected:
  void draw(Painter&) const override;
  Size natural() const override { return off.size(); }
  bool touched(const Touch&) override;
};

// Tabs and radio groups: exactly one is chosen, and touching the chosen one does nothing.
struct Choice : Node {
  explicit Choice(std::function<void(int)> changed) : changed(std::move(changed)) { anchor = BottomLeft; }
  int chosen = 0;
  std::function<void(int)> changed;
  // Numbered from 0 in the order of adding. A caption stands right of the picture, in ink for paper, and can be touched too.
  Node& option(Place, Picture off, Picture on, std::string caption = {});
  Node& tab(Place place, const std::string& picture) { return option(place, picture + "_0", picture + "_1"); }

 private:
  struct Option;
};

struct Slider : Node {
  Slider(Picture track, Picture fill, Picture thumb, std::function<void(int)> moved, Caps caps = {14, 14, 0, 0});
  int value = 0;  // 0 to 100
  bool enabled = true;
  std::function<void(int)> moved;
  Picture fill;  // up to the thumb

 protected:
  void draw(Painter&) const override;
  Size natural() const override { return track_.size(); }
  bool touched(const Touch&) override;
  Picture track_, thumb_;
  Caps caps_;
};
