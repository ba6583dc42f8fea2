// What every game asks its page for all the time: the clock, who sits where, and sending.
#include "plaza/table/view/GameModel.h"

// ---- The clock

void GameModel::setGameClock(uint16_t chair, int id, int seconds) {
  if (!m_ClockFun.running()) m_ClockFun.every(1, [this] { onClockUpdata(); });
  m_wClockID = id;
  m_wClockTime = seconds;
  m_wClockChair = chair;
  m_wClockViewID = switchViewChairID(chair);
  OnUpdataClockView();
}

void GameModel::killGameClock() {
  m_ClockFun.stop();
  m_wClockID = df::INVALID_ITEM;
  m_wClockTime = 0;
  m_wClockChair = df::INVALID_CHAIR;
  m_wClockViewID = df::INVALID_CHAIR;
  OnUpdataClockView();
}

void GameModel::onClockUpdata() {
  --m_wClockTime;
  bool stop = onEventGameClockInfo(m_wClockChair, m_wClockTime, m_wClockID);
  if (stop || m_wClockTime < 1) return killGameClock();  // a clock that the hook has just set runs on, unless it returned true
  OnUpdataClockView();
}

void GameModel::OnUpdataClockView() {
  if (m_GameView) m_GameView->onUpdataClockView(m_wClockViewID, m_wClockTime);
}

// ---- Seats

int viewOfChair(int chair, int own, int count) {
  if (chair >= count || own >= count) return df::INVALID_CHAIR;
  return (chair + count * 3 / 2 - own) % count + 1;
}

int GameModel::switchViewChairID(uint16_t chair) const {
  return viewOfChair(chair, getMeChairID(), m_pGameFrame.getChairCount());
}

const ClientUserItem* GameModel::getClientUserItem(int view) const {
  for (uint16_t chair = 0; chair < m_pGameFrame.getChairCount(); ++chair)
    if (switchViewChairID(chair) == view) return getUserItem(chair);
  return nullptr;
}

void GameModel::queryUserInfo() {
  if (getTableID() == df::INVALID_TABLE || getMeChairID() == df::INVALID_CHAIR) return;
  for (uint16_t chair = 0; chair < getPlayCount(); ++chair)
    if (chair != getMeChairID() && !getUserItem(chair)) m_pGameFrame.queryUserInfo(getTableID(), chair);
}

void GameModel::onCustomFaceInfo(uint32_t dwUserID, int32_t dwCustomID) {
  for (uint16_t chair = 0; chair < getPlayCount(); ++chair)
    if (auto* user = getUserItem(chair); user && user->dwUserID == dwUserID && user->dwCustomID == uint32_t(dwCustomID))
      return onUpdateUser();
}

// ---- Sending

bool GameModel::sendSocketDataEx(const CCmd_Data& data) {
  return !isVideoMode() && m_pGameFrame.isSocketServer() && m_pGameFrame.sendSocketData(data);
}

bool GameModel::sendGame(const CCmd_Data& data) {
  if (isVideoMode() || exitDialog_) return false;
  if (m_pGameFrame.isSocketServer() && !getMeUserItem()) return false;  // reconnected, but not yet back in the room
  return m_pGameFrame.sendSocketData(data);
}
