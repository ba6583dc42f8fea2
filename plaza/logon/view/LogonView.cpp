/*
 * Takes an account name and a password and hands them to the logon layer, with a second button to
 * the register form if registration is supported. The remembered user is filled in by
 * onSceneAniFinish, not by the constructor.
 */
#include "plaza/logon/view/LogonView.h"

#include "client/Profile.h"
#include "plaza/logon/view/LogonLayer.h"
#include "plaza/user/GlobalUserItem.h"

LogonView::LogonView(LogonLayer& page)
    : FormView(page, "ui/dialog_logon"),
      edit_Account(field({.y = 330, .caption = "Regist/text_regist_account", .hint = "请输入您的帐号"})),
      edit_Password(password({.y = 246, .caption = "Regist/text_regist_password", .hint = "请输入您的密码"})) {
  // Hidden until onSceneAniFinish shows it.
  back_.visible = false;
  cbt_Auto = &panel_.add<Tick>(underField(177), "下次自动登录", GlobalUserItem.bAutoLogon, Ink).box;
  // With registration the two buttons stand 150 to either side of the middle; without it the logon
  // button has the middle to itself.
  double aside = df::RegistSupport ? 150 : 0;
  sendButton(panelMiddle() + aside, BT_LOGON, "Logon/bt_logon",
             [this] { _scene.onLogon(edit_Account.text, edit_Password.text, cbt_Auto->on, cbt_Auto->on); });
  if (df::RegistSupport)
    panel_.add<Button>(at(panelMiddle() - aside, 92).tagged(BT_REGIST), "Logon/bt_regist_2",
                       [this] { _scene.onChangeView(df::MODE_REGISTER); });
  if (appdf.STATION_ID == LogonLayer::LicensedStation) return;
  add<Label>(at(667, 42), "抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。", 18).outlined(3);
  add<Label>(at(667, 18), "适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。", 18).outlined(3);
}

void LogonView::onSceneAniFinish() {
  back_.visible = true;
  onReLoadUser();
}

void LogonView::onReLoadUser() {
  // Only a remembered account of the game's own kind fits these fields.
  if (GlobalUserItem.nPlatform != df::ACCOUNT_TYPE_SELF) return;
  edit_Account.text = GlobalUserItem.szAccount;
  edit_Password.text = GlobalUserItem.szPassword;
}
