// Everything that a code sent to a phone proves: binding the phone, releasing it, a new password for one that was forgotten.
#pragma once
#include <memory>

#include "plaza/link/ServiceFrame.h"
#include "wire/AccountRecords.h"

struct BindPhoneView {
  Reply<AcquireAuthCodeResult> onAcquireACResult = {};  // the code is on its way, or why not
  Reply<BindPhoneSuccess> onBindMPSuccess = {};
  Reply<std::string> onUnBindMPSuccess = {};
  Reply<> onUserWealthUpdate = {};  // may come after the dialog has closed: bind it to what stays
};

class BindPhoneFrame : public ServiceFrame, public std::enable_shared_from_this<BindPhoneFrame> {
 public:
  // Shared, because a binding brings a gift at its end, and the dialog may be gone by then.
  static std::shared_ptr<BindPhoneFrame> create(Reply<FrameResult>, BindPhoneView = {});

  // userid: takes the phone over from this one.
  bool onAcquireAuthCode(df::AuthKind, const std::string& phoneNum, uint32_t userid = 0);
  bool onBindMobilePhone(const std::string& code, const std::string& phoneNum, const std::string& szNewPassword = {},
                         uint32_t userid = 0);
  bool onUnBindMobilePhone(const std::string& code, const std::string& phoneNum);
  bool onResetLogonPasswd(const std::string& code, const std::string& phoneNum, const std::string& szPassword,
                          uint32_t dwBindUserID);

 private:
  BindPhoneFrame(Reply<FrameResult>, BindPhoneView);
  void awaitGift();
  bool wanted() const override { return alive_ || ServiceFrame::wanted(); }
  void onLinkClosed() override;
  void onForeign(FrameResult) override;
  bool onReConnect(LinkState before) override { return done_ || ServiceFrame::onReConnect(before); }

  BindPhoneView view_;
  std::string newDigest_;  // of a password that goes with the binding
  std::shared_ptr<BindPhoneFrame> alive_;
  bool done_ = false;  // the line that closed last had said yes: losing its gift is no failure
  Timer gift_;
};
