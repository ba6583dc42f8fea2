// Faults of the running client, told to the platform's web handler. This edition's own station keeps them in its log.
#pragma once
#include <string>

namespace deBugInfo {
void sendDebugInfo(const std::string& text);
void install();  // from now on every callback that ended by an exception is reported
}  // namespace deBugInfo
