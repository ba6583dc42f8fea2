// Once on each device, in builds whose market wants it: the player agrees, reads, or leaves.
#pragma once
#include "client/Dialog.h"

class LogonLayer;

class FirstNotice : public Dialog {
 public:
  enum { BT_AGREE = 1, BT_DISAGREE, BT_NOTICE };
  explicit FirstNotice(LogonLayer& parent);

 private:
  void onShowNotice();
  LogonLayer& m_Parent;
};
