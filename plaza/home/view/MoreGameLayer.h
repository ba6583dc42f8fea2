// Every game that the log-on server offers, under three tabs.
#pragma once
#include "plaza/home/view/GameRoad.h"
#include "plaza/kit/PagedList.h"

class MoreGameLayer : public Page {
 public:
  enum { BT_BACK = 10, BT_RECHARGE, BT_EXCHANGE };  // the tabs have the tags of home::GameTab
  static constexpr int GAME_TAG = 500;              // and the kind: a tile's tag
  explicit MoreGameLayer(ClientScene&);

 private:
  struct Tile;
  void addHeader(ClientScene&);
  void onReloadGameListView(int showtype);
  GameRoad road_;
  PagedList<Tile>* games_ = nullptr;
};
