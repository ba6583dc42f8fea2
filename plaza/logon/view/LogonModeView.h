// The ways to log on that this build offers, behind the agreement that must be ticked first.
#pragma once
#include "client/df.h"
#include "plaza/logon/view/FormView.h"

class LogonModeView : public Page {
 public:
  enum {
    BT_BY_ACCOUNT = 1,
    BT_BY_WECHAT,
    BT_BY_REGIST,
    BT_BY_HUAWEI,
    IMAGE_LOGO,
    BT_BY_PHONE,
    BT_RULE,
    CBT_AGREE = 9,
    NOTICE_TAG
  };
  explicit LogonModeView(LogonLayer& page);
  void showUserAgreeFile();

 private:
  struct Way;
  void showWays();
  void showLogo(bool alone);
  void showAgreement();
  void choose(df::LogonMode);
  LogonLayer& _scene;
  CheckBox* cbt_Agree = nullptr;
  Node& aboveAgreement_ = add<Node>(at(0, 72, BottomLeft).above(1));  // for toasts that must not hide the agreement's box
};
