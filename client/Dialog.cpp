#include "client/Dialog.h"

#include <cmath>

#include "floor/widget/Button.h"

static constexpr Point AboveScreen{0, Screen.h};
static constexpr double SlideTime = .3, GrowTime = .15, FadeTime = .15, LingerTime = .1;

void addDialogTitle(Node& frame, const Picture& title) { frame.add<Sprite>(at(frame.width() / 2, frame.height() - 12), title); }

Dialog::Dialog(const DialogStyle& wanted) : Modal(wanted.dim), style(wanted), frame(add<Sprite>(at(style.at), style.frame)) {
  z = style.layer;
  if (!style.frame) frame.size = Screen;
  if (style.title) addDialogTitle(frame, style.title);
  if (!style.close || !style.frame) return;
  auto corner = at(frame.width() - 30, frame.height() - 30).tagged(*style.close).above(1);
  frame.add<Button>(corner, "General/bt_close", [this] { dismiss(); });
}

void Dialog::entered() {
  anchor = BottomLeft;
  pos = parent()->size == Screen ? Point{} : parent()->toLocal({0, 0});  // it covers the screen from a small parent too
  takeKeyboard();
  auto arrive = call([this] { opened(); });
  switch (style.entrance) {
    case Entrance::AtOnce:
      return frame.run(std::move(arrive));
    case Entrance::Slide:
      frame.pos = style.at + AboveScreen;
      return frame.run(moveTo(style.at, SlideTime), std::move(arrive));
    case Entrance::Grow:
      frame.scale = {.1, .1};
      return frame.run(scaleTo(1, GrowTime), std::move(arrive));
    case Entrance::Fade:
      dim = 0;
      auto darken = [this](double part) { dim = int(std::lround(style.dim * part)); };
      return frame.run(change(FadeTime, darken), std::move(arrive));
  }
}

bool Dialog::close() {
  if (std::exchange(closing_, true)) return false;
  add<Button>(Middle.above(Layers::Toast), Screen, nullptr);  // while it leaves, none of its buttons can be pressed
  frame.stopActions();
  switch (style.exit) {
    case Exit::AtOnce:
      remove();
      break;
    case Exit::Slide:
      frame.run(moveTo(style.at + AboveScreen, SlideTime), call([this] { remove(); }));
      break;
    case Exit::Linger:
      after(LingerTime, [this] { remove(); });
  }
  closeListener_();
  return true;
}

Dialog& Dialog::setCloseListener(Reply<> listener) {
  closeListener_ = std::move(listener);
  return *this;
}

bool Dialog::keyBack() {
  if (style.back == BackKey::Closes && !closing_) dismiss();
  return style.back != BackKey::ToPage;
}

void Dialog::outside() {
  if (style.outsideCloses) dismiss();
}
