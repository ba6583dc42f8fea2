/*
 * Turns the number typed into one field into a signed amount for the callback, with the sign taken
 * from the button.
 */
#include "plaza/club/view/CTeaHouseCalculateDlg.h"

#include "floor/widget/Button.h"
#include "plaza/kit/Fields.h"

CTeaHouseCalculateDlg::CTeaHouseCalculateDlg(Reply<int64_t> chosen, const char* title, Buttons buttons)
    : Dialog({.frame = "ui/panel_small", .title = title, .entrance = Entrance::Grow}) {
  auto& amount = frame.add<NumberField>(at(320, 236), NumberField::Limits{}, "", 10u, 280.);
  amount.stepsFromEmpty = false;
  auto addButton = [&](double x, int buttonTag, const char* picture, int sign) {
    frame.add<Button>(at(x, 92).tagged(buttonTag), picture, [&amount, chosen, sign] {
      // An empty field and 0 both send nothing. A typed 50 becomes -50 with BT_TAKE and 50 with
      // BT_SAVE or BT_CONFIRM.
      if (int64_t count = amount.written().value_or(0)) chosen(sign * count);
    });
  };
  if (buttons == Confirm) {
    addButton(320, BT_CONFIRM, "bt_query_confirm", 1);
  } else {
    addButton(180, BT_TAKE, "club/bt_take", -1);
    addButton(460, BT_SAVE, "club/bt_put", 1);
  }
}
