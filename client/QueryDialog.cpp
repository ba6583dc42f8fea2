#include "client/QueryDialog.h"

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

static constexpr Point Above{0, Screen.h};

QueryDialog::QueryDialog(std::string message, Reply<bool> answer, Mode mode, double points)
    : Modal(0), answer_(std::move(answer)) {
  auto& frame = add<Sprite>(Middle.tagged(DG_QUERY_EXIT), "query_bg_def");
  frame.add<Sprite>(at(frame.width() / 2, frame.height() - 12), "title_system");

  double middle = frame.width() / 2, aside = mode == Both ? frame.width() / 4 : 0;
  if (mode != CancelAlone)
    frame.add<Button>(at(middle + aside, 85).tagged(BT_CONFIRM), "bt_query_confirm", [this] { close(true); });
  if (mode != ConfirmAlone)
    frame.add<Button>(at(middle - aside, 85).tagged(BT_CANCEL), "bt_query_cancel", [this] { close(false); });
  frame.add<Label>(at(middle, frame.height() - 190), message, points, Ink).boxed({600, 270});

  pos = Above;
  run(moveTo({0, 0}, .3));
}

void QueryDialog::close(bool yes) {
  if (dismissing_) return;
  dismiss();
  answer_(yes);
}
void QueryDialog::outside() {
  if (canTouchOutside && !dismissing_) dismiss();
}
void QueryDialog::dismiss() {
  dismissing_ = true;
  stopActions();
  run(moveTo(Above, .3), removeSelf());
}
