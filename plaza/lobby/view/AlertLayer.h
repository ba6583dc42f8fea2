// A message with one or two buttons; the first press counts.
#pragma once
#include <functional>
#include <string>

#include "floor/widget/Modal.h"
#include "floor/widget/Sprite.h"

// The board that messages stand on, with its title and two answers side by side, in each phone's own order.
struct MessageBoard : Sprite {
  enum { BT_CONFIRM = 1, BT_CLOSE = 2 };
  MessageBoard(const char* title, const std::string& text);
  void ask(std::function<void()> confirm, std::function<void()> cancel);
};

class AlertLayer : public Modal {
 public:
  enum { BT_CONFIRM = MessageBoard::BT_CONFIRM, BT_CLOSE = MessageBoard::BT_CLOSE };
  explicit AlertLayer(const std::string& tip, Reply<> confirm = {}, Reply<> cancel = {});

 private:
  void press(const Reply<>&);
  Reply<> confirm_, cancel_;
  bool m_bDismiss = false;
};
