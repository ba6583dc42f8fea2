#include "floor/draw/Changes.h"

#include <algorithm>

static constexpr std::size_t Reach = 200;  // triangles that may have come or gone in one place
static constexpr std::size_t Most = 6;     // places: each is drawn by itself

static Rect around(const Rect& a, const Rect& b) {
  double x = std::min(a.x, b.x), y = std::min(a.y, b.y);
  return {x, y, std::max(a.x + a.w, b.x + b.w) - x, std::max(a.y + a.h, b.y + b.h) - y};
}

static bool meet(const Rect& a, const Rect& b) {
  return a.x <= b.x + b.w && b.x <= a.x + a.w && a.y <= b.y + b.h && b.y <= a.y + a.h;
}

static void join(std::vector<Rect>& places, Rect place) {
  auto near = std::ranges::find_if(places, [&](auto& known) { return places.size() == Most || meet(known, place); });
  if (near == places.end()) return places.push_back(place);
  place = around(*near, place);
  places.erase(near);
  join(places, place);
}

// Both lists are compared in step. From a difference until they agree again, the triangles count as changed.
std::vector<Rect> changes(const Frame& before, const Frame& now) {
  if (before.era != now.era || before.runs != now.runs) return {{0, 0, Screen.w, Screen.h}};
  const auto &a = before.corners, &b = now.corners;
  std::size_t i = 0, j = 0;
  auto same = [&](std::size_t p, std::size_t q) { return p < a.size() && q < b.size() && std::equal(&a[p], &a[p] + 3, &b[q]); };
  auto agreeAgain = [&] {
    for (std::size_t skipped = 1; skipped <= Reach; ++skipped)
      for (std::size_t gone = 0; gone <= skipped; ++gone)
        if (same(i + gone * 3, j + (skipped - gone) * 3)) return std::pair(i + gone * 3, j + (skipped - gone) * 3);
    return std::pair(a.size(), b.size());
  };
  std::vector<Rect> places;
  while (i < a.size() || j < b.size()) {
    if (same(i, j)) {
      i += 3;
      j += 3;
      continue;
    }
    auto [nextI, nextJ] = agreeAgain();
    double low[2] = {1e9, 1e9}, high[2] = {-1e9, -1e9};
    auto cover = [&](const Corner& c) {
      low[0] = std::min<double>(low[0], c.x), high[0] = std::max<double>(high[0], c.x);
      low[1] = std::min<double>(low[1], c.y), high[1] = std::max<double>(high[1], c.y);
    };
    std::for_each(a.begin() + std::ptrdiff_t(i), a.begin() + std::ptrdiff_t(nextI), cover);
    std::for_each(b.begin() + std::ptrdiff_t(j), b.begin() + std::ptrdiff_t(nextJ), cover);
    join(places, {low[0], low[1], high[0] - low[0], high[1] - low[1]});
    i = nextI;
    j = nextJ;
  }
  return places;
}
