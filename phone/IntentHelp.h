// Calls, the clipboard and the customer service's web page.
#pragma once
#include <string>

#include "floor/base/Life.h"

namespace IntentHelp {
inline bool supported = false;   // older builds cannot; set at the start
inline std::string servicePage;  // set at the start

enum Mode { Dial, Call };
bool onCallPhone(Mode, const std::string& number);  // Dial: the player still has to press the button
// Android shows the tip itself and never calls back.
bool onCopyToClipboard(const std::string& text, const std::string& tip, Reply<bool> done);
// Copies and confirms it: Android shows `androidTip` by itself, elsewhere `toast` is shown.
void copyAndConfirm(const std::string& text, const std::string& androidTip = "复制成功！",
                    const std::string& toast = "复制成功！");
bool viewPage(const std::string& url);  // by an intent, as the service page is
bool gotoWebService();
bool openPage(const std::string& url);  // in the browser; builds of any age can
}  // namespace IntentHelp
