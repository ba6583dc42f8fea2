// A new password for a phone's account, proved by a code that was sent to the phone.
#pragma once
#include <memory>
#include <optional>

#include "plaza/account/BindPhoneFrame.h"
#include "plaza/kit/CodeForm.h"
#include "plaza/logon/view/FormView.h"

class LogonResetView : public FormView {
 public:
  enum { BT_CODE = 1, BT_RESET };
  explicit LogonResetView(LogonLayer& page);
  void onSceneAniFinish() override;

 private:
  void onGetCheckCode();
  void onAcquireACResult(const AcquireAuthCodeResult&);
  void onResetPassword();
  void onSocketCallBack(const FrameResult&);

  std::shared_ptr<BindPhoneFrame> m_BindPhoneFrame;
  TextField &edit_Phone, &edit_Code, &edit_Password, &edit_Again;
  CodeButton& bt_Code;
  std::optional<uint32_t> _dwBindUserID;  // whose password it will be; none until a code was asked for
};
