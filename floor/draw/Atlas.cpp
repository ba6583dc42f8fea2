#include "floor/draw/Atlas.h"

#include <algorithm>
#include <utility>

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

void Atlas::serve(Reader reader) {
  if (std::exchange(reader_, reader) != reader) empty();
}

void Atlas::keepPacked(const std::function<void()>& paint) {
  paint();
  if (pages_.size() <= needed_) return;
  empty();
  paint();
  needed_ = std::max<std::size_t>(1, pages_.size());
}

Atlas::Page& Atlas::newPage() {
  Page& page = pages_.emplace_back(Page{std::vector<int>(Width / Step), {}});
  Patch white{0, 0, Image(3, 3)};
  std::ranges::fill(white.image.pixels, 0xffffffffu);
  place(page, 4, 4, white.x, white.y);
  page.fresh.push_back(std::move(white));
  return page;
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
  Image edged(w, h);
  for (int r = 0; r < h; ++r) {
    const uint32_t* from = image.row(std::clamp(r - 1, 0, image.h - 1));
    uint32_t* to = edged.row(r);
    to[0] = from[0];
    std::copy_n(from, image.w, to + 1);
    to[w - 1] = from[image.w - 1];
  }
  page->fresh.push_back({x, y, std::move(edged)});
  return {int(page - pages_.data()), x + 1, y + 1, image.w, image.h, era_};
}
