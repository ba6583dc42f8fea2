#include "plaza/lobby/LaunchLink.h"

#include <charconv>

#include "phone/Phone.h"
#include "plaza/user/ServerManage.h"

static uint32_t numberIn(std::string_view text) {
  uint32_t number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

LaunchLink LaunchLink::read(std::string_view text, Platform platform) {
  static constexpr std::string_view ClubWord = "chaguan";
  if (text.empty()) return {};
  std::string rest(text);
  if (rest.find(ClubWord) != std::string::npos) {
    for (std::size_t at; (at = rest.find(ClubWord)) != std::string::npos;) rest.erase(at, ClubWord.size());
    return {Club, rest, numberIn(rest)};
  }
  if (platform == Platform::iOS && text.size() > 6) return {Replay, rest.substr(1), 0};
  return {Room, rest, numberIn(rest)};
}

LaunchLink pendingLaunchLink() { return LaunchLink::read(ServerManage.GetMapNum(), phone().platform); }
void useUpLaunchLink() { ServerManage.SetMapNum(); }
