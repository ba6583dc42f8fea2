// Push notifications of iOS. In a build without them, and on other phones, no call is made.
#pragma once
#include <optional>
#include <string>

namespace APNsHelp {
inline bool supported = false;  // set at the start

std::optional<std::string> getAPNsToken();
// Nothing in this edition calls these.
std::optional<std::string> getAPNsInfo();           // the text of a notification that waits
bool setAPNsInfo(const std::string& message = {});  // empty: none waits any more
bool getAPNsOption();                               // the phone asks the player to allow notifications
}  // namespace APNsHelp
