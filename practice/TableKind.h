// What sets a public, a private and a match table apart: who keeps a chair, how a hand is settled, and what follows it.
#pragma once
#include "practice/table/MahjongTable.h"
#include "wire/CmdData.h"

class RoomTable;
struct RoomUser;

class TableKind {
 public:
  explicit TableKind(RoomTable& own) : table(own) {}
  virtual ~TableKind() = default;

  virtual bool holdsChairs() const { return false; }  // between hands too, whoever goes keeps the chair and is bound to the room
  virtual bool mayStart() const { return true; }      // when all three are ready

  virtual void sat(RoomUser&) {}
  virtual void stood(RoomUser&, Chair) {}
  virtual void statusChanged(RoomUser&) {}  // between hands: ready, gone, or back again
  virtual void beforeScene(RoomUser&) {}    // the table has come up on this player's screen
  virtual void afterScene(RoomUser&) {}

  virtual void beforeHand() {}
  virtual void told(Chair, const CCmd_Data&) {}  // every message of a hand; to INVALID_CHAIR: to all
  virtual void settle(const HandScores&) = 0;
  virtual void afterHand() {}  // all sit again, and who has gone has left the chair unless it is held

  RoomTable& table;
};
