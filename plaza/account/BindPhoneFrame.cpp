#include "plaza/account/BindPhoneFrame.h"

#include "plaza/user/GlobalUserItem.h"

static constexpr double GiftLimit = 10;
static constexpr auto Main = df::MDM_GP_USER_SERVICE;

static std::string proofOf(const std::string& code) { return proof(df::AUTHCODE_WORD, code); }

std::shared_ptr<BindPhoneFrame> BindPhoneFrame::create(Reply<FrameResult> callback, BindPhoneView view) {
  return std::shared_ptr<BindPhoneFrame>(new BindPhoneFrame(std::move(callback), std::move(view)));
}

BindPhoneFrame::BindPhoneFrame(Reply<FrameResult> callback, BindPhoneView view)
    : ServiceFrame(std::move(callback)), view_(std::move(view)) {
  TAG = "BindPhoneFrame";
  answers_.on<AcquireAuthCodeResult>(Main, df::SUB_GP_ACQUIREAC_RESULT, [this](const AcquireAuthCodeResult& result) {
    closeLink();
    view_.onAcquireACResult(result);
  });
  answers_.on<BindPhoneSuccess>(Main, df::SUB_GP_BINDMP_SUCCESS, [this](const BindPhoneSuccess& success) {
    if (!newDigest_.empty()) GlobalUserItem.szLogonPass = newDigest_;
    awaitGift();
    view_.onBindMPSuccess(success);
  });
  answers_.on<Notice>(Main, df::SUB_GP_UNBINDMP_SUCCESS, [this](const Notice& success) {
    awaitGift();
    view_.onUnBindMPSuccess(success.szNotice);
  });
  answers_.on<UserWealth>(Main, df::SUB_GR_USER_WEALTH, [this](const UserWealth& wealth) {
    GlobalUserItem.apply(wealth);
    if (gift_.running()) closeLink();  // else the answer itself is still to come
    view_.onUserWealthUpdate();
  });
  answers_.on(Main, df::SUB_GP_OPERATE_SUCCESS, [this] { finish({FrameResult::Done, "操作成功"}); });
  answers_.on<OperateResult>(Main, df::SUB_GP_OPERATE_FAILURE,
                             [this](const OperateResult& refusal) { finish({FrameResult::Failed, refusal.szDescribe}); });
}

void BindPhoneFrame::awaitGift() {
  gift_.after(GiftLimit, [held = shared_from_this()] { held->closeLink(); });
}

// Binding and unbinding end with the wealth record, whatever comes before it.
void BindPhoneFrame::onForeign(FrameResult complaint) {
  bool goesOn = question().sub == df::SUB_GP_BIND_MOBILEPHONE || question().sub == df::SUB_GP_UNBIND_MOBILEPHONE;
  goesOn ? report(std::move(complaint)) : finish(std::move(complaint));
}

void BindPhoneFrame::onLinkClosed() {
  done_ = gift_.running();
  gift_.stop();  // the stage frees the link later: this may be inside its own handler
}

bool BindPhoneFrame::onAcquireAuthCode(df::AuthKind kind, const std::string& phoneNum, uint32_t userid) {
  AcquireAuthCode wish;
  if (kind != df::AUTH_KIND_RESET) {
    wish.dwUserID = GlobalUserItem.dwUserID;
    wish.szLogonPass = GlobalUserItem.szLogonPass;
  }
  wish.cbAuthKind = kind;
  wish.dwUnBindUserID = kind == df::AUTH_KIND_UNBIND ? GlobalUserItem.dwUserID : userid;
  wish.szMobilePhone = phoneNum;
  wish.szMachineID = GlobalUserItem.szMachine;
  return ask({Main, df::SUB_GP_ACQUIRE_AUTHCODE, wish});
}

bool BindPhoneFrame::onBindMobilePhone(const std::string& code, const std::string& phoneNum, const std::string& szNewPassword,
                                       uint32_t userid) {
  std::string digest = szNewPassword.empty() ? "" : passwordDigest(szNewPassword);
  BindMobilePhone wish{GlobalUserItem.dwUserID, GlobalUserItem.szLogonPass, digest, userid, proofOf(code), phoneNum,
                       GlobalUserItem.szMachine};
  if (!askOnce({Main, df::SUB_GP_BIND_MOBILEPHONE, wish})) return false;
  newDigest_ = digest;
  return true;
}

bool BindPhoneFrame::onUnBindMobilePhone(const std::string& code, const std::string& phoneNum) {
  return askOnce({Main, df::SUB_GP_UNBIND_MOBILEPHONE,
                  UnbindMobilePhone{GlobalUserItem.dwUserID, GlobalUserItem.szLogonPass, proofOf(code), phoneNum,
                                    GlobalUserItem.szMachine}});
}

bool BindPhoneFrame::onResetLogonPasswd(const std::string& code, const std::string& phoneNum, const std::string& szPassword,
                                        uint32_t dwBindUserID) {
  return askOnce(
      {Main, df::SUB_GP_RESET_LOGONPASSWD,
       ResetLogonPassword{dwBindUserID, passwordDigest(szPassword), proofOf(code), phoneNum, GlobalUserItem.szMachine}});
}
