/*
 * Sorts the pending launch text into a club, room or replay link, and finds or clears a replay
 * that was sent.
 */
#include "plaza/lobby/LaunchLink.h"

#include "client/Profile.h"
#include "floor/base/Number.h"
#include "phone/Phone.h"
#include "plaza/user/ServerManage.h"

LaunchLink LaunchLink::read(std::string_view text, Platform platform) {
  static constexpr std::string_view ClubWord = "chaguan";
  if (text.empty()) return {};
  std::string rest(text);
  if (rest.find(ClubWord) != std::string::npos) {
    // Searches from the start after every cut, because a cut can join the word anew. "chaguan123"
    // leaves club 123.
    for (std::size_t at; (at = rest.find(ClubWord)) != std::string::npos;) rest.erase(at, ClubWord.size());
    return {Club, rest, asNumber<uint32_t>(rest).value_or(0)};
  }
  // On iOS more than six characters mean a replay, whose code starts after the first one; shorter
  // text is a room.
  if (platform == Platform::iOS && text.size() > 6) return {Replay, rest.substr(1), 0};
  return {Room, rest, asNumber<uint32_t>(rest).value_or(0)};
}

LaunchLink pendingLaunchLink() { return LaunchLink::read(ServerManage.GetMapNum(), phone().platform); }
void useUpLaunchLink() { ServerManage.SetMapNum(); }

std::string GetOutVideoInfo() {
  if (!appdf.VideoVersion) return {};
  if (auto link = pendingLaunchLink(); link.kind == LaunchLink::Replay) return link.text;
  return appdf.VIDEO_SHARE_START ? Value::fromJson(android(MainActivity, "getVideoInfo").value.text())["VideoNum"].text() : "";
}

void CleanOutVideoInfo() {
  // A club or room link stays pending here; only a replay is used up.
  if (pendingLaunchLink().kind == LaunchLink::Replay) useUpLaunchLink();
  if (appdf.VIDEO_SHARE_START) android(MainActivity, "cleanVideoInfo");
}
