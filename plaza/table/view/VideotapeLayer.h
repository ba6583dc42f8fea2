// The replay bar: buttons for seat, jumps, pause and exit over the table, and a plate with the progress.
#pragma once
#include "plaza/table/VideoPlayback.h"
#include "plaza/table/view/TableControl.h"

struct Label;

class VideotapeLayer : public TableControl {
 public:
  enum { BT_USER_LEFT = 2101, BT_USER_RIGHT, BT_VIDEO_BACK, BT_VIDEO_FORWARD, BT_VIDEO_STOP, BT_VIDEO_START, BT_EXIT, BT_SPREAD };
  static bool wanted(GameModel&);
  explicit VideotapeLayer(GameModel&);

  VideoPlayback& playback() { return playback_; }  // the game starts it when its page is ready
  void SetProgressPosition(Point at) { plate_->pos = at; }
  void SetBarHeight(double y = BarPlace.y);

 private:
  static constexpr Point BarPlace{667, 166};  // between the own hand and the third row of the own discards
  bool onKeyBack() override { return onVideoExit(), true; }
  void onExitRoom() override { playback_.onVideoPause(); }
  void addBar();
  void onVideoExit();
  void spread(bool unfolded);
  void SetCurStep();

  VideoGame& game_;
  VideoPlayback playback_;
  Node *bar_ = nullptr, *plate_ = nullptr;
  Button *seatLeft_ = nullptr, *seatRight_ = nullptr, *pause_ = nullptr, *play_ = nullptr, *forward_ = nullptr;
  Button *fold_ = nullptr, *unfold_ = nullptr;
  Label* progress_ = nullptr;
};
