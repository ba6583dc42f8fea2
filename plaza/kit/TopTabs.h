// A row of tabs over the content of a page; exactly one is on.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "floor/widget/Sprite.h"

struct TopTabs : Sprite {
  // Each tab's picture is named by its tag: of "ui/system_tab_", ui/system_tab_1_0 is off and ui/system_tab_1_1 is on.
  TopTabs(const std::string& pictures, std::vector<int> tags, int chosen, std::function<void(int tag)> changed);
};
