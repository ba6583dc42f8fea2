// An endless column of game buttons, the middle one the largest, for editions with many games. No page of this edition opens it.
#pragma once
#include <functional>
#include <vector>

#include "floor/widget/Sprite.h"

class GameCustomMenuLayer : public Node {
 public:
  GameCustomMenuLayer(const std::vector<int>& kinds, Size, std::function<void(int index)> chosen);

 private:
  bool touched(const Touch&) override;
  void release(double way, double seconds);
  void tappedAt(Point onStage);
  void glide(double way, double seconds);
  void turnTo(double turned);
  bool loops() const { return strip() > window_.size.h; }
  double strip() const { return pitch_ * double(games_.size()); }

  std::function<void(int index)> chosen_;
  Node& window_;
  std::vector<Sprite*> games_;
  double pitch_ = 0, turned_ = 0;  // turned: how far the strip has moved up
  double finger_ = 0, from_ = 0, began_ = -1, glideEnds_ = 0;
  bool held_ = false, moved_ = false;
};
