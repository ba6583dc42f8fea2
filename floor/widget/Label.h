// Text in the client's one font, and numbers out of a strip of equal cells.
#pragma once
#include <string>

#include "floor/draw/Picture.h"
#include "floor/stage/Node.h"

struct Label : Node {
  Label(std::string t, double points, Colour c = White) : text(std::move(t)), points(points), colour(c) {}
  std::string text;
  double points;
  Colour colour;
  bool bold = false;
  int outline = 0;  // over scenery; none on paper and lacquer
  Colour outlineColour{20, 70, 63, 255};
  Label& boxed(Size, Point align = Centre);  // wraps; a height of 0 grows with the text
  Label& outlined(int width = 4);
  Label& strong();

 protected:
  void draw(Painter&) const override;
  Size natural() const override;
  std::string_view reads() const override { return text; }
  Point align_ = Centre;
};

inline void fitWidth(Node& text, double most) {  // scales a long text down
  double fits = text.width() > most ? most / text.width() : 1;
  text.scale = {fits, fits};
}
inline void fitHeight(Node& picture, double most) {
  double fits = picture.height() > most ? most / picture.height() : 1;
  picture.scale = {fits, fits};
}

struct Strip {
  const char* picture;
  Size cell;
  char first;  // the character in the leftmost cell; the others follow in ASCII order
};
struct Digits : Node {
  Digits(const Strip& s, std::string t = {}) : text(std::move(t)), strip(s) {}
  std::string text;  // a character outside the strip is a gap, except the minus
  Strip strip;

 protected:
  void draw(Painter&) const override;
  Size natural() const override { return {strip.cell.w * double(text.size()), strip.cell.h}; }
  std::string_view reads() const override { return text; }
};
