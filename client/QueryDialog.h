// Asks the player one thing. It answers once, or not at all when he taps beside it or presses the back key.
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

struct FirmQuery : QueryDialog {  // what cannot wait goes only with an answer
  FirmQuery(std::string message, Reply<bool> answer, Mode mode = Both)
      : QueryDialog(std::move(message), std::move(answer), mode, 24) {
    canTouchOutside = false;
  }
};
