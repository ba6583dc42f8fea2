// The room has closed the table, and says why. The player may look at the table once more; the only way on is out.
#pragma once
#include "plaza/lobby/view/AlertLayer.h"

class SysExitGameLayer : public MessageBoard {
 public:
  SysExitGameLayer(const std::string& text, std::function<void()> leave);

 private:
  void outside() override { frame.visible = true; }
  bool keyBack() override { return frame.visible = true; }
};
