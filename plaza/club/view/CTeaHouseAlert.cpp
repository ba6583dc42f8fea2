/*
 * Shows a text fitted into a box above a single button that closes the dialog and then reports the
 * confirmation.
 */
#include "plaza/club/view/CTeaHouseAlert.h"

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"

CTeaHouseAlert::CTeaHouseAlert(const std::string& text)
    : Dialog({.frame = "ui/panel_small", .title = "title_teahouse_alert", .entrance = Entrance::Grow, .exit = Exit::Linger}) {
  fitHeight(frame.add<Label>(at(frame.width() / 2, 236), text, 24, Ink).boxed({460, 0}), 170);
  frame.add<Button>(at(frame.width() / 2, 85).tagged(BT_CONFIRM), "bt_query_confirm", [this] {
    // A tap for which close() returns false confirms nothing.
    if (close()) confirm_();
  });
}

CTeaHouseAlert& CTeaHouseAlert::setConfirmListener(Reply<> confirm) {
  confirm_ = std::move(confirm);
  return *this;
}
