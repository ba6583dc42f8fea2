// Pictures and glyphs packed into few big pages, so that a whole screen is one draw call.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "floor/draw/Image.h"

class Atlas {
 public:
  static constexpr int Width = 4096, Height = 2048;
  struct Slot {
    int page = -1, x = 0, y = 0, w = 0, h = 0;
    unsigned era = 0;
  };
  struct Page {
    std::unique_ptr<uint32_t, void (*)(void*)> pixels;
    std::vector<int> skyline;        // in columns of Step pixels: how high each is filled
    int dirtyFrom = 0, dirtyTo = 0;  // rows that the texture has not seen yet
  };
  static Atlas& the();

  Slot put(const Image&);  // its edge stands twice, so that neighbours never bleed in
  bool holds(const Slot& s) const { return s.page >= 0 && s.era == era_; }
  Slot white(int page) const { return {page, 1, 1, 1, 1, era_}; }
  std::vector<Page>& pages() { return pages_; }
  unsigned era() const { return era_; }
  void empty();    // everything is packed afresh when it is next drawn
  void freshen();  // at a change of pages: back to one page if there are more

 private:
  static constexpr int Step = 4;
  static bool place(Page&, int w, int h, int& x, int& y);
  Page& newPage();
  std::vector<Page> pages_;
  unsigned era_ = 1;
};
