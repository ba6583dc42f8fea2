// The line in the lobby's corner that names platform and versions.
#pragma once
#include "floor/widget/Label.h"

class CVersionText : public Label {
 public:
  CVersionText();
  CVersionText& showVersionInfo(int gameid = 0);  // with a game's own versions, when it is offered

 private:
  const std::string lobby_;  // read once: its file is long, and only start-up replaces it
};
