// The one road to a replay: from the cache, or downloaded behind the wait layer; then the lobby scene plays it.
#pragma once
#include "floor/stage/Node.h"
#include "plaza/video/VideoControl.h"

// Nothing is played once the owner has gone. A failed download shows a toast, unless the owner has its own way to say it.
void playReplay(Node& owner, const VideoItem&, std::function<void(const std::string&)> failed = {});
