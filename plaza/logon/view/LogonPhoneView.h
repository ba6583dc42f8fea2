// The phone's number and a password.
#pragma once
#include "plaza/logon/view/FormView.h"

class LogonPhoneView : public FormView {
 public:
  enum { BT_LOGON = 1, BT_FORGET };
  explicit LogonPhoneView(LogonLayer& page);
  void onSceneAniFinish() override;

 private:
  TextField &edit_Phone, &edit_Password;
  CheckBox& cbt_Auto;
};
