// The client's one font in two weights: measures text in stage units and renders glyphs at the window's scale.
#pragma once
#include <string>
#include <string_view>

#include "floor/base/Geometry.h"
#include "floor/base/Utf8.h"
#include "floor/draw/Atlas.h"

struct Glyph {
  Atlas::Slot slot;
  int left = 0, top = 0;  // offset of its bitmap from the pen on the base line
};

class Font {
 public:
  static Font& the();
  double advance(char32_t, bool bold);  // for a size of 1
  double advanceIn(const std::string& otherFont, char32_t);
  const Glyph& glyph(char32_t, double points, bool bold, int outline);
  void scale(double x, double y);  // pixels per unit; glyphs are rendered for this scale only

  static constexpr double Line = 1.4;  // distance of lines, for a size of 1
  static constexpr double Base = .38;  // from a line's middle down to its base line

 private:
  Font();
  struct Inside;
  Inside* in_;  // never freed: static destructors may still measure text
};

bool closesLine(char32_t);  // punctuation that must not begin a line
bool opensLine(char32_t);   // punctuation that must not end a line

double textWidth(std::string_view, double points, bool bold = false);  // its widest line

// Takes the next line that fits `width` (0: break at line feeds only). Chinese breaks anywhere, words stay whole.
std::string_view nextLine(std::string_view& rest, double points, bool bold, double width, double* measured);
Size textSize(std::string_view, double points, bool bold, double width);
