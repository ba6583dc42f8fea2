// What a game offers to show talk at its seats. Its engine derives from this; a game that does not shows none.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "floor/base/Geometry.h"

struct TalkHooks {
  virtual ~TalkHooks() = default;
  virtual void onEventUserChat(int view, const std::vector<std::string>& lines) = 0;
  virtual std::optional<Point> getChatImagePos(int view) const = 0;  // nothing: that seat shows no emoticon
  virtual void showSpeakAni(int view, int seconds) = 0;
};
