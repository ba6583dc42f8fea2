/*
 * Takes a table through its life: sitting down, getting ready, playing a hand, resting, closing.
 * Sitting down or the end of a hand sets the timer that makes the computers ready, and the last
 * one to get ready starts the hand if the kind agrees. The game reports back through handEnded(),
 * which settles before rest(), as rest() may send absent players out of the room. All steps share
 * the chairs and the users' records.
 */
#include "practice/RoomTable.h"

#include <algorithm>

#include "practice/Room.h"

static constexpr double ComputersWait = 1.2;

void RoomUser::tell(const CCmd_Data& message) const {
  if (peer) peer->tell(message);
}

RoomTable::RoomTable(Room& own, uint16_t number, const TableSettings& settings) : room(own), id(number), game(*this, settings) {}

int RoomTable::players() const {
  return int(std::ranges::count_if(chairs_, [](auto* user) { return user && user->account; }));
}
int RoomTable::computers() const {
  return int(std::ranges::count_if(chairs_, [](auto* user) { return user && !user->account; }));
}

void RoomTable::setStatus(RoomUser& user, uint8_t status) {
  user.record.cbUserStatus = status;
  room.announce(user);
}

void RoomTable::unbind(RoomUser& user) {
  // Lifts only a lock set by this room; one that names another server stays.
  if (user.account && user.account->wLockServerID == room.item.wServerID) user.account->wLockServerID = df::INVALID_ITEM;
}

// ---- Chairs

void RoomTable::sit(RoomUser& user, Chair wanted) {
  // A wanted chair out of range means a random start. From there the search goes upwards and
  // round: with chairs 2 and 0 taken, a wish for 2 ends on 1. On a full table it would not end.
  auto chair = std::size_t(wanted < chairs_.size() ? wanted : room.chance() % chairs_.size());
  while (chairs_[chair]) chair = (chair + 1) % chairs_.size();
  chairs_[chair] = &user;
  user.table = this;
  user.watching = false;
  user.record.wTableID = id;
  user.record.wChairID = uint16_t(chair);
  game.setComputer(Chair(chair), !user.account);
  setStatus(user, df::US_SIT);
  wakeComputers();
  kind->sat(user);
}

void RoomTable::standUp(RoomUser& user) {
  // The old chair number is still needed, to empty the chair and to tell the kind, while the room
  // already hears the record without a seat.
  auto chair = std::exchange(user.record.wChairID, df::INVALID_CHAIR);
  chairs_[chair] = nullptr;
  user.table = nullptr;
  user.record.wTableID = df::INVALID_TABLE;
  unbind(user);
  setStatus(user, df::US_FREE);
  if (!closed_) kind->stood(user, chair);
}

void RoomTable::lost(RoomUser& user) {
  // During a hand the game plays on for the absent player and the kind is not told; between hands
  // it is the other way round.
  if (playing()) game.setTrustee(user.record.wChairID, true);
  setStatus(user, df::US_OFFLINE);
  if (!playing()) kind->statusChanged(user);
}

void RoomTable::cameBack(RoomUser& user) {
  // Whoever was ready before the break is merely seated now and must get ready again. The status
  // is written without an announcement here.
  user.record.cbUserStatus = playing() ? df::US_PLAYING : df::US_SIT;
  if (!playing()) kind->statusChanged(user);
}

void RoomTable::close() {
  // Set before anybody stands up, so that standUp() no longer calls the kind; a second close()
  // does nothing.
  if (std::exchange(closed_, true)) return;
  game.abandon();
  clock_.stop();
  // Only connected players stand up; computers and absent players have no peer and are removed
  // from the room.
  for (auto* user : chairs_)
    if (user) user->peer ? standUp(*user) : room.remove(*user);
  room.sweep();
}

// ---- Hands

void RoomTable::wakeComputers() {
  // At speed 2 this is 1.2 / 2 = 0.6 seconds.
  clock_.after(ComputersWait / room.speed, [this] {
    for (auto* user : chairs_)
      if (user && !user->account) ready(*user);
  });
}

