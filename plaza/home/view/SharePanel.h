// Shows the game to friends, or to everybody one knows.
#pragma once
#include "floor/widget/Modal.h"

class SharePanel : public Modal {
 public:
  enum { BT_SESSION = 23, BT_TIMELINE = 24, BT_SHAREBACK = 25 };
  explicit SharePanel(std::function<void()> shared);  // with everybody: that counts once a day

 private:
  void outside() override { visible = false; }
  void onShareScore(int type);
  void shareResult(int type, const std::string& result);
  std::function<void()> shared_;
};
