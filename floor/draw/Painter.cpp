#include "floor/draw/Painter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "floor/draw/Font.h"

Painter::Painter(Frame& into, Point scale) : frame_(into), scale_(scale) {
  frame_.corners.clear();
  frame_.runs.clear();
  Font::the().scale(scale.x, scale.y);
}

// To whole pixels; halves always to the same side, however the sums came about.
static double whole(double units, double scale) { return std::floor(units * scale + .5001) / scale; }

void Painter::tree(Node& node) {
  if (!node.visible || node.opacity <= 0) return;
  Look outer = look_;
  look_.at = outer.at * node.frame();
  look_.r *= node.tint.r / 255.;
  look_.g *= node.tint.g / 255.;
  look_.b *= node.tint.b / 255.;
  look_.a *= std::min(node.opacity, 255) / 255. * (node.tint.a / 255.);
  look_.grey |= node.grey;
  if (node.clips) {  // the box is not rotated, so two corners define it
    Size s = node.box();
    Point a = look_.at({0, 0}), b = look_.at({s.w, s.h});
    double left = std::max(std::min(a.x, b.x), look_.clip.x), low = std::max(std::min(a.y, b.y), look_.clip.y);
    double right = std::min(std::max(a.x, b.x), look_.clip.x + look_.clip.w);
    double high = std::min(std::max(a.y, b.y), look_.clip.y + look_.clip.h);
    look_.clip = {left, low, std::max(0., right - left), std::max(0., high - low)};
  }
  if (look_.clip.w > 0 && look_.clip.h > 0) {
    node.draw(*this);
    for (auto& c : node.sorted()) tree(*c);
  }
  look_ = outer;
}

// Cut against the clipping box, then laid down as triangles.
void Painter::polygon(int page, std::span<const Vertex> v, Colour colour) {
  double low[2] = {1e9, 1e9}, high[2] = {-1e9, -1e9};
  for (auto& p : v) {
    low[0] = std::min(low[0], p.x), high[0] = std::max(high[0], p.x);
    low[1] = std::min(low[1], p.y), high[1] = std::max(high[1], p.y);
  }
  if (high[0] <= 0 || high[1] <= 0 || low[0] >= Screen.w || low[1] >= Screen.h) return;
  const Rect& c = look_.clip;
  static std::vector<Vertex> cut, kept;  // keep their memory, so that a frame allocates nothing
  if (low[0] < c.x || low[1] < c.y || high[0] > c.x + c.w || high[1] > c.y + c.h) {
    double edges[4][3] = {{1, 0, c.x}, {-1, 0, -(c.x + c.w)}, {0, 1, c.y}, {0, -1, -(c.y + c.h)}};
    for (auto& e : edges) {
      kept.clear();
      for (std::size_t i = 0; i < v.size(); ++i) {
        const Vertex &a = v[i], &b = v[(i + 1) % v.size()];
        double in = e[0] * a.x + e[1] * a.y - e[2], next = e[0] * b.x + e[1] * b.y - e[2];
        if (in >= 0) kept.push_back(a);
        if ((in >= 0) != (next >= 0)) {
          double t = in / (in - next);
          auto mix = [t](double from, double to) { return from + (to - from) * t; };
          kept.push_back({mix(a.x, b.x), mix(a.y, b.y), mix(a.u, b.u), mix(a.v, b.v), mix(a.alpha, b.alpha)});
        }
      }
      std::swap(cut, kept);
      v = cut;
    }
    if (v.size() < 3) return;
  }
  auto shade = [&](double part) {
    double alpha = look_.a * colour.a / 255. * part;
    auto channel = [&](double light, double k) { return uint32_t(std::lround(light * k * alpha)); };
    return channel(colour.r, look_.r) | channel(colour.g, look_.g) << 8 | channel(colour.b, look_.b) << 16 |
           uint32_t(std::lround(alpha * 255)) << 24;
  };
  uint32_t full = shade(1);
  if (frame_.runs.empty() || frame_.runs.back().page != page) frame_.runs.push_back({page, frame_.corners.size()});
  auto corner = [&](const Vertex& p) {
    uint32_t rgba = p.alpha == 1 ? full : shade(p.alpha);
    frame_.corners.push_back({float(p.x), float(p.y), float(p.u), float(p.v), rgba, look_.grey ? 1.f : 0.f});
  };
  for (std::size_t i = 2; i < v.size(); ++i) {
    corner(v[0]);
    corner(v[i - 1]);
    corner(v[i]);
  }
}