void RoomTable::ready(RoomUser& user) {
  if (playing() || user.record.cbUserStatus == df::US_READY) return;
  setStatus(user, df::US_READY);
  // An empty chair counts as not ready, so two players alone do not start a hand here.
  bool all = std::ranges::all_of(chairs_, [](auto* one) { return one && one->record.cbUserStatus == df::US_READY; });
  all && kind->mayStart() ? start() : kind->statusChanged(user);
}

// Every chair must be taken, as the loops do not check for empty ones.
void RoomTable::start() {
  clock_.stop();
  for (auto* user : chairs_) {
    if (user->account) user->account->wLockServerID = room.item.wServerID;
    setStatus(*user, df::US_PLAYING);
  }
  kind->beforeHand();
  game.start();
  // Comes after game.start(), so that lost() finds a running hand and makes the absent player a
  // trustee.
  for (auto* user : chairs_)
    if (user->away()) lost(*user);
}

void RoomTable::handEnded(const HandScores& scores) {
  kind->settle(scores);
  room.world.save();
  rest();
  // The kind may have closed the table while settling; then no next hand is prepared.
  if (closed_) return;
  wakeComputers();
  kind->afterHand();
}

void RoomTable::release() {
  game.abandon();
  rest();
}

// Asks the kind once, before anybody is removed. If it holds the chairs, absent players stay
// seated, offline and bound to the room; otherwise they are unbound and, once all statuses are
// set, removed.
void RoomTable::rest() {
  bool held = kind->holdsChairs();
  for (auto* user : chairs_) {
    if (!user) continue;
    if (!held) unbind(*user);
    setStatus(*user, user->away() ? df::US_OFFLINE : df::US_SIT);
  }
  for (auto* user : chairs_)
    if (user && user->away() && !held) room.remove(*user);
}

void RoomTable::addScore(RoomUser& user, int64_t score) {
  auto& record = user.record;
  record.lScore += score;
  // A score of 0 counts as a draw. The account gets the new counts below, but not lScore.
  ++(score > 0 ? record.dwWinCount : score < 0 ? record.dwLostCount : record.dwDrawCount);
  ++record.dwExperience;
  if (auto* account = user.account) {
    account->dwWinCount = record.dwWinCount;
    account->dwLostCount = record.dwLostCount;
    account->dwDrawCount = record.dwDrawCount;
    account->dwExperience = record.dwExperience;
  }
  room.announceScore(user);
}

// ---- Messages

void RoomTable::tellScene(RoomUser& user) {
  if (playing()) game.setTrustee(user.record.wChairID, false);
  kind->beforeScene(user);
  user.tell({df::MDM_GF_FRAME, df::SUB_GF_GAME_STATUS, GameStatus{game.status(), 0}});
  user.tell({df::MDM_GF_FRAME, df::SUB_GF_GAME_SCENE, game.scene(user.record.wChairID)});
  // Set only after the scene has gone out, so that a newly seated client gets no game messages
  // before it, but does get those of greet().
  user.watching = true;
  game.greet(user.record.wChairID);
  kind->afterScene(user);
}

void RoomTable::tellAll(const CCmd_Data& message) const {
  for (auto* user : chairs_)
    if (user && user->watching) user->tell(message);
}

void RoomTable::toSeat(Chair chair, uint16_t sub, std::string body) {
  CCmd_Data message{df::MDM_GF_GAME, sub, std::move(body)};
  // The kind hears the message even if the chair belongs to a computer or to someone who is not
  // watching.
  kind->told(chair, message);
  if (auto* user = at(chair); user && user->watching) user->tell(message);
}

void RoomTable::toAll(uint16_t sub, std::string body) {
  CCmd_Data message{df::MDM_GF_GAME, sub, std::move(body)};
  kind->told(df::INVALID_CHAIR, message);
  tellAll(message);
}

void RoomTable::refused(Chair chair) {
  if (auto* user = at(chair); user && user->peer) user->peer->close();
}
