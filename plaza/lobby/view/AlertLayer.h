// A message with one or two buttons; the first press counts.
#pragma once
#include <functional>
#include <string>

#include "client/Dialog.h"

// The panel of a message, with its title and two buttons side by side, in the platform's own order.
struct MessageBoard : Dialog {
  enum { BT_CONFIRM = 1, BT_CLOSE = 2 };
  MessageBoard(const char* title, const std::string& text);
  void addAnswers(std::function<void()> confirm, std::function<void()> cancel);
};

// The back key cancels. An alert that can only be confirmed stays until it is.
class AlertLayer : public MessageBoard {
 public:
  explicit AlertLayer(const std::string& tip, Reply<> confirm = {}, Reply<> cancel = {});

 private:
  void dismiss() override { press(cancel_); }
  void press(const Reply<>&);
  Reply<> confirm_, cancel_;
};