// What is drawn pixel for pixel stands on whole pixels, or it blurs.
void Painter::quad(const Atlas::Slot& slot, Rect on, Rect from, Colour colour, bool crisp) {
  if (slot.page < 0 || on.w == 0 || on.h == 0) return;
  Vertex v[4];
  double u0 = slot.x + from.x, v1 = slot.y + from.y, u1 = u0 + from.w, v0 = v1 + from.h;  // v runs down the page
  Point p[4] = {look_.at({on.x, on.y}), look_.at({on.x + on.w, on.y}), look_.at({on.x + on.w, on.y + on.h}),
                look_.at({on.x, on.y + on.h})};
  bool upright = look_.at.b == 0 && look_.at.c == 0;
  if (upright && (crisp || (std::abs((p[1].x - p[0].x) * scale_.x - from.w) < .01 &&
                            std::abs((p[3].y - p[0].y) * scale_.y - from.h) < .01))) {
    Point off{whole(p[0].x, scale_.x) - p[0].x, whole(p[0].y, scale_.y) - p[0].y};
    for (auto& q : p) q = q + off;
  }
  double us[4] = {u0, u1, u1, u0}, vs[4] = {v0, v0, v1, v1};
  for (int i = 0; i < 4; ++i) v[i] = {p[i].x, p[i].y, us[i], vs[i]};
  polygon(slot.page, v, colour);
}

void Painter::picture(const Picture& picture, Rect r, Caps caps) {
  if (!picture) return;
  const Atlas::Slot& slot = picture.slot();
  Size s{double(slot.w), double(slot.h)};
  if (caps == Caps{}) return quad(slot, r, {0, 0, s.w, s.h});
  double k = s.w / picture.size().w;  // pixels of the atlas for one of the picture
  double kx = std::min(1., r.w / std::max(1., caps.left + caps.right)),
         ky = std::min(1., r.h / std::max(1., caps.top + caps.bottom));
  double fromX[4] = {0, caps.left * k, s.w - caps.right * k, s.w}, fromY[4] = {0, caps.top * k, s.h - caps.bottom * k, s.h};
  double toX[4] = {r.x, r.x + caps.left * kx, r.x + r.w - caps.right * kx, r.x + r.w};
  double toY[4] = {r.y + r.h, r.y + r.h - caps.top * ky, r.y + caps.bottom * ky, r.y};
  const Affine& at = look_.at;
  if (at.b == 0 && at.c == 0 && at.a != 0 && at.d != 0)  // all joints on whole pixels, or hair lines show between the pieces
    for (int i = 0; i < 4; ++i) {
      toX[i] = (whole(at.a * toX[i] + at.x, scale_.x) - at.x) / at.a;
      toY[i] = (whole(at.d * toY[i] + at.y, scale_.y) - at.y) / at.d;
    }
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 3; ++x)
      quad(slot, {toX[x], toY[y + 1], toX[x + 1] - toX[x], toY[y] - toY[y + 1]},
           {fromX[x], fromY[y], fromX[x + 1] - fromX[x], fromY[y + 1] - fromY[y]});
}

// Every page has a white corner: no change of page.
Atlas::Slot Painter::white() const {
  if (Atlas::the().pages().empty()) Atlas::the().put(Image(1, 1));
  return Atlas::the().white(frame_.runs.empty() ? 0 : frame_.runs.back().page);
}

void Painter::fill(Rect r, Colour colour) { quad(white(), r, {0, 0, .5, .5}, colour); }

void Painter::dimmed(const Picture& picture, Rect r) {
  if (!picture) return;
  const Atlas::Slot& slot = picture.slot();
  quad(slot, r, {0, 0, double(slot.w), double(slot.h)}, {0, 0, 0, 45});
}

