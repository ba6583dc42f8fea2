// The private tables that the player has played at, and the replays of their hands.
#pragma once
#include "floor/widget/List.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/BattleRecordItem.h"
#include "plaza/video/VideoControl.h"

class BattleRecordLayer : public Page {
 public:
  enum { BT_BACK = 1, BT_SHARE, BT_VIDEO, BT_OTHER_VIDEO, BT_SHARE_VIDEO, BT_START_VIDEO };
  explicit BattleRecordLayer(ClientScene&);
  void onEnterTransitionFinish() override { onQueryRecord(); }
  bool onKeyBack() override;

  void onUpdateBattleRecord();  // shows the records that ServerManage holds
  void onVideoListResult(const VideoList&);

 private:
  struct RecordCell;
  struct VideoCell;
  void onQueryRecord();
  void showVideos(bool videos);
  bool hasReplays();  // when the build has none, a newer one is offered
  void onShowVideoList(const BattleRecordItem&);
  void onShareVideo(const VideoItem&);

  ClientScene& scene_;
  Label *title_, *footnote_;
  Node* none_;
  List<RecordCell>* records_;
  List<VideoCell>* videos_;
};
