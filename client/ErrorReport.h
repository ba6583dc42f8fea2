// Reports the running client's errors to the platform's web handler; the desktop shows them. The main station only logs them.
#pragma once
#include <string>

namespace deBugInfo {
void sendDebugInfo(const std::string& text);
void pushInfo(const std::string& line);  // kept for sendToServer(); nothing in this edition writes such lines
void sendToServer();                     // all lines as one report; they stay until reset()
void reset();
void install();  // from now on every callback that ended by an exception is reported
}  // namespace deBugInfo
