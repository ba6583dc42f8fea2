#include "plaza/lobby/view/PopWaitEx.h"

#include "floor/widget/Button.h"

static constexpr const char* Dots[] = {"", ".", "..", "..."};

PopWaitEx::PopWaitEx(bool dimmed, std::function<void()> cancel) : PopWait(dimmed) {
  btClose_ = &add<Button>(at(frame_.pos + frame_.middle()), "General/bt_close", std::move(cancel));
  btClose_->tag = BT_CLOSE;
  btClose_->visible = false;
  _txtMessage.anchor = Left;
  show(_txtMessage.text);
  every(.5, [this] {
    _txtMessage.text = _szMessage + Dots[_dotIndex];
    _dotIndex = (_dotIndex + 1) % 4;
  });
}

PopWaitEx& PopWaitEx::show(const std::string& message) {
  _dotIndex = 0;
  _txtMessage.text = _szMessage = message;
  _txtMessage.pos.x = 667 - _txtMessage.width() / 2;  // on the message alone: the dots grow to the right
  return *this;
}

void PopWaitEx::hideCloseButton() {
  reveal_.stop();
  btClose_->visible = false;
}
void PopWaitEx::showCloseButton(double delay) {
  hideCloseButton();
  if (delay <= 0)
    btClose_->visible = true;
  else
    reveal_.after(delay, [this] { btClose_->visible = true; });
}
