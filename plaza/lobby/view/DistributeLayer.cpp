#include "plaza/lobby/view/DistributeLayer.h"

#include "floor/stage/Countdown.h"
#include "floor/widget/Button.h"
#include "floor/widget/Sprite.h"
#include "plaza/lobby/view/ClockDigits.h"

DistributeLayer::DistributeLayer(std::function<void()> leave)
    : Dialog({.frame = "ui/panel_wait_table", .at = {667, 360}, .close = {}, .back = BackKey::Swallowed}),
      m_txtTimeNum(add<Digits>(at(667, 215).above(1), ClockDigits, minutesAndSeconds(0))) {
  add<Sprite>(at(667, 440), "ui/wait_table");
  add<Button>(at(667, 110).tagged(BT_LEAVE), "ui/bt_leave", std::move(leave));
  every(1, [this] { m_txtTimeNum.text = minutesAndSeconds(++_timeCount); });
}
