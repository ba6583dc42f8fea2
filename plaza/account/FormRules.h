// Input checks and error texts that the account forms share.
#pragma once
#include <string>

#include "client/Text.h"

inline constexpr char WrongPhone[] = "请输入正确的手机号码", WrongCode[] = "请输入正确的验证码",
                      ShortPassword[] = "密码不能少于6位，请重新输入！", OtherPassword[] = "二次输入密码不一致，请重新输入！";
inline constexpr std::size_t PhoneDigits = 11, ShortestCode = 4;

inline bool isPhone(const std::string& number) { return number.size() == PhoneDigits; }
inline bool isShortPassword(const std::string& password) { return funex::gbkTextLen(password) < 6; }

inline const char* faultOfNewPassword(const std::string& password, const std::string& repeated) {  // nullptr: valid
  return isShortPassword(password) ? ShortPassword : password != repeated ? OtherPassword : nullptr;
}

inline std::string withoutSpaces(std::string text) {
  std::erase_if(text, [](char c) { return c == ' ' || c == '\n'; });
  return text;
}
