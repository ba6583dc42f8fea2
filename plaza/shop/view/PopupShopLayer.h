// A smaller shop over any page, the table too. The scene keeps it: closing only hides it.
#pragma once
#include "client/Dialog.h"

class PopupShopLayer : public Dialog {
 public:
  enum { CBT_RECHARGE = 1, CBT_GOLD_EXCHANGE, BT_BACK = 10 };
  PopupShopLayer();

 private:
  void dismiss() override { visible = false; }
};
