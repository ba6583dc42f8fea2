// The shop: five tabs beside one panel, the player's wealth above it.
#pragma once
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/shop/view/ShopTabLayer.h"

class ShopLayer : public Page {
 public:
  enum { CBT_BANK = 1, CBT_RECHARGE, CBT_GOLD_EXCHANGE, CBT_ITEM_EXCHANGE, CBT_CARD_RECHARGE, BT_RELOAD = 8, BT_BACK = 10 };
  ShopLayer(ClientScene&, ShopArgs);

 private:
  void addTabs();
  void onGetWXConfig();
  void open(bool roomCards);
  void updataCbtPos(bool roomCards);
  void onSetFlushButton(int tab);
  void onManualFlush();

  ShopArgs args_;
  ShopTabs* tabs_ = nullptr;
  Node *reload_, *diamonds_, *coins_, *medals_;
  int _flushCount = 0;
};
