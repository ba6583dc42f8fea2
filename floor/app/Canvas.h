// Draws frames with OpenGL: one shader, one texture for each page of the atlas.
#pragma once
#include <vector>

#include "floor/draw/Painter.h"

class Canvas {
 public:
  Canvas();  // needs a current GL context
  // `fade`: how much of `below` shows. `place`: the stage's rectangle in the middle of the window, in pixels.
  void draw(const Frame& below, const Frame& above, double fade, const Rect& place);
  void forget();  // the GL context was lost: everything is uploaded again

 private:
  struct Texture {
    unsigned name = 0;
    int height = 0;
  };
  static void grow(Texture&, int filled);
  void send(const Frame&, double opacity);
  void textures();
  void resizeSheet(int width, int height);
  void drawChanges(const Frame& below, const Frame& above, double fade);
  unsigned program_ = 0, buffer_ = 0;
  int stage_ = 0, opacity_ = 0;
  std::vector<Texture> pages_;  // of the atlas
  unsigned era_ = 0;
  // Only what has changed is drawn again. The rest stays in the window's buffer or, where that keeps nothing, in a sheet of our
  // own.
  bool windowKeepsPixels_ = false;
  unsigned sheet_ = 0, sheetPixels_ = 0;
  Rect place_;
  Frame last_;
  bool faded_ = false;
};
