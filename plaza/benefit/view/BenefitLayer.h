// The benefits that the edition offers, one tile for each.
#pragma once
#include "floor/widget/Label.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"

class BenefitLayer : public Page {
 public:
  enum { BT_LUCKYROLL = 1, BT_DIBAO, BT_CARD, BT_ACTIVE, ROLL_FRAME = 10, ROLL_NUM, DIBAO_FRAME, DIBAO_NUM, BT_BACK = 200 };
  BenefitLayer(ClientScene&, BenefitArgs);
  void onEnterTransitionFinish() override;

 private:
  void addTiles();
  void onFlushUserInfo();
  void onButtonClickedEvent(int tag);
  void onUpDateLuckRollNum(int64_t spins);
  void onUserInfoAnalysis(const Value& info);

  ClientScene& scene_;
  bool bUpdate_;
  Label* rollNum_ = nullptr;  // none without the wheel's tile
};
