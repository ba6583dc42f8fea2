#include "floor/widget/Label.h"

#include "floor/draw/Font.h"
#include "floor/draw/Painter.h"

Label& Label::boxed(Size s, Point align) {
  size = s;
  align_ = align;
  return *this;
}
Label& Label::outlined(int width) {
  outline = width;
  return *this;
}
Label& Label::strong() {
  bold = true;
  return *this;
}

Size Label::natural() const { return textSize(text, points, bold, size.w); }

void Label::draw(Painter& p) const {
  Size s = box();
  p.text(text, {points, colour, bold, outline, outlineColour}, {0, 0, s.w, s.h}, align_, size.w > 0);
}

void Digits::draw(Painter& p) const {
  Picture row(strip.picture);
  auto [w, h] = strip.cell;
  double x = 0;
  for (char sign : text) {
    if (sign == '-' && sign < strip.first)  // the strip has none: one column of the 1's stem, stretched, is a dash in its ink
      p.picture(row.cell(int(('1' - strip.first + .5) * w), {1, h}), {x + .15 * w, .4 * h, .7 * w, .15 * h});
    else
      p.picture(row.cell(sign - strip.first, strip.cell), {x, 0, w, h});
    x += w;
  }
}
