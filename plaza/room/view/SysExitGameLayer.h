// The room has closed the table, and says why. The player may look at the table once more; the only way on is out.
#pragma once
#include <functional>
#include <string>

#include "widget/Modal.h"

class SysExitGameLayer : public Modal {
 public:
  enum { BT_CONFIRM = 1, BT_CLOSE };
  SysExitGameLayer(const std::string& text, std::function<void()> leave);
  void outside() override;

 private:
  void confirm();
  std::function<void()> leave_;
  Node& frame_;
  bool m_bDismiss = false;
};
