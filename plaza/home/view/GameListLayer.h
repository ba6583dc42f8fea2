// The home page: who plays, what he owns, and the ways to everything else.
#pragma once
#include "plaza/home/view/GameColumn.h"
#include "plaza/home/view/GameRoad.h"
#include "plaza/home/view/SharePanel.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/notice/view/CRichNotify.h"

class GameListLayer : public Page {
 public:
  enum {
    BT_USER = 2,
    BT_RECHARGE = 5,
    BT_BANK = 6,
    BT_OPTION = 9,
    BT_ABOUT = 11,
    BT_SHARE = 12,
    BT_FULI = 15,
    BT_BATTLECREATE = 20,
    BT_BATTLEENTER = 21,
    BT_BATTLE = 26,
    BT_BATTLELIST = 27,
    BT_MATCH = 34,
    BT_STATION = 37,
    BT_TEAHOUSE = 38,
    BT_GOLD_ADD = 39,
    BT_INGOT_ADD = 40,
    BT_BIND_PHONE = 41,
    BT_RANK = 42,
    SHARE_TIP = 100,
    BENIFIT_TIP = 105,
  };
  explicit GameListLayer(ClientScene&);

  void onSceneAniFinish() override;
  void serverNotifyChange(const std::vector<std::string>& notices) override;
  void pushNotifyChange() override;
  void onSocreUpdate() override;

 private:
  void addHeader();
  void addCorner();
  void addRooms();
  void addBottomBar();
  void onUpdateBottomBtn();
  void onStationResult();
  void onFlushUserWealth();
  void openClub();
  void openMatches();
  void bindPhone();

  bool returnToLockedRoom();
  bool followLaunchLink();
  void queryPurchases();  // those that the market was paid for, but that never arrived

  ClientScene& scene_;
  GameRoad road_{scene_, *this};
  Label* roomCards_ = nullptr;
  GameColumn* games_ = nullptr;
  CRichNotify* notify_ = nullptr;
  SharePanel* share_ = nullptr;
  WaitHold purchasesWait_;
};
