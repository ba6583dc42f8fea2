// The club's message box. Its close listener hears every way out, its confirm listener only the confirm button.
#pragma once
#include "client/Dialog.h"

class CTeaHouseAlert : public Dialog {
 public:
  enum { BT_CONFIRM = BT_CLOSE + 1 };
  explicit CTeaHouseAlert(const std::string& text);
  CTeaHouseAlert& setConfirmListener(Reply<>);

 private:
  Reply<> confirm_;
};
