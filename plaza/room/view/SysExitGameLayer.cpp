/*
 * Asks whether to leave the game, and calls leave_ once at most. Cancelling only hides the frame,
 * and outside() shows it again.
 */
#include "plaza/room/view/SysExitGameLayer.h"

#include "client/Profile.h"
#include "widget/Button.h"
#include "widget/Label.h"
#include "widget/Sprite.h"

SysExitGameLayer::SysExitGameLayer(const std::string& text, std::function<void()> leave)
    : Modal(0), leave_(std::move(leave)), frame_(add<Sprite>(Middle, "query_bg_def")) {
  double middle = frame_.width() / 2, aside = frame_.width() / 4;
  // With a frame 600 wide, confirm is at 450 on Android and at 150 elsewhere, and cancel takes the
  // other place.
  if (appdf.platform != Platform::Android) aside = -aside;  // each phone's own habit
  frame_.add<Sprite>(at(middle, frame_.height() - 12), "ui/dialog_message");
  frame_.add<Label>(at(middle, frame_.height() - 190), text, 26, Ink).boxed({570, 180});
  frame_.add<Button>(at(middle + aside, 85).tagged(BT_CONFIRM), "bt_query_confirm", [this] { confirm(); });
  frame_.add<Button>(at(middle - aside, 85).tagged(BT_CLOSE), "bt_query_cancel", [this] {
    if (!m_bDismiss) frame_.visible = false;
  });
}

void SysExitGameLayer::confirm() {
  // The layer stays for another tenth of a second, in which a second tap must not leave again.
  if (std::exchange(m_bDismiss, true)) return;
  run(wait(.1), removeSelf());
  leave_();
}

void SysExitGameLayer::outside() { frame_.visible = true; }
