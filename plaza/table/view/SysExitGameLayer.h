// Shows why the room has closed the table. The player may hide it to look at the table, but can then only leave.
#pragma once
#include "plaza/lobby/view/AlertLayer.h"

class SysExitGameLayer : public MessageBoard {
 public:
  SysExitGameLayer(const std::string& text, std::function<void()> leave);

 private:
  void outside() override { frame.visible = true; }
  bool keyBack() override { return frame.visible = true; }
};
