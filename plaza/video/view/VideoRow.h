// One recorded hand as a row of a list. A list's own row derives from it and adds its columns and buttons.
#pragma once
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/video/VideoControl.h"

class VideoRow : public Node {
 public:
  static constexpr double Height = 110;
  using Item = VideoItem;
  int index = 0;  // set by the list

 protected:
  VideoRow(double width, double iconX);
  Label& addColumn(double x, const char* caption);  // the value's label, under its caption
  void show(const VideoItem&);
  VideoItem video;

 private:
  Sprite& icon_;
};
