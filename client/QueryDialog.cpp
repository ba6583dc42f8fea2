/*
 * Builds a question with one or two answer buttons. Whichever is pressed closes the dialog first,
 * and passes its answer on only if close() reports true.
 */
#include "client/QueryDialog.h"

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"

QueryDialog::QueryDialog(std::string message, Reply<bool> answer, Mode mode, double points)
    : Dialog({.frame = "query_bg_def",
              .title = "title_system",
              .close = {},
              .entrance = Entrance::Slide,
              .exit = Exit::Slide,
              .outsideCloses = true}) {
  auto answers = [&](bool yes) {
    return [=, this] {
      if (close()) answer(yes);
    };
  };
  // With both buttons each stands a quarter of the width from the middle: in a frame 800 wide, at
  // 600 and 200. A lone button stays in the middle.
  double middle = frame.width() / 2, aside = mode == Both ? frame.width() / 4 : 0;
  if (mode != CancelAlone) frame.add<Button>(at(middle + aside, 85).tagged(BT_CONFIRM), "bt_query_confirm", answers(true));
  if (mode != ConfirmAlone) frame.add<Button>(at(middle - aside, 85).tagged(BT_CANCEL), "bt_query_cancel", answers(false));
  fitHeight(frame.add<Label>(at(middle, frame.height() - 190), message, points, Ink).boxed({600, 0}), 220);
}

void QueryDialog::dismiss() {
  if (canTouchOutside) close();
}
