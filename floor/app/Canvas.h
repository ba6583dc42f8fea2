// Draws frames with OpenGL: one shader, one texture for each page of the atlas.
#pragma once
#include <vector>

#include "floor/draw/Painter.h"

class Canvas {
 public:
  Canvas();  // needs a current GL context
  // `fade`: how much of `below` shows. `place`: the stage's rectangle in the window, in pixels.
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
  void sheet(int width, int height);
  unsigned program_ = 0, buffer_ = 0;
  int stage_ = 0, opacity_ = 0;
  std::vector<Texture> pages_;  // of the atlas
  unsigned era_ = 0;
  unsigned sheet_ = 0, sheetPixels_ = 0;  // the last picture: only what has changed is drawn again
  int width_ = 0, height_ = 0;
  Frame last_;
  bool faded_ = false;
};
