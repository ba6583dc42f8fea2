// Plays a replay: from the cache, or downloaded behind the wait layer; then the lobby scene plays it.
#pragma once
#include "floor/stage/Node.h"
#include "plaza/video/VideoControl.h"

// Nothing is played once the owner has gone. A failed download shows a toast, or goes to `failed` if that is given.
void playReplay(Node& owner, const VideoItem&, std::function<void(const std::string&)> failed = {});
