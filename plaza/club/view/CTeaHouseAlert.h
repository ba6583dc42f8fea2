// The club's message box. The close listener is called however it closes, the confirm listener only for its button.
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
