// Notifications that are shown on any page.
#pragma once

class ClientScene;
struct MatchRemind;

namespace GlobalNotify {
inline constexpr int MatchRemindTag = 1024;  // the reminder is a child of the scene and outlives pages
void notifyMatchRemind(ClientScene&, const MatchRemind&);
}  // namespace GlobalNotify
