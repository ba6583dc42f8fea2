// Shows how far apart the players of a private table sit: on request, and by itself when two are near before the first hand ends.
#pragma once
#include "plaza/room/PrivateTableLink.h"
#include "plaza/table/Distance.h"
#include "plaza/table/view/TableControl.h"

class GameUserInfoLayer;

class DistanceControl : public TableControl, public PrivateTableEvents {
 public:
  static bool wanted(GameModel&);
  explicit DistanceControl(GameModel&);
  void onShowGameGps();

 private:
  void onEventUserEnter(const ClientUserItem&) override { updateGameGps(true); }
  void onEventUserStatus(const ClientUserItem& now, const UserSeat& before) override;
  void onEventBattleResult(const BattleRecordItem&) override;
  void updateGameGps(bool arrival);
  void CheckDistanceWarn();
  SeatedUsers seated() const;
  GameUserInfoLayer* view() const;

  bool ended_ = false;
};
