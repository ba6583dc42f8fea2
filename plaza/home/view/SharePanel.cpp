#include "plaza/home/view/SharePanel.h"

#include "client/df.h"
#include "floor/store/Files.h"
#include "floor/widget/Button.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/Toast.h"
#include "plaza/share/ShareHelp.h"

SharePanel::SharePanel(std::function<void()> shared) : shared_(std::move(shared)) {
  visible = false;
  auto& card = add<Sprite>(Middle, "ui/panel_small");
  card.add<Sprite>(at(320, 388), "ui/dialog_share");
  card.add<Button>(at(190, 210).tagged(BT_SESSION), "ui/share_friends", [this] { onShareScore(ShareHelp::Friends); });
  card.add<Button>(at(450, 210).tagged(BT_TIMELINE), "ui/share_moments", [this] { onShareScore(ShareHelp::Moments); });
  card.add<Button>(at(618, 378).tagged(BT_SHAREBACK), "General/bt_close", [this] { visible = false; });
  card.add<Sprite>(at(320, 80), "ui/share_hint");
}

void SharePanel::onShareScore(int type) {
  visible = false;
  auto picture = findFile(df::anyOf(df::SHARE_RES, "share_image.png"));
  Reply<std::string> result = bind([=, this](const std::string& text) { shareResult(type, text); });
  if (!ShareHelp::shareBmpByWeChat(type, picture, result)) showToast(nullptr, "分享调用失败");
}

void SharePanel::shareResult(int type, const std::string& result) {
  if (result != "succeed") return showToast(nullptr, result.empty() || result == "fail" ? "分享失败！" : result);
  showToast(nullptr, "分享成功！");
  if (type == ShareHelp::Moments) shared_();
}
