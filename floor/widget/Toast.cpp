/*
 * Shows one message strip at a time. showToast cuts the text to the screen's width, sends the
 * previous strip away and runs the new one through a chain of actions that ends in its removal.
 */
#include "floor/widget/Toast.h"

#include "floor/draw/Font.h"
#include "floor/stage/Stage.h"
#include "floor/widget/Label.h"
#include "floor/widget/Modal.h"
#include "floor/widget/Sprite.h"

static std::string fitting(const std::string& text, double points, double width) {
  if (textWidth(text, points) <= width) return text;
  double room = width - textWidth("...", points), line = 0;
  std::size_t kept = 0;
  for (std::string_view rest = text; line <= room;) {
    // kept ends before the sign about to be measured, so the one that overflows is left out: with
    // room 100 and advances of 40, two signs stay.
    kept = text.size() - rest.size();
    char32_t sign = nextSign(rest);
    line = sign == '\n' ? 0 : line + Font::the().advance(sign, false) * points;
  }
  return text.substr(0, kept) + "...";
}

void showToast(Node* context, std::string message, double seconds, Colour colour) {
  if (!context) context = Stage::the().scene();
  if (!context || message.empty() || seconds < 1) return;
  static Reply<> makeRoom;  // removes the previous toast: two at one place cannot be read
  makeRoom();
  auto& strip = context->add<Sprite>(at(667, 57).above(Layers::Toast), "game_horn_bg", Size{Screen.w, 62});
  strip.add<Label>(at(667, 34), fitting(message, 32, Screen.w), 32, colour);
  strip.opacity = 0;
  strip.run(fadeIn(.5), wait(seconds), moveBy({0, -60}, .3), removeSelf());
  makeRoom = strip.bind([&strip] {
    // Otherwise the old chain would go on beside the fade.
    strip.stopActions();
    strip.run(fadeOut(.2), removeSelf());
  });
}
