#include "floor/draw/Raster.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "floor/loop/Loop.h"

namespace {
struct Texel {
  const Image& page;
  uint32_t at(int u, int v) const {
    u = std::clamp(u, 0, Atlas::Width - 1);
    v = std::clamp(v, 0, page.h - 1);
    return page.row(v)[u];
  }
  uint32_t between(double u, double v) const {
    u -= .5;
    v -= .5;
    double fu = std::floor(u), fv = std::floor(v);
    int x = int(fu), y = int(fv);
    auto ku = unsigned((u - fu) * 256 + .5), kv = unsigned((v - fv) * 256 + .5);
    if (!ku && !kv) return at(x, y);
    uint32_t p[4] = {at(x, y), at(x + 1, y), at(x, y + 1), at(x + 1, y + 1)}, mixed = 0;
    unsigned k[4] = {(256 - ku) * (256 - kv), ku * (256 - kv), (256 - ku) * kv, ku * kv};
    for (int shift = 0; shift < 32; shift += 8) {
      unsigned sum = 32768;
      for (int i = 0; i < 4; ++i) sum += (p[i] >> shift & 255) * k[i];
      mixed |= (sum >> 16) << shift;
    }
    return mixed;
  }
};

uint32_t times(uint32_t a, uint32_t b) {
  if (b == 0xffffffffu) return a;
  uint32_t out = 0;
  for (int s = 0; s < 32; s += 8) out |= (((a >> s & 255) * (b >> s & 255) + 127) / 255) << s;
  return out;
}
uint32_t greyed(uint32_t c) {
  uint32_t l = ((c & 255) * 77 + (c >> 8 & 255) * 150 + (c >> 16 & 255) * 29) >> 8;
  return l | l << 8 | l << 16 | (c & 0xff000000u);
}
uint32_t over(uint32_t top, uint32_t below) {
  uint32_t left = 255 - (top >> 24);
  if (!left) return top;
  uint32_t out = 0;
  for (int s = 0; s < 32; s += 8) out |= std::min(255u, (top >> s & 255) + ((below >> s & 255) * left + 127) / 255) << s;
  return out;
}

void triangle(Image& to, const Texel& from, const Corner* c, double k) {
  struct P {
    double x, y, u, v;
  } p[3];
  for (int i = 0; i < 3; ++i) p[i] = {c[i].x * k, to.h - c[i].y * k, c[i].u, c[i].v};
  double area = (p[1].x - p[0].x) * (p[2].y - p[0].y) - (p[2].x - p[0].x) * (p[1].y - p[0].y);
  if (area == 0) return;
  auto slope = [&](double a, double b, double d, bool alongX) {
    return alongX ? ((b - a) * (p[2].y - p[0].y) - (d - a) * (p[1].y - p[0].y)) / area
                  : ((d - a) * (p[1].x - p[0].x) - (b - a) * (p[2].x - p[0].x)) / area;
  };
  double ux = slope(p[0].u, p[1].u, p[2].u, true), uy = slope(p[0].u, p[1].u, p[2].u, false);
  double vx = slope(p[0].v, p[1].v, p[2].v, true), vy = slope(p[0].v, p[1].v, p[2].v, false);
  bool plain = c[0].colour == c[1].colour && c[0].colour == c[2].colour;
  auto blended = [&](double x, double y) {  // each corner's colour counts as much as it is near
    double k1 = ((x - p[0].x) * (p[2].y - p[0].y) - (y - p[0].y) * (p[2].x - p[0].x)) / area;
    double k2 = ((p[1].x - p[0].x) * (y - p[0].y) - (p[1].y - p[0].y) * (x - p[0].x)) / area;
    uint32_t mixed = 0;
    for (int s = 0; s < 32; s += 8) {
      double own[3] = {double(c[0].colour >> s & 255), double(c[1].colour >> s & 255), double(c[2].colour >> s & 255)};
      mixed |= uint32_t(std::clamp(own[0] + (own[1] - own[0]) * k1 + (own[2] - own[0]) * k2, 0., 255.) + .5) << s;
    }
    return mixed;
  };
  double top = std::min({p[0].y, p[1].y, p[2].y}), foot = std::max({p[0].y, p[1].y, p[2].y});
  for (int y = std::max(0, int(std::ceil(top - .5))); y < to.h && y + .5 < foot; ++y) {
    double left = 1e9, right = -1e9;
    for (int i = 0; i < 3; ++i) {
      P a = p[i], b = p[(i + 1) % 3];
      if ((a.y <= y + .5) == (b.y <= y + .5)) continue;
      if (a.y > b.y) std::swap(a, b);  // neighbours reckon a common edge alike: no gap, no pixel twice
      double x = a.x + (y + .5 - a.y) / (b.y - a.y) * (b.x - a.x);
      left = std::min(left, x);
      right = std::max(right, x);
    }
    int x = std::max(0, int(std::ceil(left - .5))), end = std::min(to.w, int(std::ceil(right - .5)));
    double u = p[0].u + (x + .5 - p[0].x) * ux + (y + .5 - p[0].y) * uy,
           v = p[0].v + (x + .5 - p[0].x) * vx + (y + .5 - p[0].y) * vy;
    for (uint32_t* at = to.row(y) + x; x < end; ++x, ++at, u += ux, v += vx) {
      uint32_t colour = times(from.between(u, v), plain ? c->colour : blended(x + .5, y + .5));
      if (c->grey > 0) colour = greyed(colour);
      *at = over(colour, *at);
    }
  }
}

const Image& pixelsOf(Atlas::Page& page) {
  Image& all = page.pixels;
  all.w = Atlas::Width;
  all.h = page.filled();
  all.pixels.resize(std::size_t(all.w) * std::size_t(all.h));
  for (auto& [x, y, image] : std::exchange(page.fresh, {}))
    for (int r = 0; r < image->h; ++r) std::copy_n(image->row(r), image->w, all.row(y + r) + x);
  return all;
}
}  // namespace

Image rasterised(const Frame& frame, Size shown, double scale) {
  Image image(int(std::lround(shown.w * scale)), int(std::lround(shown.h * scale)));
  for (std::size_t r = 0; r < frame.runs.size(); ++r) {
    std::size_t end = r + 1 < frame.runs.size() ? frame.runs[r + 1].first : frame.corners.size();
    Texel page{pixelsOf(Atlas::the().pages()[std::size_t(frame.runs[r].page)])};
    for (std::size_t i = frame.runs[r].first; i + 2 < end; i += 3) triangle(image, page, &frame.corners[i], scale);
  }
  return image;
}

Image pictureOf(Node& node, double scale) {
  Atlas::the().serve(Atlas::Reader::Memory);
  Frame frame;
  Painter painter(frame, {scale, scale});
  Size box = node.box();
  Point pos = node.pos, anchor = node.anchor, size = node.scale;
  double turn = node.rotation;
  node.pos = {0, 0};
  node.anchor = BottomLeft;
  node.scale = {1, 1};
  node.rotation = 0;
  painter.tree(node);
  node.pos = pos;
  node.anchor = anchor;
  node.scale = size;
  node.rotation = turn;
  return rasterised(frame, box, scale);
}

void capture(Node& what, const std::string& file, Reply<bool> done, double scale) {
  what.after(0, [=, &what] {
    auto image = std::make_shared<Image>(pictureOf(what, scale));
    Loop::the().work<bool>([=] { return saveImage(*image, file); }, done);
  });
}
