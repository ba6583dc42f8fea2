#include "floor/draw/Atlas.h"

#include <algorithm>
#include <cstdlib>

#include "floor/base/Log.h"

Atlas& Atlas::the() {
  static Atlas atlas;
  return atlas;
}

int Atlas::Page::filled() const { return *std::ranges::max_element(skyline); }

void Atlas::empty() {
  ++era_;
  pages_.clear();
  needed_ = 1;
}

void Atlas::freshen() {
  if (!pages_.empty() && pages_[0].filled() > Height / 2) empty();
}

void Atlas::keepPacked(const std::function<void()>& paint) {
  paint();
  if (pages_.size() <= needed_) return;
  empty();
  paint();
  needed_ = std::max<std::size_t>(1, pages_.size());
}

Atlas::Page& Atlas::newPage() {
  auto* pixels = static_cast<uint32_t*>(std::calloc(std::size_t(Width) * Height, 4));  // untouched rows cost nothing
  pages_.push_back({{pixels, &std::free}, std::vector<int>(Width / Step), 0, 0});
  int x, y;
  place(pages_.back(), 4, 4, x, y);
  for (int r = 0; r < 3; ++r) std::fill_n(pixels + std::size_t(r) * Width, 3, 0xffffffffu);
  pages_.back().dirtyTo = 4;
  return pages_.back();
}

// The lowest place, then the leftmost.
bool Atlas::place(Page& page, int w, int h, int& x, int& y) {
  auto& line = page.skyline;
  int columns = (w + Step - 1) / Step, best = Height + 1, at = -1;
  for (int c = 0; c + columns <= int(line.size());) {
    auto highest = std::max_element(line.begin() + c, line.begin() + c + columns);
    if (*highest < best) best = *highest, at = c;
    c = std::max(c + 1, *highest > best ? int(highest - line.begin()) + 1 : c + 1);
  }
  if (at < 0 || best + h > Height) return false;
  std::fill_n(line.begin() + at, columns, best + h);
  x = at * Step;
  y = best;
  return true;
}

Atlas::Slot Atlas::put(const Image& image) {
  int w = image.w + 2, h = image.h + 2, x = 0, y = 0;
  if (!image || w > Width || h > Height - 4) {
    if (image) sayOnce("Atlas", "picture too large:", image.w, "x", image.h);
    return {};
  }
  if (pages_.empty()) newPage();
  Page* page = &pages_.back();
  if (!place(*page, w, h, x, y)) {
    page = &newPage();
    place(*page, w, h, x, y);
  }
  for (int r = 0; r < h; ++r) {
    const uint32_t* from = image.row(std::clamp(r - 1, 0, image.h - 1));
    uint32_t* to = page->pixels.get() + std::size_t(y + r) * Width + std::size_t(x);
    to[0] = from[0];
    std::copy_n(from, image.w, to + 1);
    to[w - 1] = from[image.w - 1];
  }
  bool clean = page->dirtyFrom == page->dirtyTo;
  page->dirtyFrom = clean ? y : std::min(page->dirtyFrom, y);
  page->dirtyTo = clean ? y + h : std::max(page->dirtyTo, y + h);
  return {int(page - pages_.data()), x + 1, y + 1, image.w, image.h, era_};
}
