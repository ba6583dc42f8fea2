#include "phone/WeChatHelp.h"

#include "floor/store/Settings.h"

void WeChatHelp::reSetInfo() {
  for (const char* text : {"openid", "token_wx", "retoken_wx"}) keepSetting(text, "");
  for (const char* number : {"gettime", "spacetime"}) keepSetting(number, 0);
}
