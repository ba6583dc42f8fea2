// The line in the lobby's corner that names platform and versions.
#pragma once
#include "floor/widget/Label.h"

struct CVersionText : Label {
  CVersionText() : Label("", 16) { anchor = BottomLeft; }
  CVersionText& showVersionInfo(int gameid = 0);  // with a game's own versions, when it is offered
};
