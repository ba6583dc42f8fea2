// "Your table is being found": covers the lobby while a room allots seats, and counts the time.
#pragma once
#include <functional>

#include "client/Dialog.h"
#include "floor/widget/Label.h"

class DistributeLayer : public Dialog {
 public:
  enum { BT_LEAVE = 1 };
  explicit DistributeLayer(std::function<void()> leave);

 private:
  int _timeCount = 0;
  Digits& m_txtTimeNum;
};
