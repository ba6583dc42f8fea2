#include "plaza/lobby/view/AlertLayer.h"

#include "client/Profile.h"
#include "widget/Button.h"
#include "widget/Label.h"
#include "widget/Sprite.h"

AlertLayer::AlertLayer(const std::string& tip, Reply<> confirm, Reply<> cancel)
    : confirm_(std::move(confirm)), cancel_(std::move(cancel)) {
  auto& frame = add<Sprite>(Middle, "query_bg_def");
  double middle = frame.width() / 2, aside = frame.width() / 4;
  frame.add<Sprite>(at(middle, frame.height() - 12), "title_system");
  frame.add<Label>(at(middle, frame.height() - 190), tip, 26, Ink).boxed({570, 180});

  auto button = [&](double x, int tag, const char* art, const Reply<>& answer) {
    frame.add<Button>(at(x, 85).tagged(tag), art, [this, &answer] { press(answer); });
  };
  if (confirm_ && cancel_) {
    if (appdf.platform != Platform::Android) aside = -aside;  // each phone's own habit
    button(middle + aside, BT_CONFIRM, "bt_query_confirm", confirm_);
    button(middle - aside, BT_CLOSE, "bt_query_cancel", cancel_);
  } else if (confirm_) {
    button(middle, BT_CONFIRM, "bt_query_confirm", confirm_);
  } else {
    button(middle, BT_CLOSE, "bt_query_confirm", cancel_);
  }
}

void AlertLayer::press(const Reply<>& answer) {
  if (m_bDismiss) return;
  m_bDismiss = true;
  run(wait(.1), removeSelf());
  answer();
}
