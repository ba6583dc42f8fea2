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
  double x = 0;
  for (char sign : text) {
    p.picture(row.cell(sign - strip.first, strip.cell), {x, 0, strip.cell.w, strip.cell.h});
    x += strip.cell.w;
  }
}
