// The column of games on the home page, with a light that passes over one after another.
#pragma once
#include <functional>

#include "floor/widget/Button.h"
#include "floor/widget/List.h"
#include "floor/widget/Sprite.h"

class GameColumn : public Node {
 public:
  static constexpr int GAME_TAG = 500;  // and the kind: a button's tag
  explicit GameColumn(std::function<void(int kind)> chosen);
  void onReviewGameList();  // the registry lists other games now
  std::function<void(int kind)> chosen;

 private:
  struct Row;
  struct Light;
  void moveLight();
  void showArrows();
  List<Row>* _listView = nullptr;
  Node *up_, *down_;
  Light* light_ = nullptr;
  int _curAniIndex = -1;
};
