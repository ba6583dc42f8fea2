// The client's one font in two weights: measures text in its own units and cuts glyphs for the window's scale.
#pragma once
#include <string_view>

#include "floor/base/Geometry.h"
#include "floor/draw/Atlas.h"

struct Glyph {
  Atlas::Slot slot;
  int left = 0, top = 0;  // of its pixels, from the pen on the base line
};

class Font {
 public:
  static Font& the();
  double advance(char32_t, bool bold);  // for a size of 1
  const Glyph& glyph(char32_t, double points, bool bold, int outline);
  void scale(double x, double y);  // pixels for one unit; glyphs are cut for these alone

  static constexpr double Line = 1.4;  // distance of lines, for a size of 1
  static constexpr double Base = .38;  // from a line's middle down to its base line

 private:
  Font();
  struct Inside;
  Inside* in_;  // lives as long as the process: text may be drawn while others end
};

char32_t nextSign(std::string_view& utf8);  // takes it off the front; broken bytes read as U+FFFD
std::string_view withoutLast(std::string_view utf8);
std::size_t signs(std::string_view utf8);

bool closesLine(char32_t);  // signs that never begin a line
bool opensLine(char32_t);   // and those that never end one

double textWidth(std::string_view, double points, bool bold = false);  // its widest line

// Lines of a text that must fit a width (0: only its own line ends). Chinese breaks anywhere, words stay whole.
std::string_view nextLine(std::string_view& rest, double points, bool bold, double width, double* measured);
Size textSize(std::string_view, double points, bool bold, double width);
