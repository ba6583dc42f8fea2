#include "plaza/lobby/view/DistributeLayer.h"

#include <cstdio>

#include "floor/widget/Button.h"
#include "floor/widget/Sprite.h"
#include "plaza/lobby/view/ClockDigits.h"

static std::string clockText(int seconds) {
  char text[16];
  std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60, seconds % 60);
  return text;
}

DistributeLayer::DistributeLayer(std::function<void()> leave)
    : Dialog({.frame = "ui/panel_wait_table", .at = {667, 360}, .close = {}, .back = BackKey::Swallowed}),
      m_txtTimeNum(add<Digits>(at(667, 215).above(1), ClockDigits, clockText(0))) {
  add<Sprite>(at(667, 440), "ui/wait_table");
  add<Button>(at(667, 110).tagged(BT_LEAVE), "ui/bt_leave", std::move(leave));
  every(1, [this] { m_txtTimeNum.text = clockText(++_timeCount); });
}
