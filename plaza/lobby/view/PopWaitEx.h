// "Please wait": a turning ring and a message over everything, closed by its owner, or by the player where he may.
#pragma once
#include <string>

#include "floor/stage/Timer.h"
#include "floor/widget/Label.h"
#include "floor/widget/Modal.h"

class PopWaitEx : public Modal {
 public:
  enum { BT_CLOSE = 9001 };
  PopWaitEx(bool dimmed, std::function<void()> cancel);
  PopWaitEx& show(const std::string& message);
  void showCloseButton(double delay);
  void hideCloseButton();

 private:
  bool keyBack() override { return true; }
  std::string _szMessage;
  Label& _txtMessage;
  int _dotIndex = 0;
  Node* btClose_;
  Timer reveal_;
};
