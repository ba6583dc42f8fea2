/*
 * Builds a message over an undimmed table: confirming closes it and then leaves, the other answer
 * only hides its frame.
 */
#include "plaza/table/view/SysExitGameLayer.h"

SysExitGameLayer::SysExitGameLayer(const std::string& text, std::function<void()> leave)
    : MessageBoard("ui/dialog_message", text) {
  dim = 0;
  z = Layers::OverDialogs;
  auto confirm = [=, this] {
    if (close()) leave();
  };
  addAnswers(confirm, [this] { frame.visible = false; });
}
