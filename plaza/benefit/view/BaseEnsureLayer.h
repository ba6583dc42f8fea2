// The daily subsidy for a player who has run out of coins.
#pragma once
#include "floor/widget/Label.h"
#include "plaza/account/BaseEnsureFrame.h"
#include "plaza/lobby/view/ClientScene.h"

class BaseEnsureLayer : public Page {
 public:
  enum { BT_GET = 1, BT_BACK = 200 };
  explicit BaseEnsureLayer(ClientScene&);
  void onEnterTransitionFinish() override;

 private:
  enum Mode { Query, Claim, Recount };
  void begin(Mode);
  void onGetBaseEnsure();
  void onBaseEnsureCallBack(Mode, const FrameResult&);
  void onUpdateInfo();

  ClientScene& _scene;
  BaseEnsureFrame _socketFrame{{}};
  Sprite *headline_ = nullptr, *remark_ = nullptr;
  Digits *condition_ = nullptr, *claimsLeft_ = nullptr;
};
