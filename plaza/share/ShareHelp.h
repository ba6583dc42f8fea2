// Hands pictures to the phone's own ways of sharing.
#pragma once
#include <string>

#include "floor/base/Life.h"

namespace ShareHelp {
enum Way { Friends, Moments };
// False: the phone was not asked. "succeed" or "fail" follow, or other words.
bool shareBmpByWeChat(int way, const std::string& picture, Reply<std::string> result);
}  // namespace ShareHelp
