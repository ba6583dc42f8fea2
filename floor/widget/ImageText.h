// A text drawn with one picture for each character, each as wide as its picture. The anchor aligns it; scale and tint are the
// node's own.
#pragma once
#include <map>
#include <string>

#include "floor/draw/Picture.h"
#include "floor/stage/Node.h"

struct ImageFont {
  const char* prefix;       // "num_": the picture of 7 is num_7
  const char* signs;        // the characters that have a picture
  const char* colon = "m";  // what stands for ':' in a picture's name; '/' is always "slash"
};

struct CImageText : Node {
  explicit CImageText(const ImageFont&, std::string text = {}, Colour = White);
  std::string text;   // a character without a picture is skipped
  double spaceX = 0;  // gap between two characters

 protected:
  void draw(Painter&) const override;
  Size natural() const override;
  std::string_view reads() const override { return text; }

 private:
  Size layOut(Painter*) const;
  std::map<char, Picture> pictures_;
};
