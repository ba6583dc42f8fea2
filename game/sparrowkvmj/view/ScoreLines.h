// What the score sheet writes for one player, without any screen.
#pragma once
#include <string>
#include <vector>

#include "game/sparrowkvmj/view/EndInfo.h"

struct ScoreLine {
  std::string reason;  // a picture
  int level = 0;       // fan level, 1 to 7
  std::string units;   // instead of a level: so many stakes
  std::string amount;
  bool won = true;
  bool closes = true;  // a separator follows
};
std::vector<ScoreLine> scoreLines(const EndInfo::Row&);
std::vector<std::string> scoreBadges(const EndInfo::Row&);
std::string fanPicture(int level, bool won);
