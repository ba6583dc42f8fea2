#include "plaza/home/view/SharePanel.h"

#include "client/df.h"
#include "floor/widget/Button.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/Toast.h"

SharePanel::SharePanel(std::function<void()> shared)
    : Dialog({.frame = "ui/panel_small", .title = "ui/dialog_share", .close = BT_SHAREBACK, .outsideCloses = true}),
      shared_(std::move(shared)) {
  visible = false;
  frame.add<Button>(at(190, 210).tagged(BT_SESSION), "ui/share_friends", [this] { onShareScore(ShareHelp::Friends); });
  frame.add<Button>(at(450, 210).tagged(BT_TIMELINE), "ui/share_moments", [this] { onShareScore(ShareHelp::Moments); });
  frame.add<Sprite>(at(320, 80), "ui/share_hint");
}

void SharePanel::onShareScore(ShareHelp::Channel channel) {
  visible = false;
  auto shareResult = [=, this](const Value& outcome) {
    showToast(nullptr, ShareHelp::outcomeText(outcome));
    if (ShareHelp::succeeded(outcome) && channel == ShareHelp::Moments) shared_();
  };
  if (!ShareHelp::shareBmpByWeChat(channel, df::anyOf(df::SHARE_RES, "share_image.png"), bind(shareResult), ShareHelp::AskReward))
    ShareHelp::tellCallFailed();
}
