#include "practice/RoomTable.h"

#include <algorithm>

#include "practice/Room.h"

static constexpr double ComputersWait = 1.2;

RoomTable::RoomTable(Room& room, uint16_t number, unsigned seed)
    : id(number), game(*this, {.cell = room.item.lCellScore, .speed = room.speed, .seed = seed}), room_(room) {}

int RoomTable::seated(bool computers) const {
  auto fits = [&](auto* user) { return user && !user->account == computers; };
  return int(std::ranges::count_if(chairs_, fits));
}

void RoomTable::sit(RoomUser& user) {
  auto chair = std::size_t(room_.chance() % chairs_.size());
  while (chairs_[chair]) chair = (chair + 1) % chairs_.size();
  chairs_[chair] = &user;
  user.table = this;
  user.watching = false;
  user.record.wTableID = id;
  user.record.wChairID = uint16_t(chair);
  user.record.cbUserStatus = df::US_SIT;
  game.setComputer(Chair(chair), !user.account);
  room_.announce(user);
  if (user.account) wakeComputers();
}

void RoomTable::standUp(RoomUser& user) {
  chairs_[user.record.wChairID] = nullptr;
  user.table = nullptr;
  user.record.wTableID = df::INVALID_TABLE;
  user.record.wChairID = df::INVALID_CHAIR;
  user.record.cbUserStatus = df::US_FREE;
  room_.announce(user);
  if (user.account) clearAway();
}

void RoomTable::wakeComputers() {
  clock_.after(ComputersWait / room_.speed, [this] {
    for (auto* user : chairs_)
      if (user && !user->account && user->record.cbUserStatus == df::US_SIT) ready(*user);
  });
}

void RoomTable::ready(RoomUser& user) {
  if (user.record.cbUserStatus != df::US_SIT) return;
  user.record.cbUserStatus = df::US_READY;
  room_.announce(user);
  if (!std::ranges::all_of(chairs_, [](auto* one) { return one && one->record.cbUserStatus == df::US_READY; })) return;
  for (auto* one : chairs_) {
    one->record.cbUserStatus = df::US_PLAYING;
    if (one->account) one->account->wLockServerID = room_.item.wServerID;
    room_.announce(*one);
  }
  game.start();
}

void RoomTable::playFor(RoomUser& user) {
  user.record.cbUserStatus = df::US_OFFLINE;
  game.setTrustee(user.record.wChairID, true);
  room_.announce(user);
}

void RoomTable::tellScene(RoomUser& user) {
  if (playing()) game.setTrustee(user.record.wChairID, false);
  user.peer->tell(df::MDM_GF_FRAME, df::SUB_GF_GAME_STATUS, GameStatus{game.status(), 0});
  user.peer->tell(df::MDM_GF_FRAME, df::SUB_GF_GAME_SCENE, game.scene(user.record.wChairID));
  user.watching = true;
  game.greet(user.record.wChairID);
}

void RoomTable::toSeat(Chair chair, uint16_t sub, std::string body) {
  if (auto* user = at(chair); user && user->peer && user->watching) user->peer->tell(df::MDM_GF_GAME, sub, std::move(body));
}

void RoomTable::toAll(uint16_t sub, std::string body) {
  for (Chair chair = 0; chair < chairs_.size(); ++chair) toSeat(chair, sub, body);
}

void RoomTable::refused(Chair chair) {
  if (auto* user = at(chair); user && user->peer) user->peer->close();
}

void RoomTable::handEnded(const std::array<int64_t, cmd::PLAYER_COUNT>& scores) {
  for (std::size_t chair = 0; chair < chairs_.size(); ++chair) settle(*chairs_[chair], scores[chair]);
  room_.accounts_.save();
  for (auto* user : chairs_) {
    if (user->account) user->account->wLockServerID = df::INVALID_ITEM;
    user->record.cbUserStatus = df::US_SIT;
    room_.announce(*user);
  }
  clearAway();
  wakeComputers();
}

void RoomTable::settle(RoomUser& user, int64_t score) {
  auto& record = user.record;
  record.lScore = record.lGold = std::max<int64_t>(0, record.lScore + score);
  ++(score > 0 ? record.dwWinCount : score < 0 ? record.dwLostCount : record.dwDrawCount);
  ++record.dwExperience;
  if (auto* account = user.account) {
    account->lUserScore = record.lScore;
    account->dwWinCount = record.dwWinCount;
    account->dwLostCount = record.dwLostCount;
    account->dwDrawCount = record.dwDrawCount;
    account->dwExperience = record.dwExperience;
  }
  room_.tellAll({df::MDM_GR_USER, df::SUB_GR_USER_SCORE,
                 UserScore{record.dwUserID, record.lGold, record.lScore, record.dwWinCount, record.dwLostCount,
                           record.dwDrawCount, record.dwFleeCount, record.dwExperience}});
}

void RoomTable::clearAway() {
  for (auto& user : chairs_)
    if (user && user->account && !user->peer) room_.remove(*user);
  if (seated(false)) return;
  clock_.stop();
  for (auto& user : chairs_)
    if (user) room_.remove(*user);
}
