/*
 * Sends each request through ask(), which makes no call unless `supported` is set, and turns the
 * answers into optional texts or a plain "was asked".
 */
#include "phone/APNsHelp.h"

#include "phone/Phone.h"

static Bridged ask(const char* method, NamedArguments arguments = {}) {
  return APNsHelp::supported ? ios(method, std::move(arguments)) : Bridged();
}
static std::optional<std::string> textOf(const Bridged& answer) {
  // An unmade call and an empty answer both become nullopt; callers can't tell them apart.
  return answer.made && answer.value ? std::optional(answer.value.text()) : std::nullopt;
}

std::optional<std::string> APNsHelp::getAPNsToken() { return textOf(ask("getAPNsToken")); }
std::optional<std::string> APNsHelp::getAPNsInfo() { return textOf(ask("getAPNsInfo")); }
bool APNsHelp::setAPNsInfo(const std::string& message) { return ask("setAPNsInfo", {{"APNsMessage", message}}).made; }
bool APNsHelp::getAPNsOption() { return ask("getAPNsOption").made; }
