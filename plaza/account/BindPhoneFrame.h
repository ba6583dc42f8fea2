// The requests that need an SMS code: binding a phone, unbinding it, and resetting a forgotten password.
#pragma once
#include <memory>

#include "plaza/link/ServiceFrame.h"
#include "wire/AccountRecords.h"

struct BindPhoneView {
  Reply<AcquireAuthCodeResult> onAcquireACResult = {};  // the code was sent, or why not
  Reply<BindPhoneSuccess> onBindMPSuccess = {};
  Reply<std::string> onUnBindMPSuccess = {};
  Reply<> onUserWealthUpdate = {};  // may come after the dialog has closed: bind it to what stays
};

class BindPhoneFrame : public ServiceFrame, public std::enable_shared_from_this<BindPhoneFrame> {
 public:
  // Shared: after a binding the server still sends the new wealth (a gift), and the dialog may be closed by then.
  static std::shared_ptr<BindPhoneFrame> create(Reply<FrameResult>, BindPhoneView = {});

  // userid: the account that the phone is taken over from, or 0.
  bool onAcquireAuthCode(df::AuthKind, const std::string& phoneNum, uint32_t userid = 0);
  bool onBindMobilePhone(const std::string& code, const std::string& phoneNum, const std::string& szNewPassword = {},
                         uint32_t userid = 0);
  bool onUnBindMobilePhone(const std::string& code, const std::string& phoneNum);
  bool onResetLogonPasswd(const std::string& code, const std::string& phoneNum, const std::string& szPassword,
                          uint32_t dwBindUserID);

 private:
  BindPhoneFrame(Reply<FrameResult>, BindPhoneView);
  void awaitGift();
  bool wanted() const override { return gift_.running() || ServiceFrame::wanted(); }
  void onLinkClosed() override;
  void onForeign(FrameResult) override;
  bool onReConnect(LinkState before) override { return done_ || ServiceFrame::onReConnect(before); }

  BindPhoneView view_;
  std::string newDigest_;  // of a password that goes with the binding
  bool done_ = false;      // the last request succeeded, so a disconnect before the gift is no failure
  Timer gift_;             // holds the link while it runs
};
