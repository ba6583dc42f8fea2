// The room has closed the table, and says why. The player may look at the table once more; the only way on is out.
#pragma once
#include "plaza/lobby/view/AlertLayer.h"

class SysExitGameLayer : public Modal {
 public:
  enum { BT_CONFIRM = MessageBoard::BT_CONFIRM, BT_CLOSE = MessageBoard::BT_CLOSE };
  SysExitGameLayer(const std::string& text, std::function<void()> leave);
  void outside() override { board_.visible = true; }

 private:
  MessageBoard& board_;
  bool m_bDismiss = false;
};
