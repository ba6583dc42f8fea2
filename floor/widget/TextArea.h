// A field of several lines. The text wraps at its width; line feeds, typed or pasted, are left out.
#pragma once
#include "floor/widget/TextField.h"

struct TextArea : TextField {
  using TextField::TextField;

 protected:
  void draw(Painter&) const override;
  Point placeOf(std::size_t shownBytes) const override;

 private:
  Rect textBox() const;
  Point inText(std::size_t shownBytes) const;
};
