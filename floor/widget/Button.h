// "bt_ok" shows bt_ok_0 and, pressed, bt_ok_1. A picture without the pair dims instead.
#pragma once
#include <functional>
#include <string_view>

#include "floor/draw/Picture.h"
#include "floor/stage/Node.h"

struct Button : Node {
  Button(std::string_view picture, std::function<void()> tapped);
  Button(Picture normal, Picture pressed, std::function<void()> tapped);
  Button(Size unseen, std::function<void()> tapped);  // invisible, to lay over a text or a picture
  std::function<void()> tapped;
  bool enabled = true;  // false: grey, and ignores touches
  Picture normal, pressed;
  bool down() const { return down_; }

 protected:
  void draw(Painter&) const override;
  Size natural() const override { return normal.size(); }
  std::string_view reads() const override { return normal.words(); }
  bool touched(const Touch&) override;
  bool feels(Point onStage) const;
  bool down_ = false;
};
