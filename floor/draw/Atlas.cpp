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
    auto highest = std::max_element(std::reverse_iterator(line.begin() + c + columns), std::reverse_iterator(line.begin() + c));
    if (*highest < best) best = *highest, at = c;
    c = int(highest.base() - line.begin());  // whatever stands on that column lies no lower
  }
  if (at < 0 || best + h > Height) return false;
  std::fill_n(line.begin() + at, columns, best + h);
  x = at * Step;
  y = best;
  return true;
}

std::shared_ptr<const Image> Atlas::edged(const Image& image) {
  if (!image) return std::make_shared<Image>();
  Image all(image.w + 2, image.h + 2);
  for (int r = 0; r < image.h; ++r) std::copy_n(image.row(r), image.w, all.row(r + 1) + 1);
  return repeatEdge(std::move(all));
}

std::shared_ptr<const Image> Atlas::repeatEdge(Image all) {
  for (int r = 1; r < all.h - 1; ++r) {
    uint32_t* row = all.row(r);
    row[0] = row[1];
    row[all.w - 1] = row[all.w - 2];
  }
  if (all) {
    std::copy_n(all.row(1), all.w, all.row(0));
    std::copy_n(all.row(all.h - 2), all.w, all.row(all.h - 1));
  }
  return std::make_shared<Image>(std::move(all));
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
