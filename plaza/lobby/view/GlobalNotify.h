// News that finds the player on whichever page he is.
#pragma once

class ClientScene;
struct MatchRemind;

namespace GlobalNotify {
inline constexpr int MatchRemindTag = 1024;  // of the reminder, which lies on the scene and outlives pages
void notifyMatchRemind(ClientScene&, const MatchRemind&);
}  // namespace GlobalNotify
