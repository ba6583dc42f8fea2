#include "plaza/logon/view/LogonResetView.h"

#include "floor/widget/Toast.h"
#include "plaza/logon/view/LogonLayer.h"
#include "plaza/user/GlobalUserItem.h"

static constexpr double CodeButton = 200;
static constexpr int SecondsBetweenCodes = 120;

LogonResetView::LogonResetView(LogonLayer& page)
    : FormView(page, "ui/dialog_reset", Alone),
      m_BindPhoneFrame(BindPhoneFrame::create(
          bind([this](const FrameResult& result) { onSocketCallBack(result); }),
          {.onAcquireACResult = bind([this](const AcquireAuthCodeResult& result) { onAcquireACResult(result); })})),
      edit_Phone(field({.y = 456,
                        .caption = "bindphone/word_phone_number",
                        .hint = "请输入您的手机号码",
                        .limit = 11,
                        .keys = TextField::Number})),
      edit_Code(field({.y = 372,
                       .caption = "bindphone/word_vft_code",
                       .hint = "请输入验证码",
                       .limit = 8,
                       .keys = TextField::Number,
                       .beside = CodeButton})),
      edit_Password(password({.y = 288, .caption = "bindphone/word_set_password", .hint = "请输入您的密码"})),
      edit_Again(password({.y = 204, .caption = "bindphone/word_confirm_password", .hint = "请重新输入密码"})) {
  bt_Code =
      &panel_.add<Button>(besideField(372, CodeButton).tagged(BT_CODE), "bindphone/bt_vft_code", [this] { onGetCheckCode(); });
  txt_Seconds = &bt_Code->add<Label>(at(bt_Code->middle() + Point{0, 3}), "", 26).strong();
  sendButton(middle(), BT_RESET, "bindphone/bt_reset_password", [this] { onResetPassword(); });
}

void LogonResetView::onSceneAniFinish() { edit_Phone.text = GlobalUserItem.szMobilePhone; }

void LogonResetView::onGetCheckCode() {
  if (_scene.refuses(!LogonLayer::isPhone(edit_Phone.text), LogonLayer::WrongPhone, 1, White)) return;
  _scene.showPopWait();
  m_BindPhoneFrame->onAcquireAuthCode(df::AUTH_KIND_RESET, edit_Phone.text);
}

void LogonResetView::onAcquireACResult(const AcquireAuthCodeResult& result) {
  showToast(this, result.szNotice);
  _dwBindUserID = result.dwBindUserID;
  _scene.dismissPopWait();
  startCountdown();
}

void LogonResetView::startCountdown() {
  if (m_CheckFun.running()) return;
  m_CheckFun.start(SecondsBetweenCodes + 1, [this](int left) {  // one more, because "0秒" shows for a second too
    txt_Seconds->text = left ? std::to_string(left - 1) + "秒" : "";
    bt_Code->enabled = !left;
    bt_Code->normal = left ? "bindphone/bt_vft_code_grey" : "bindphone/bt_vft_code";
  });
}

void LogonResetView::onResetPassword() {
  if (_scene.refuses(!LogonLayer::isPhone(edit_Phone.text), LogonLayer::WrongPhone, 1, White)) return;
  if (_scene.refuses(edit_Code.text.size() < 4, "请输入正确的验证码", 1, White)) return;
  if (_scene.refuses(LogonLayer::isShort(edit_Password.text), LogonLayer::ShortPassword)) return;
  if (_scene.refuses(edit_Again.text != edit_Password.text, LogonLayer::OtherPassword)) return;
  if (_scene.refuses(!_dwBindUserID, "验证码已失效", 1, White)) return;
  _scene.showPopWait();
  m_BindPhoneFrame->onResetLogonPasswd(edit_Code.text, edit_Phone.text, edit_Password.text, *_dwBindUserID);
}

void LogonResetView::onSocketCallBack(const FrameResult& result) {
  showToast(&_scene, result.message);  // stays when this view goes
  _scene.dismissPopWait();
  if (result.code != FrameResult::Done) return;
  bool remembered = GlobalUserItem.nPlatform == df::ACCOUNT_TYPE_PHONE && edit_Phone.text == GlobalUserItem.szMobilePhone;
  if (remembered) GlobalUserItem.szPassword = edit_Password.text;  // the next form shows it
  _scene.onKeyBack();
}
