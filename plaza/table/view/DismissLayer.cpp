#include "plaza/table/view/DismissLayer.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "plaza/lobby/view/ClockDigits.h"
#include "plaza/media/view/HeadImage.h"

StartDismissLayer::StartDismissLayer(Reply<> launch)
    : Dialog({.frame = "ui/panel_small", .title = "ui/dialog_vote", .close = {}}) {
  frame.add<Label>(at(320, 262), "是否确定发起解散房间的投票？", 32, StrongInk).strong();
  frame.add<Label>(at(320, 202), "需全部玩家同意，才能成功解散房间。", 24, CaptionInk);
  frame.add<Button>(at(180, 90).tagged(BT_CANCEL), "bt_query_cancel", [this] { close(); });
  frame.add<Button>(at(460, 90).tagged(BT_CONFIRM), "bt_query_confirm", [this, launch] {
    if (close()) launch();
  });
}

static constexpr const char* Marks[] = {"ui/vote_wait", "ui/vote_agree", "ui/vote_reject"};  // by DismissVote
static constexpr double MiddleX = 390, Foot = 97, ListTop = 467, ListHeight = 288, FailureStays = 3;

// The vote has no close button. The back key goes to the game, which asks whether to leave.
DismissLayer::DismissLayer(const Vote& vote, const DismissStates& states, Reply<bool> answer)
    : Dialog({.frame = "ui/vote_panel", .title = "ui/dialog_vote", .at = {667, 365}, .close = {}, .back = BackKey::ToPage}),
      needed_(vote.notice.wNeedAgreeCount),
      ownChair_(vote.ownChair),
      buttons_(frame.add<Node>()),
      clock_(frame.add<Sprite>(at(MiddleX, Foot), "ui/vote_clock")) {
  double pitch = ListHeight / std::max(3., double(vote.players.size()));
  for (auto& player : vote.players) addRow(player, ListTop - pitch * (double(marks_.size()) + .5), pitch + 4);
  buttons_.add<Button>(at(MiddleX - 195, Foot).tagged(BT_REJECT), "ui/bt_reject", [answer] { answer(false); });
  buttons_.add<Button>(at(MiddleX + 195, Foot).tagged(BT_AGREE), "ui/bt_agree", [answer] { answer(true); });
  addCountdown(std::max(vote.notice.wResidueTime - 2, 1));  // it ends before the server's does
  setAgreeDismiss(states);
}

void DismissLayer::addRow(const ClientUserItem& player, double y, double height) {
  auto& row = frame.add<Sprite>(at(MiddleX, y), Picture("ui/row"), Size{680, height}, PlateCaps);
  row.add<HeadImage>(at(60, height / 2), player, std::min(60., height - 26));
  row.add<Label>(at(114, height / 2, Left), cutToWidth(player.szNickName, 390, 30), 30, StrongInk).strong();
  marks_.push_back(&row.add<Sprite>(at(588, height / 2), Marks[df::USER_DISMISS_WAIT]));
}

// The first number comes after one second, and the last one, 0, is shown for one second.
void DismissLayer::addCountdown(int seconds) {
  auto& number = clock_.add<Digits>(at(clock_.middle()), ClockDigits);
  countdown_.start(seconds + 1, [this, &number, seconds](int left) {
    clock_.visible = left > 0 && left <= seconds;
    number.text = std::to_string(std::max(left - 1, 0));
    fitWidth(number, clock_.width() - 16);
  });
}

void DismissLayer::setAgreeDismiss(const DismissStates& states) {
  auto mayAgree = std::ssize(marks_);
  for (auto [chair, state] : states) {
    if (chair >= marks_.size()) continue;
    marks_[chair]->picture = Marks[state];
    mayAgree -= state == df::USER_DISMISS_REJECT;
  }
  if (states.contains(ownChair_)) buttons_.visible = false;
  if (mayAgree < needed_) fail();  // only the server reports a success
}

void DismissLayer::fail() {
  if (std::exchange(failed_, true)) return;
  countdown_.stop();
  clock_.visible = buttons_.visible = false;
  frame.add<Sprite>(at(MiddleX, Foot), "ui/vote_failed");
  after(FailureStays, [this] { close(); });
}
