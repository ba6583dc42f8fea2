// A yes-or-no question. The callback runs once, or not at all after a tap outside or the back key.
#pragma once
#include <string>

#include "client/Dialog.h"

struct QueryDialog : Dialog {
  enum { BT_CANCEL, BT_CONFIRM };
  enum Mode { Both, ConfirmAlone, CancelAlone };
  QueryDialog(std::string message, Reply<bool> answer, Mode = Both, double points = 32);
  bool canTouchOutside = true;

 private:
  void dismiss() override;
};

struct FirmQuery : QueryDialog {  // a question that only an answer closes
  FirmQuery(std::string message, Reply<bool> answer, Mode mode = Both)
      : QueryDialog(std::move(message), std::move(answer), mode, 24) {
    canTouchOutside = false;
  }
};
