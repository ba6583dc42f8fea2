// A table as its room sees it: who sits there, who is ready, and the hand that runs on it.
#pragma once
#include <array>

#include "practice/table/MahjongTable.h"
#include "wire/RoomRecords.h"

class Peer;
class Room;
class RoomTable;
struct Account;

struct RoomUser {
  UserEnter record;            // as the others know it, with seat and status
  Account* account = nullptr;  // the computers have none
  Peer* peer = nullptr;        // none: a computer, or a player who has gone in the middle of a hand
  RoomTable* table = nullptr;
  bool watching = false;  // its table stands on the screen: from then on it understands the game's messages
  Timer waiting;          // for a table that the room allots
};

class RoomTable : public TableOwner {
 public:
  RoomTable(Room&, uint16_t id, unsigned seed);

  const uint16_t id;
  MahjongTable game;

  bool playing() const { return game.status() != cmd::GAME_SCENE_FREE; }
  int seated(bool computers) const;
  void sit(RoomUser&);
  void standUp(RoomUser&);
  void ready(RoomUser&);
  void playFor(RoomUser&);  // it has gone in the middle of a hand
  void tellScene(RoomUser&);
  RoomUser* at(uint16_t chair) const { return chair < chairs_.size() ? chairs_[chair] : nullptr; }
  const std::array<RoomUser*, cmd::PLAYER_COUNT>& chairs() const { return chairs_; }

 private:
  void toSeat(Chair, uint16_t sub, std::string body) override;
  void toAll(uint16_t sub, std::string body) override;
  void refused(Chair) override;
  void handEnded(const std::array<int64_t, cmd::PLAYER_COUNT>& scores) override;

  void wakeComputers();
  void settle(RoomUser&, int64_t score);
  void clearAway();  // players who have gone, and the computers of an empty table

  Room& room_;
  std::array<RoomUser*, cmd::PLAYER_COUNT> chairs_{};
  Timer clock_;
};
