// What the player may answer to an offer, and, where an answer can be given with several cards, with which.
#pragma once
#include <vector>

#include "floor/widget/Sprite.h"
#include "game/sparrowkvmj/view/TableScene.h"

struct OperateView : Node {
  explicit OperateView(TableScene& scene) : scene_(scene) {}
  void setOperateNotify(uint8_t mask);  // a button for each action, and one to pass

 private:
  void button(double x, const char* picture, const char* word, uint8_t code);
  TableScene& scene_;
};

struct OpSelectView : Node {
  explicit OpSelectView(TableScene&);
  void onEventUserAction(std::vector<SelectCardInfo>);  // shown from two choices on

 private:
  bool touched(const Touch&) override;
  int choiceAt(Point onStage) const;
  TableScene& scene_;
  std::vector<SelectCardInfo> choices_;
  int pressed_ = -1;
};
