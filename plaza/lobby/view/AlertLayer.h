// A message with one or two buttons; the first press counts.
#pragma once
#include <string>

#include "widget/Modal.h"

class AlertLayer : public Modal {
 public:
  enum { BT_CONFIRM = 1, BT_CLOSE = 2 };
  explicit AlertLayer(const std::string& tip, Reply<> confirm = {}, Reply<> cancel = {});

 private:
  void press(const Reply<>&);
  Reply<> confirm_, cancel_;
  bool m_bDismiss = false;
};
