// A new account: a name, a password and the service agreement.
#pragma once
#include "plaza/logon/view/FormView.h"

class RegisterView : public FormView {
 public:
  enum { BT_REGISTER = 1, BT_RULE };
  explicit RegisterView(LogonLayer& page);

 private:
  void onRegister();
  TextField &edit_Account, &edit_Password;
  CheckBox* cbt_Agree = nullptr;
};
