// The log-on page's marquee: one notice after the other falls through a narrow window.
#pragma once
#include <string>
#include <vector>

#include "floor/widget/Sprite.h"

struct Label;

class TopInfoView : public Sprite {
 public:
  static constexpr double Pass = 3;  // seconds

  TopInfoView();
  void onChangeNotify(const std::string& msg);  // shown at once; the others go on behind it

  std::vector<std::string> _Infotips;

 private:
  std::size_t _tipIndex = 0;
  Label* label_;
};
