// The message box of the match pages. The first press of any of its buttons counts.
#pragma once
#include <string>

#include "client/Dialog.h"

struct MatchAnswers {
  Reply<> confirm = {}, close = {};
  bool cancelButton = false;  // it does what the close button does
};

class CMatchAlert : public Dialog {
 public:
  enum { BT_CONFIRM = 9001, BT_CANCEL };
  CMatchAlert(const std::string& message, MatchAnswers);
  static void show(Node& page, const std::string& message, MatchAnswers = {});  // replaces one that is open

 private:
  void dismiss() override { answer(answers_.close); }
  void answer(const Reply<>&);
  MatchAnswers answers_;
};
