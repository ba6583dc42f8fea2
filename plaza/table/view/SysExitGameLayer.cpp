#include "plaza/table/view/SysExitGameLayer.h"

SysExitGameLayer::SysExitGameLayer(const std::string& text, std::function<void()> leave)
    : Modal(0), board_(add<MessageBoard>(Middle, "ui/dialog_message", text)) {
  auto confirm = [=, this] {
    if (std::exchange(m_bDismiss, true)) return;
    run(wait(.1), removeSelf());
    leave();
  };
  board_.ask(confirm, [this] { board_.visible = m_bDismiss; });
}
