#include "plaza/home/view/SharePanel.h"

#include "client/df.h"
#include "floor/widget/Button.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/Toast.h"

SharePanel::SharePanel(std::function<void()> shared) : shared_(std::move(shared)) {
  visible = false;
  auto& card = add<Sprite>(Middle, "ui/panel_small");
  card.add<Sprite>(at(320, 388), "ui/dialog_share");
  card.add<Button>(at(190, 210).tagged(BT_SESSION), "ui/share_friends", [this] { onShareScore(ShareHelp::Friends); });
  card.add<Button>(at(450, 210).tagged(BT_TIMELINE), "ui/share_moments", [this] { onShareScore(ShareHelp::Moments); });
  card.add<Button>(at(618, 378).tagged(BT_SHAREBACK), "General/bt_close", [this] { visible = false; });
  card.add<Sprite>(at(320, 80), "ui/share_hint");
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
