// Asks the player one thing. It answers once, or not at all when he looks elsewhere.
#pragma once
#include <string>

#include "floor/widget/Modal.h"

struct QueryDialog : Modal {
  enum { BT_CANCEL, BT_CONFIRM, DG_QUERY_EXIT };
  enum Mode { Both, ConfirmAlone, CancelAlone };
  QueryDialog(std::string message, Reply<bool> answer, Mode = Both, double points = 32);
  void dismiss();
  bool canTouchOutside = true;

 private:
  void close(bool yes);
  void outside() override;
  Reply<bool> answer_;
  bool dismissing_ = false;
};

struct FirmQuery : QueryDialog {  // what cannot wait goes only with an answer
  FirmQuery(std::string message, Reply<bool> answer, Mode mode = Both)
      : QueryDialog(std::move(message), std::move(answer), mode, 24) {
    canTouchOutside = false;
  }
};
