// "Please wait": a turning ring and a message over everything, closed by its owner, or by the player where he may.
#pragma once
#include <string>

#include "client/PopWait.h"
#include "floor/stage/Timer.h"

class PopWaitEx : public PopWait {
 public:
  enum { BT_CLOSE = 9001 };
  PopWaitEx(bool dimmed, std::function<void()> cancel);
  PopWaitEx& show(const std::string& message);
  void showCloseButton(double delay);
  void hideCloseButton();

 private:
  std::string _szMessage;
  int _dotIndex = 0;
  Node* btClose_;
  Timer reveal_;
};
