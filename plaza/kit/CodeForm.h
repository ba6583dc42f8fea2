// The parts of a form that needs a code sent by SMS: binding a phone, or resetting a password.
#pragma once
#include "floor/stage/Countdown.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "plaza/kit/FormRows.h"

class CodeButton : public Button {
 public:
  static constexpr double Width = 200;
  explicit CodeButton(std::function<void()> askForCode);
  // A code was sent: the button is grey and shows the seconds until the next may be asked for. The empty field shows the notice
  // if it fits, because a toast is gone too soon.
  void onStartCheckTime(TextField& code, const std::string& notice);

 private:
  Label& seconds_;
  Countdown countdown_;
};

enum CodeFormField { FIELD_PHONE = 9200, FIELD_CODE, FIELD_NEW_PASSWORD, FIELD_REPEAT };
inline constexpr char PhoneCaption[] = "bindphone/word_phone_number";

constexpr FormRow phoneRow(double y) { return {y, PhoneCaption, "请输入您的手机号码", 11, TextField::Number, 0, FIELD_PHONE}; }
constexpr FormRow codeRow(double y) {
  return {y, "bindphone/word_vft_code", "请输入验证码", 8, TextField::Number, CodeButton::Width, FIELD_CODE};
}
constexpr FormRow newPasswordRow(double y) {
  return {.y = y, .caption = "bindphone/word_set_password", .hint = "请输入您的密码", .tag = FIELD_NEW_PASSWORD};
}
constexpr FormRow repeatRow(double y) {
  return {.y = y, .caption = "bindphone/word_confirm_password", .hint = "请重新输入密码", .tag = FIELD_REPEAT};
}
