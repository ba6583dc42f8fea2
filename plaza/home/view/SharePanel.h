// Shows the game to friends, or to everybody one knows.
#pragma once
#include "client/Dialog.h"
#include "plaza/share/ShareHelp.h"

class SharePanel : public Dialog {
 public:
  enum { BT_SESSION = 23, BT_TIMELINE = 24, BT_SHAREBACK = 25 };
  explicit SharePanel(std::function<void()> shared);  // with everybody: that counts once a day

 private:
  void dismiss() override { visible = false; }  // it stays, to hear how a share has ended
  void onShareScore(ShareHelp::Channel);
  std::function<void()> shared_;
};
