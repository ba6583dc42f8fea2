/*
 * Resets a forgotten password in two steps, both sent through m_BindPhoneFrame. The first asks for
 * a code, and its answer brings the user id that the second must send along with the code and the
 * new password. Each request puts up the waiting popup and its answer takes it down. A successful
 * reset leads back to the form before.
 */
#include "plaza/logon/view/LogonResetView.h"
#include "plaza/account/FormRules.h"

#include "floor/widget/Toast.h"
#include "plaza/logon/view/LogonLayer.h"
#include "plaza/user/GlobalUserItem.h"

LogonResetView::LogonResetView(LogonLayer& page)
    : FormView(page, "ui/dialog_reset", Alone),
      m_BindPhoneFrame(BindPhoneFrame::create(
          bind([this](const FrameResult& result) { onSocketCallBack(result); }),
          {.onAcquireACResult = bind([this](const AcquireAuthCodeResult& result) { onAcquireACResult(result); })})),
      edit_Phone(field(phoneRow(456))),
      edit_Code(field(codeRow(372))),
      edit_Password(password(newPasswordRow(288))),
      edit_Again(password(repeatRow(204))),
      bt_Code(panel_.add<CodeButton>(besideField(372, CodeButton::Width).tagged(BT_CODE), [this] { onGetCheckCode(); })) {
  sendButton(panelMiddle(), BT_RESET, "bindphone/bt_reset_password", [this] { onResetPassword(); });
}

void LogonResetView::onSceneAniFinish() { edit_Phone.text = GlobalUserItem.szMobilePhone; }

void LogonResetView::onGetCheckCode() {
  if (_scene.refuses(!isPhone(edit_Phone.text), WrongPhone, 1, White)) return;
  _scene.showPopWait();
  m_BindPhoneFrame->onAcquireAuthCode(df::AUTH_KIND_RESET, edit_Phone.text);
}

void LogonResetView::onAcquireACResult(const AcquireAuthCodeResult& result) {
  showToast(this, result.szNotice);
  // Kept for onResetPassword, which refuses to send anything while there is no id. A later code's
  // answer replaces it.
  _dwBindUserID = result.dwBindUserID;
  _scene.dismissPopWait();
  bt_Code.onStartCheckTime(edit_Code, result.szNotice);
}

void LogonResetView::onResetPassword() {
  if (_scene.refuses(!isPhone(edit_Phone.text), WrongPhone, 1, White)) return;
  if (_scene.refuses(edit_Code.text.size() < ShortestCode, WrongCode, 1, White)) return;
  // The fault is both the condition and the message: a null pointer means that the two passwords
  // pass.
  if (auto* fault = faultOfNewPassword(edit_Password.text, edit_Again.text); _scene.refuses(fault, fault)) return;
  if (_scene.refuses(!_dwBindUserID, "验证码已失效", 1, White)) return;
  _scene.showPopWait();
  // The id may be dereferenced here because the check above has returned if it was empty.
  m_BindPhoneFrame->onResetLogonPasswd(edit_Code.text, edit_Phone.text, edit_Password.text, *_dwBindUserID);
}

void LogonResetView::onSocketCallBack(const FrameResult& result) {
  showToast(&_scene, result.message);  // stays when this view goes
  _scene.dismissPopWait();
  // After a failure the form stays open with its texts, so the player can correct them and send
  // again.
  if (result.code != FrameResult::Done) return;
  // Both the platform and the number must match; otherwise the new password would overwrite that
  // of a different remembered account.
  bool remembered = GlobalUserItem.nPlatform == df::ACCOUNT_TYPE_PHONE && edit_Phone.text == GlobalUserItem.szMobilePhone;
  if (remembered) GlobalUserItem.szPassword = edit_Password.text;  // the next form shows it
  _scene.onKeyBack();
}
