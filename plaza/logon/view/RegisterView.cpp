/*
 * Collects a name and a password for a new account and passes them to the logon layer once the
 * service agreement is ticked. Spaces are refused while typing and taken out again before sending.
 */
#include "plaza/logon/view/RegisterView.h"
#include "plaza/account/FormRules.h"

#include "floor/widget/Toast.h"
#include "plaza/logon/view/LogonLayer.h"

static constexpr double Account = 330, Password = 246, Agreement = 177;

RegisterView::RegisterView(LogonLayer& page)
    : FormView(page, "ui/dialog_register"),
      edit_Account(field({.y = Account, .caption = "Regist/text_regist_account", .hint = "请输入您的帐号"})),
      edit_Password(password({.y = Password, .caption = "Regist/text_regist_password", .hint = "请输入您的密码"})) {
  for (auto* field : {&edit_Account, &edit_Password})
    field->accepts = [](char32_t sign) { return sign != ' '; };  // what is seen is registered
  // The box starts empty, so the player has to tick it himself before onRegister goes on.
  auto& tick = panel_.add<Tick>(underField(Agreement), "我已同意，并接受", false, Ink);
  cbt_Agree = &tick.box;
  panel_.add<Button>(at(tick.pos.x + tick.width(), Agreement, Left).tagged(BT_RULE), "Regist/bt_regist_agree",
                     [this] { Dialogs::open(*this, NOTICE, {NoticeArgs::Agreement}); });
  sendButton(panelMiddle(), BT_REGISTER, "Regist/bt_regist_confirm", [this] { onRegister(); });
}

void RegisterView::onRegister() {
  if (!cbt_Agree->on) return showToast(this, "请先阅读并接受服务协议！", 1, Red);
  auto password = withoutSpaces(edit_Password.text);
  // The form has no field for repeating the password, so its one text fills both password
  // arguments.
  _scene.onRegister(withoutSpaces(edit_Account.text), password, password);
}
