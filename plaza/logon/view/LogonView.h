// Own account and its password.
#pragma once
#include "plaza/logon/view/FormView.h"

class LogonView : public FormView {
 public:
  enum { BT_LOGON = 1, BT_REGIST };
  explicit LogonView(LogonLayer& page);
  void onSceneAniFinish() override;

 private:
  void onReLoadUser();
  TextField &edit_Account, &edit_Password;
  // Set in the constructor's body, where the tick is added, so it cannot be a reference like the
  // fields.
  CheckBox* cbt_Auto = nullptr;
};
