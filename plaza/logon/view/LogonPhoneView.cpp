/*
 * Takes a phone number and a password and hands them to the logon layer. The fields are made by
 * the constructor and filled later, in onSceneAniFinish, from the remembered user.
 */
#include "plaza/logon/view/LogonPhoneView.h"

#include "plaza/logon/view/LogonLayer.h"
#include "plaza/user/GlobalUserItem.h"

static constexpr double Forget = 170;  // width of its button

LogonPhoneView::LogonPhoneView(LogonLayer& page)
    : FormView(page, "ui/dialog_phone"),
      edit_Phone(field({.y = 330,
                        .caption = "bindphone/word_mobile_phone",
                        .hint = "请输入您的手机号码",
                        .limit = 11,
                        .keys = TextField::Number})),
      edit_Password(password({.y = 246, .caption = "bindphone/word_password", .hint = "请输入您的密码", .beside = Forget})),
      cbt_Auto(panel_.add<Tick>(underField(177), "下次自动登录", GlobalUserItem.bAutoLogon, Ink).box) {
  panel_.add<Button>(besideField(246, Forget).tagged(BT_FORGET), "bindphone/bt_forget_password",
                     [this] { _scene.onChangeView(df::MODE_RESET); });
  // The texts and the tick are read at the press, not when the button is made. The one tick
  // supplies both of the last arguments.
  sendButton(panelMiddle(), BT_LOGON, "Logon/bt_logon",
             [this] { _scene.onMobilePhoneLogon(edit_Phone.text, edit_Password.text, cbt_Auto.on, cbt_Auto.on); });
}

void LogonPhoneView::onSceneAniFinish() {
  // A remembered user of another platform leaves the fields alone, since his password does not
  // belong to a phone number.
  if (GlobalUserItem.nPlatform != df::ACCOUNT_TYPE_PHONE) return;
  edit_Phone.text = GlobalUserItem.szMobilePhone;
  edit_Password.text = GlobalUserItem.szPassword;
}
