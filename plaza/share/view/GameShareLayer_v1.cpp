/*
 * Builds a card with the player's picture, name and score and shares it through GameShareLayer.
 * The card stays hidden until a channel is chosen; then the pose refreshes the player, shows the
 * card and runs the game's own pose.
 */
#include "plaza/share/view/GameShareLayer_v1.h"

#include "client/Text.h"
#include "client/df.h"
#include "floor/widget/Button.h"

static constexpr Strip Won{"Battle/Score/num_win", {32, 44}, '.'}, Lost{"Battle/Score/num_lose", {32, 44}, '.'};

// The sign is dropped because the choice of strip shows it: -12345 gives ".12/345", drawn with
// Lost.
std::string formatScore(int64_t score) { return "." + funex::formatNumberThousands(std::abs(score), "/"); }

GameShareLayer_v1::GameShareLayer_v1(Player own, ScreenShare share) : own_(std::move(own)), share_(std::move(share)) {
  size = Screen;
  share_.scale = 1;
  card_.add<Sprite>(Middle, "ui/lobby");
  card_.add<Sprite>(at(770, 470), "ui/panel_small");
  card_.add<Sprite>(at(260, 380), "ui/match_egret_win");
  addShareFoot(card_, df::SHARE_BOTTOM_RES);
  card_.add<Button>(Middle.above(2), Screen, [this] { showCard(false); });
  showCard(false);
}

void GameShareLayer_v1::show() {
  // Only the copy gets the wrapped pose; share_ keeps the game's own, so a second show does not
  // wrap it twice.
  auto share = share_;
  share.pose = bind([this] {
    updateUserInfo();
    showCard(true);
    share_.pose();
  });
  add<GameShareLayer>(*this, share);
}

void GameShareLayer_v1::updateUserInfo() {
  static constexpr double Stencil = 160, OwnPictureInset = 24, FaceInset = 5;
  auto* player = own_();
  if (!player || player->wChairID == df::INVALID_CHAIR) return;
  // The head is 160 less twice the inset: 112 for a custom picture, otherwise 150.
  double inset = HeadControl.getHeadPath(*player).custom ? OwnPictureInset : FaceInset;
  head_.clear();
  head_.add<HeadImage>(at(0, 0), *player, Stencil - 2 * inset, HeadImage::Round);
  name_.text = cutToWidth(player->szNickName, 340, name_.points);
}

void GameShareLayer_v1::updateUserScore(int64_t score) {
  score_.clear();
  if (score) score_.add<Digits>(at(0, 0, Left), score > 0 ? Won : Lost, formatScore(score));
}
