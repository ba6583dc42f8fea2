// A table as its room sees it: who sits there, who is ready, and the hand that runs on it. The rest is left to its kind.
#pragma once
#include <array>
#include <memory>

#include "practice/TableKind.h"
#include "wire/RoomRecords.h"

class Peer;
class Room;
struct Account;

struct RoomUser {
  UserEnter record;            // as the others know it, with seat and status
  Account* account = nullptr;  // the computers have none
  Peer* peer = nullptr;        // none: a computer, or a player who has gone but still has a chair
  RoomTable* table = nullptr;
  bool watching = false;  // the client has asked for the scene, and now gets the game's messages
  Timer waiting;          // for a table that the room allots

  bool away() const { return account && !peer; }
  std::string nickname() const { return record.blocks.text(df::DTP_GR_NICK_NAME).value_or(""); }
  void tell(const CCmd_Data&) const;  // if connected
};

class RoomTable : public TableOwner {
 public:
  RoomTable(Room&, uint16_t id, const TableSettings&);

  Room& room;
  const uint16_t id;
  MahjongTable game;
  std::unique_ptr<TableKind> kind;

  bool playing() const { return game.status() != cmd::GAME_SCENE_FREE; }
  bool holdsChairs() const { return playing() || kind->holdsChairs(); }
  bool closed() const { return closed_; }
  int players() const;  // who are no computers
  int computers() const;
  bool full() const { return players() + computers() == cmd::PLAYER_COUNT; }
  RoomUser* at(uint16_t chair) const { return chair < chairs_.size() ? chairs_[chair] : nullptr; }
  const std::array<RoomUser*, cmd::PLAYER_COUNT>& chairs() const { return chairs_; }

  void sit(RoomUser&, Chair wanted = df::ANY_CHAIR);  // on the next free chair from there; the table must not be full
  void standUp(RoomUser&);
  void ready(RoomUser&);  // the hand starts when all three are
  void start();           // also when they are not
  void lost(RoomUser&);   // disconnected; the chair is kept
  void cameBack(RoomUser&);
  void tellScene(RoomUser&);
  void tellAll(const CCmd_Data&) const;     // who has the table on the screen
  void addScore(RoomUser&, int64_t score);  // of one hand: counts it, and tells the room
  void release();                           // ends a running hand without a sheet, and lets go of the chairs
  void close();                             // all stand up, computers leave the room; the table is freed in the next turn

 private:
  void toSeat(Chair, uint16_t sub, std::string body) override;
  void toAll(uint16_t sub, std::string body) override;
  void refused(Chair) override;
  void handEnded(const HandScores&) override;

  void setStatus(RoomUser&, uint8_t status);
  void unbind(RoomUser&);  // the player may enter other rooms again
  void rest();             // after a hand
  void wakeComputers();

  std::array<RoomUser*, cmd::PLAYER_COUNT> chairs_{};
  Timer clock_;
  bool closed_ = false;
};
