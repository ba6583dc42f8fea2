// The player's account at WeChat, as far as this device remembers it.
#pragma once

namespace WeChatHelp {
void reSetInfo();  // forgets it: WeChat is asked again
}
