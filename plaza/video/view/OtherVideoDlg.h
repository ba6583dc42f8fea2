// Finds the replays behind a playback code that another player has shared.
#pragma once
#include "client/Dialog.h"
#include "floor/widget/TextField.h"
#include "plaza/kit/PagedList.h"
#include "plaza/lobby/Dialogs.h"
#include "plaza/video/VideoControl.h"

class OtherVideoDlg : public Dialog {
 public:
  enum { BT_CLEAN = 1, BT_CONFIRM, BT_CLOSE, BT_SHOW = 100 };
  explicit OtherVideoDlg(const ReplayCodeArgs&);
  void showVideos(const VideoList&);

 private:
  struct Row;
  void setShortNum(const std::string& code);
  void onShowVideoListByShortNum(const std::string& code);
  TextField* code_;
  PagedList<Row>* list_;
  Life lookUp_;
};
