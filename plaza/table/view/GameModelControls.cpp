// The page builds its controls and forwards the room's events to them.
#include <utility>

#include "plaza/table/view/GameModel.h"

void GameModel::onInitControl() {
  for (auto& [slot, make] : TableControl::registry())
    if (auto control = make(*this)) controls_.push_back(&static_cast<TableControl&>(adopt(nullptr, std::move(control))));
}

void GameModel::closeControls() {
  if (std::exchange(controlsClosed_, true)) return;
  for (auto* control : controls_) control->onExitRoom();
}

std::vector<RoomListener*> GameModel::listeners() {
  std::vector<RoomListener*> all(controls_.begin(), controls_.end());
  all.push_back(this);
  return all;
}

void GameModel::setGameStatus(uint16_t status) {
  m_pGameFrame.setGameStatus(status);
  for (auto* control : controls_) control->onGameStatus(status);
}

void GameModel::onEventUserEnter(const ClientUserItem& user) {
  onUpdateUser();
  for (auto* control : controls_) control->onEventUserEnter(user);
}

void GameModel::onEventUserStatus(const ClientUserItem& now, const UserSeat& before) {
  auto* me = getMeUserItem();
  if (me && me->cbUserStatus >= df::US_READY) readyAsked_ = false;
  bool playsOn = me && me->cbUserStatus >= df::US_PLAYING && m_pGameFrame.mode() == GameFrameEngine::NORMAL;
  if (playsOn) m_bChangeDesk = false;  // the room has ignored the request for another table
  onUpdateUser();
  for (auto* control : controls_) control->onEventUserStatus(now, before);
}

void GameModel::onDownloadInfo(uint32_t match) {
  for (auto* control : controls_) control->onDownloadInfo(match);
}
