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
  Image white(1, 1);
  white.pixels[0] = 0xffffffffu;
  int x = 0, y = 0;
  place(page, 4, 4, x, y);
  page.fresh.push_back({x, y, edged(white)});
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

std::shared_ptr<const Image> Atlas::edged(const Image& image) {
  auto all = std::make_shared<Image>();
  if (!image) return all;
  all->w = image.w + 2;
  all->h = image.h + 2;
  all->pixels.reserve(std::size_t(all->w) * std::size_t(all->h));
  for (int r = 0; r < all->h; ++r) {
    const uint32_t* from = image.row(std::clamp(r - 1, 0, image.h - 1));
    all->pixels.push_back(from[0]);
    all->pixels.insert(all->pixels.end(), from, from + image.w);
    all->pixels.push_back(from[image.w - 1]);
  }
  return all;
}

Atlas::Slot Atlas::put(const Image& image) { return put(edged(image)); }

Atlas::Slot Atlas::put(std::shared_ptr<const Image> edged) {
  int w = edged->w, h = edged->h, x = 0, y = 0;
  if (!*edged || w > Width || h > Height - 4) {
    if (*edged) sayOnce("Atlas", "picture too large:", w - 2, "x", h - 2);
    return {};
  }
  if (pages_.empty()) newPage();
  Page* page = &pages_.back();
  if (!place(*page, w, h, x, y)) {
    page = &newPage();
    place(*page, w, h, x, y);
  }
  page->fresh.push_back({x, y, std::move(edged)});
  return {int(page - pages_.data()), x + 1, y + 1, w - 2, h - 2, era_};
}
