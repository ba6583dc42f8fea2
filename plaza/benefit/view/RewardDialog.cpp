/*
 * Shows one prize over turning rays, or an error text when there is no usable prize. The buttons
 * and the marks for the shared picture sit in two nodes, and pose() shows one while it hides the
 * other. Sharing hands pose() over twice, once to prepare the picture and once to restore the
 * dialog.
 */
#include "plaza/benefit/view/RewardDialog.h"

#include "client/df.h"
#include "floor/stage/Stage.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "plaza/benefit/view/PrizeWheel.h"
#include "plaza/share/view/GameShareLayer.h"

using benefit::Prize;

static constexpr Strip Amount{"reward/num_reward", {40, 58}, '/'};  // "/" draws the multiplication sign
static constexpr Point PrizePlace{667, 400};

RewardDialog::RewardDialog(const std::optional<Prize>& prize, Reply<> endCall)
    : Dialog({.entrance = Entrance::Grow, .back = BackKey::ToPage, .dim = 170}) {
  frame.add<Sprite>(at(PrizePlace), "reward/rays").run(forever(rotateBy(180, 4)));
  frame.add<Sprite>(at(667, 384), "reward/frame");
  frame.add<Sprite>(at(667, 566), "reward/congratulations");
  // The type becomes part of a picture name in addGoods(), so it is checked against Physical to
  // Medals first. No prize at all reads "未知错误！", a prize of another type "未知！".
  if (!prize || prize->type < Prize::Physical || prize->type > Prize::Medals)
    frame.add<Label>(at(667, 370), prize ? "未知！" : "未知错误！", 36, Ink);
  else
    prize->type == Prize::Physical ? addPhysical(*prize) : addGoods(*prize);

  buttons_ = &frame.add<Node>(at(0, 0));
  buttons_->add<Button>(at(517, 130).tagged(BT_SHARE), "reward/bt_share", [this] { onShare(); });
  buttons_->add<Button>(at(817, 130).tagged(BT_CONFIRM), "bt_query_confirm", [this, endCall] {
    // endCall runs only when close() returns true, so a press that closes nothing does not report
    // an end.
    if (close()) endCall();
  });
  marks_ = &frame.add<Node>(at(0, 0));
  marks_->add<Sprite>(at(Screen.w - 12, 12, BottomRight), "share_code");
  marks_->add<Sprite>(at(Screen.w - 12, Screen.h - 12, TopRight), "general_logo").scale = {.5, .5};
  pose(false);
}

void RewardDialog::addGoods(const Prize& prize) {
  frame.add<Sprite>(at(PrizePlace + Point{0, 10}), "reward/goods_" + std::to_string(prize.type));
  // The slash in front is drawn as the multiplication sign, so a count of 50 is passed as "/50".
  fitWidth(frame.add<Digits>(at(667, 284), Amount, "/" + std::to_string(prize.count)), 480);
}

void RewardDialog::addPhysical(const Prize& prize) {
  // The picture goes to 567, 390, left of the middle, because the count and the name start at x
  // 680.
  addPrizePicture(frame, at(PrizePlace - Point{100, 10}), "reward/luckyroll_obj_" + std::to_string(prize.index), 160);
  frame.add<Label>(at(680, 424, Left), prize.counted(), 32, Ink);
  frame.add<Label>(at(680, 372, Left), prize.name(), 38, StrongInk).strong();
  fitWidth(frame.add<Label>(at(667, 262), "请联系客服（微信" + df::ServiceWeChat + "）领取奖品", 22, CaptionInk), 520);
}

void RewardDialog::pose(bool forPicture) {
  buttons_->visible = !forPicture;
  marks_->visible = forPicture;
}

void RewardDialog::onShare() {
  // The file name carries the wall clock in whole seconds, so pictures shared in different seconds
  // get different names. Without the restore step the buttons would stay hidden and the dialog
  // could not be confirmed.
  shareScreen(*Stage::the().scene(), ShareHelp::Moments,
              {.file = "tmp_share_" + std::to_string(int64_t(Stage::the().wall())) + ".jpg",
               .scale = 1,
               .pose = bind([this] { pose(true); }),
               .restore = bind([this] { pose(false); })});
}
