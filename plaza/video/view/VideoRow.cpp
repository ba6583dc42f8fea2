#include "plaza/video/view/VideoRow.h"

#include "client/GameListInfo.h"

VideoRow::VideoRow(double width, double iconX) : icon_(add<Sprite>(at(iconX, 56))) {
  add<Sprite>(at(width / 2, Height / 2).above(-1), "ui/row", Size{width, Height + 4}, PlateCaps);
  icon_.size = {80, 80};
}

Label& VideoRow::addColumn(double x, const char* caption) {
  add<Label>(at(x, 76, Left), caption, 20, CaptionInk);
  return add<Label>(at(x, 40, Left), "", 26, StrongInk).strong();
}

void VideoRow::show(const VideoItem& item) {
  video = item;
  icon_.picture = GameListInfo.getIconPath(video.wKindID);
}
