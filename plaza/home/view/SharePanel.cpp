#include "plaza/home/view/SharePanel.h"

#include "client/df.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/Toast.h"
#include "plaza/share/view/ChannelButton.h"

SharePanel::SharePanel(std::function<void()> shared)
    : Dialog({.frame = "ui/panel_small", .title = "ui/dialog_share", .close = BT_SHAREBACK, .outsideCloses = true}),
      shared_(std::move(shared)) {
  visible = false;
  frame.add<ChannelButton>(at(210, 220).tagged(BT_SESSION), ShareHelp::Friends, [this] { onShareScore(ShareHelp::Friends); });
  frame.add<ChannelButton>(at(430, 220).tagged(BT_TIMELINE), ShareHelp::Moments, [this] { onShareScore(ShareHelp::Moments); });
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
