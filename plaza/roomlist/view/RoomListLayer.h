// The public rooms of a game, a card for each kind of table.
#pragma once
#include "floor/widget/Button.h"
#include "floor/widget/List.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/RoomGroups.h"

class RoomListLayer : public Page {
 public:
  enum { BT_FAST_ENTER = 1, BT_RECHARGE = 5, BT_BANK = 6, BT_RULE = 10, BT_BACK = 12, BT_GOLD_ADD = 39, BT_INGOT_ADD = 40 };
  explicit RoomListLayer(ClientScene&);
  void onSceneAniFinish() override;

 private:
  struct Card;
  void onUpdateRoomView();
  void onQuickEnter();
  void onStartGame(const RoomGroup&);
  void enterLockedRoom();
  void showArrows();
  ClientScene& scene_;
  int m_nCurGameKind;
  List<Card>* cards_;
  Button *left_, *right_;
};
