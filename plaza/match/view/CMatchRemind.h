// A match that the player has signed up for is about to start.
#pragma once
#include "client/Dialog.h"
#include "floor/stage/Countdown.h"
#include "plaza/lobby/Dialogs.h"

struct Button;

class CMatchRemind : public Dialog {
 public:
  enum { BT_ENTER = 9001 };
  explicit CMatchRemind(const MatchRemindArgs&);

 private:
  void countDown(uint32_t seconds, Button& enter);
  Countdown clock_;
};