void Painter::wedge(const Picture& picture, Rect r, double part) {
  if (!picture || part <= 0) return;
  if (part >= 1) return this->picture(picture, r);
  const Atlas::Slot& slot = picture.slot();
  auto at = [&](double turn) {  // where the ray leaves the box, 0 to 1 across and up
    double a = turn * 2 * std::numbers::pi, x = std::sin(a), y = std::cos(a), k = .5 / std::max(std::abs(x), std::abs(y));
    return Point{.5 + x * k, .5 + y * k};
  };
  auto vertex = [&](Point q) {
    Point p = look_.at({r.x + q.x * r.w, r.y + q.y * r.h});
    return Vertex{p.x, p.y, slot.x + q.x * slot.w, slot.y + (1 - q.y) * slot.h};
  };
  for (double from = 0; from < part; from += .125) {  // an eighth never holds a corner of the box inside
    Vertex v[] = {vertex(Centre), vertex(at(from)), vertex(at(std::min(from + .125, part)))};
    polygon(slot.page, v, White);
  }
}

void Painter::cutOut(const Picture& picture, Rect r, std::span<const Point> outline) {
  if (!picture) return;
  const Atlas::Slot& slot = picture.slot();
  auto vertex = [&](Point q) {
    Point p = look_.at(q);
    return Vertex{p.x, p.y, slot.x + (q.x - r.x) / r.w * slot.w, slot.y + (1 - (q.y - r.y) / r.h) * slot.h};
  };
  for (std::size_t i = 2; i < outline.size(); ++i) {
    Vertex v[] = {vertex(outline[0]), vertex(outline[i - 1]), vertex(outline[i])};
    polygon(slot.page, v, White);
  }
}

void Painter::blend(Edge from, Edge to, Colour colour) {
  Atlas::Slot slot = white();
  auto vertex = [&](const Edge& edge, std::size_t i) {
    Point p = look_.at(edge.outline[i % edge.outline.size()]);
    return Vertex{p.x, p.y, slot.x + .25, slot.y + .25, edge.alpha};
  };
  for (std::size_t i = 0; i < from.outline.size(); ++i) {
    Vertex v[] = {vertex(from, i), vertex(from, i + 1), vertex(to, i + 1), vertex(to, i)};
    polygon(slot.page, v, colour);
  }
}

void Painter::line(std::string_view text, const Writing& w, double x, double base, int outline, Colour colour) {
  Font& font = Font::the();
  while (!text.empty()) {
    char32_t sign = nextSign(text);
    const Glyph& g = font.glyph(sign, w.points, w.bold, outline);
    if (g.slot.page >= 0) {
      double width = g.slot.w / scale_.x, height = g.slot.h / scale_.y;
      quad(g.slot, {x + g.left / scale_.x, base + g.top / scale_.y - height, width, height},
           {0, 0, double(g.slot.w), double(g.slot.h)}, colour, look_.at.a == 1 && look_.at.d == 1);
    }
    x += font.advance(sign, w.bold) * w.points;
  }
}

void Painter::text(std::string_view text, const Writing& w, Rect r, Point align, bool wraps) {
  if (text.empty()) return;
  double width = wraps ? r.w : 0, high = Font::Line * w.points, all = textSize(text, w.points, w.bold, width).h;
  if (align.x == .5 && all > 1.5 * high)  // centred lines are about equally long: no sign stands alone below
    for (double step = width / 4; step > w.points / 2; step /= 2)
      if (textSize(text, w.points, w.bold, width - step).h <= all) width -= step;
  for (int pass = w.outline ? 0 : 1; pass < 2; ++pass) {  // all outlines lie below all letters
    double middle = r.y + all + (r.h - all) * align.y - high / 2;
    for (std::string_view rest = text; !rest.empty(); middle -= high) {
      double wide = 0;
      std::string_view now = nextLine(rest, w.points, w.bold, width, &wide);
      line(now, w, r.x + (r.w - wide) * align.x, middle - Font::Base * w.points, pass ? 0 : w.outline,
           pass ? w.colour : w.outlineColour);
    }
  }
}
