// Pictures and glyphs packed into few big pages, so that a whole screen is one draw call.
#pragma once
#include <cstdint>
#include <functional>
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
  struct Patch {
    int x, y;
    std::shared_ptr<const Image> image;
  };
  struct Page {
    std::vector<int> skyline;  // in columns of Step pixels: how high each is filled
    std::vector<Patch> fresh;  // packed, but not yet handed to the reader
    Image pixels = {};         // only for drawing without a window; a window keeps them in its texture alone
    int filled() const;
  };
  enum class Reader { Memory, Window };
  static Atlas& the();

  Slot put(const Image&);                                   // copies it
  Slot put(std::shared_ptr<const Image> edged);             // shares it
  static std::shared_ptr<const Image> edged(const Image&);  // its edge repeated, so that neighbours never bleed in
  static std::shared_ptr<const Image> repeatEdge(Image);    // the same without a copy: into the margin of one pixel that it has
  bool holds(const Slot& s) const { return s.page >= 0 && s.era == era_; }
  Slot white(int page) const { return {page, 1, 1, 1, 1, era_}; }
  std::vector<Page>& pages() { return pages_; }
  unsigned era() const { return era_; }
  void serve(Reader);  // before painting: each patch is handed out once, so another reader begins with an empty atlas
  void empty();        // everything is packed afresh when it is next drawn
  // Runs `paint`. If that has spilled onto another page, packs afresh what is in sight and runs it again.
  void keepPacked(const std::function<void()>& paint);

 private:
  static constexpr int Step = 4;
  static bool place(Page&, int w, int h, int& x, int& y);
  Page& newPage();
  std::vector<Page> pages_;
  Reader reader_ = Reader::Memory;
  unsigned era_ = 1;
  std::size_t needed_ = 1;  // pages that the screen filled when it was last packed afresh
};
