// Places, sizes and colours. Doubles everywhere: no suffixes, no narrowing.
#pragma once
#include <cstdint>

struct Point {
  double x = 0, y = 0;
  bool operator==(const Point&) const = default;
};
struct Size {
  double w = 0, h = 0;
  bool operator==(const Size&) const = default;
};
struct Rect {
  double x = 0, y = 0, w = 0, h = 0;
  constexpr bool holds(Point p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
  bool operator==(const Rect&) const = default;
};
struct Colour {
  uint8_t r = 255, g = 255, b = 255, a = 255;
  bool operator==(const Colour&) const = default;
};

constexpr Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
constexpr Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
constexpr Point operator*(Point a, double k) { return {a.x * k, a.y * k}; }

inline constexpr Colour White{}, Red{255, 60, 50, 255};
inline constexpr Colour Ink{53, 80, 74, 255}, StrongInk{36, 79, 71, 255};  // on paper
inline constexpr Colour CaptionInk{138, 106, 52, 255}, HintInk{154, 156, 134, 255};
inline constexpr Colour AmberInk{91, 42, 10, 255};  // on amber buttons and markers
inline constexpr Colour PaperRule{217, 202, 160, 255}, LacquerRule{154, 138, 82, 255};
inline constexpr Colour LightText{255, 247, 223, 255}, GoldText{255, 223, 147, 255};  // on lacquer and scenery
inline constexpr Size Screen{1334, 750};
inline constexpr Point Centre{.5, .5}, Left{0, .5}, Right{1, .5}, Top{.5, 1}, Bottom{.5, 0};
inline constexpr Point BottomLeft{0, 0}, BottomRight{1, 0}, TopLeft{0, 1}, TopRight{1, 1};

// A child's position in its parent: the first argument of every add().
struct Place {
  Point pos, anchor = Centre;
  int tag = -1, z = 0;
  constexpr Place tagged(int t) const {
    Place p = *this;
    p.tag = t;
    return p;
  }
  constexpr Place above(int order) const {
    Place p = *this;
    p.z = order;
    return p;
  }
};
constexpr Place at(double x, double y, Point anchor = Centre) { return {{x, y}, anchor}; }
constexpr Place at(Point p, Point anchor = Centre) { return {p, anchor}; }
inline constexpr Place Middle = at(667, 375);
