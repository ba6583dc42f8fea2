// The owner enters an amount: of wealth to take out of the club or put into it, or of rooms to settle. The dialog stays open.
#pragma once
#include <cstdint>

#include "client/Dialog.h"

class CTeaHouseCalculateDlg : public Dialog {
 public:
  enum { BT_TAKE = 720, BT_SAVE, BT_CONFIRM };
  enum Buttons { TakeAndSave, Confirm };
  CTeaHouseCalculateDlg(Reply<int64_t> chosen, const char* title, Buttons = TakeAndSave);  // what is taken is negative
};
