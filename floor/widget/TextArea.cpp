#include "floor/widget/TextArea.h"

#include <algorithm>

#include "floor/draw/Font.h"
#include "floor/draw/Painter.h"

static constexpr double Inset = 2;
static double wrapWidth(const TextArea& area) { return area.size.w - 2 * Inset - area.points; }  // a comma may hang past it

// From the text's top left corner: x to the right, y downwards to the middle of the line.
Point TextArea::inText(std::size_t bytes) const {
  std::string all = shown();
  std::string_view rest = all;
  for (double lines = .5, wide = 0;; ++lines) {
    std::string_view line = nextLine(rest, points, false, wrapWidth(*this), &wide);
    if (bytes < line.size() || rest.empty()) return {textWidth(line.substr(0, bytes), points), lines * Font::Line * points};
    bytes -= line.size();
  }
}

Rect TextArea::textBox() const {  // moved up so far that the caret stays in view
  double caretFoot = focused() ? inText(shownBeforeCaret()).y + Font::Line * points / 2 : 0;
  return {Inset, std::max(0., caretFoot - size.h), wrapWidth(*this), size.h};
}

Point TextArea::placeOf(std::size_t bytes) const {
  Point place = inText(bytes);
  return {Inset + place.x, textBox().y + size.h - place.y};
}

void TextArea::draw(Painter& p) const {
  std::string now = shown();
  if (now.empty() && !focused()) return p.text(hint, points * .9, HintInk, textBox(), TopLeft);
  p.text(now, points, colour, textBox(), TopLeft);
  drawCaret(p);
}
