#include "plaza/lobby/view/AlertLayer.h"

#include "client/Profile.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"

MessageBoard::MessageBoard(const char* title, const std::string& text)
    : Dialog({.frame = "query_bg_def", .title = title, .close = {}, .exit = Exit::Linger}) {
  fitHeight(frame.add<Label>(at(frame.width() / 2, frame.height() - 190), text, 26, Ink).boxed({570, 0}), 230);
}

void MessageBoard::addAnswers(std::function<void()> confirm, std::function<void()> cancel) {
  double middle = frame.width() / 2, aside = appdf.platform == Platform::Android ? middle / 2 : -middle / 2;
  frame.add<Button>(at(middle + aside, 85).tagged(BT_CONFIRM), "bt_query_confirm", std::move(confirm));
  frame.add<Button>(at(middle - aside, 85).tagged(BT_CLOSE), "bt_query_cancel", std::move(cancel));
}

AlertLayer::AlertLayer(const std::string& tip, Reply<> confirm, Reply<> cancel)
    : MessageBoard("title_system", tip), confirm_(std::move(confirm)), cancel_(std::move(cancel)) {
  if (confirm_ && cancel_) {
    addAnswers([this] { press(confirm_); }, [this] { press(cancel_); });
    return;
  }
  if (confirm_) style.back = BackKey::Swallowed;
  frame.add<Button>(at(frame.width() / 2, 85).tagged(confirm_ ? BT_CONFIRM : BT_CLOSE), "bt_query_confirm",
                    [this] { press(confirm_ ? confirm_ : cancel_); });
}

void AlertLayer::press(const Reply<>& answer) {
  if (close()) answer();
}
