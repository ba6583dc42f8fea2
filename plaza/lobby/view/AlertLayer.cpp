#include "plaza/lobby/view/AlertLayer.h"

#include "client/Profile.h"
#include "floor/widget/Label.h"
#include "plaza/lobby/view/PageHead.h"

MessageBoard::MessageBoard(const char* title, const std::string& text) : Sprite("query_bg_def") {
  addDialogTitle(*this, title);
  add<Label>(at(width() / 2, height() - 190), text, 26, Ink).boxed({570, 180});
}

void MessageBoard::ask(std::function<void()> confirm, std::function<void()> cancel) {
  double aside = appdf.platform == Platform::Android ? width() / 4 : -width() / 4;
  add<Button>(at(width() / 2 + aside, 85).tagged(BT_CONFIRM), "bt_query_confirm", std::move(confirm));
  add<Button>(at(width() / 2 - aside, 85).tagged(BT_CLOSE), "bt_query_cancel", std::move(cancel));
}

AlertLayer::AlertLayer(const std::string& tip, Reply<> confirm, Reply<> cancel)
    : confirm_(std::move(confirm)), cancel_(std::move(cancel)) {
  auto& board = add<MessageBoard>(Middle, "title_system", tip);
  if (confirm_ && cancel_)
    board.ask([this] { press(confirm_); }, [this] { press(cancel_); });
  else
    board.add<Button>(at(board.width() / 2, 85).tagged(confirm_ ? BT_CONFIRM : BT_CLOSE), "bt_query_confirm",
                      [this] { press(confirm_ ? confirm_ : cancel_); });
}

void AlertLayer::press(const Reply<>& answer) {
  if (m_bDismiss) return;
  m_bDismiss = true;
  run(wait(.1), removeSelf());
  answer();
}
