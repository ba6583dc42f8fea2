// What the overlay of a match shows in one of its states. A sheet is as large as the screen and brings its own scenery.
#pragma once
#include "plaza/match/view/MatchLook.h"

class MatchSheet : public Node {
 public:
  explicit MatchSheet(const char* scenery) {
    size = Screen;
    anchor = BottomLeft;
    z = -1;  // under the match's title
    add<Sprite>(Middle, scenery);
  }
  void showRank(int rank) {
    if (m_wRankNum) m_wRankNum->text = std::to_string(rank);
  }

 protected:
  CImageText* m_wRankNum = nullptr;  // none: the sheet shows no rank that can change
};
