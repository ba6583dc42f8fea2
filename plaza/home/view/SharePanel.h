// Shares the game with a friend, or on Moments.
#pragma once
#include "client/Dialog.h"
#include "plaza/share/ShareHelp.h"

class SharePanel : public Dialog {
 public:
  enum { BT_SESSION = 23, BT_TIMELINE = 24, BT_SHAREBACK = 25 };
  explicit SharePanel(std::function<void()> shared);  // called after a share on Moments, which is rewarded once a day

 private:
  void dismiss() override { visible = false; }  // only hidden, so that it still gets the share's outcome
  void onShareScore(ShareHelp::Channel);
  std::function<void()> shared_;
};
