#include "plaza/table/view/DistanceControl.h"

#include <algorithm>

#include "client/df.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/table/view/GameUserInfoLayer.h"

bool DistanceControl::wanted(GameModel& table) { return table.isBattleMode() && !table.isVideoMode() && df::GameGpsSupport; }

DistanceControl::DistanceControl(GameModel& table) : TableControl(table) {
  after(1, [this] { CheckDistanceWarn(); });
}

GameUserInfoLayer* DistanceControl::view() const { return table_.child<GameUserInfoLayer>(); }

SeatedUsers DistanceControl::seated() const {
  SeatedUsers users;
  for (uint16_t chair = 0; chair < table_.getPlayCount(); ++chair) users.push_back(table_.getUserItem(chair));
  return users;
}

void DistanceControl::onShowGameGps() {
  auto users = seated();
  if (ended_ || users.size() > GameUserInfoLayer::MostSeats || std::ranges::none_of(users, std::identity())) return;
  view() ? view()->onShowGPS(users) : void(table_.add<GameUserInfoLayer>(users));
}

void DistanceControl::CheckDistanceWarn() {
  auto* terms = link_.part<PrivateTableLink>().getBattleParam();
  if (terms && !terms->wFinishCount && anyPairNear(seated())) onShowGameGps();
}

void DistanceControl::updateGameGps(bool arrival) {
  if (view())
    onShowGameGps();
  else if (arrival)
    CheckDistanceWarn();
}

// A player who is already in the room arrives by a status change, not by onEventUserEnter.
void DistanceControl::onEventUserStatus(const ClientUserItem& now, const UserSeat& before) {
  updateGameGps(now.wTableID == table_.getTableID() && before.wTableID != now.wTableID);
}

void DistanceControl::onEventBattleResult(const BattleRecordItem&) {
  ended_ = true;
  if (view()) view()->close();
}

static const bool known = registerTableControl<DistanceControl>(TableControl::Distances);
