// "Please wait": a turning ring and a message over everything, closed by its owner, or by the player where he may.
#pragma once
#include <string>

#include "floor/stage/Timer.h"
#include "floor/widget/Label.h"
#include "floor/widget/Modal.h"

struct Wait {
  bool dimmed = true;
  Reply<> cancel = {};  // with it the player may close the layer
  double delay = 0;     // after so many seconds
  std::string message = {};
};

class PopWaitEx : public Modal {
 public:
  enum { BT_CLOSE = 1 };
  explicit PopWaitEx(bool dimmed);
  PopWaitEx& show(const std::string& message);
  void setCancelListener(Reply<>);
  void showCloseButton(double delay);
  void hideCloseButton();

 private:
  std::string szMessage_;
  Label& txtMessage_;
  int dotIndex_ = 0;
  Node* btClose_;
  Reply<> cancelListener_;
  Timer reveal_;
};
