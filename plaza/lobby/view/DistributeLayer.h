// "Your table is being found": covers the lobby while a room allots seats, and counts the time.
#pragma once
#include <functional>

#include "floor/widget/Label.h"
#include "floor/widget/Modal.h"

class DistributeLayer : public Modal {
 public:
  enum { BT_LEAVE = 1 };
  explicit DistributeLayer(std::function<void()> leave);

 private:
  int _timeCount = 0;
  Digits& m_txtTimeNum;
};
