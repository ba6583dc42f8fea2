// Boxes in a row over the content of a page; exactly one is on.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "widget/Sprite.h"

struct TopTab {
  int tag;
  std::string picture;  // "ui/system_tab_1": _0 is off, _1 is on
};

struct TopTabs : Sprite {
  TopTabs(std::vector<TopTab>, int chosen, std::function<void(int tag)> changed);
};
