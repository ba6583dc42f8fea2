// The platform's events, a tab and a picture for each. Its opening counts as today's showing.
#pragma once
#include <vector>

#include "client/Dialog.h"
#include "floor/widget/Label.h"

class ActiveLayer : public Dialog {
 public:
  enum { BT_CLOSE = 1, BT_ACTIVE };
  ActiveLayer();

 private:
  void upDateActive(int tab);
  std::vector<Label*> titles_;
  Sprite& picture_ = frame.add<Sprite>(at(664, 276));
  Node* action_ = nullptr;
};
