// A game room: lets players in, knows who sits where, and carries a table's messages. Who is seated at which table is the
// business of its desks.
#pragma once
#include <list>
#include <map>

#include "practice/Desks.h"
#include "practice/RoomTable.h"
#include "practice/Service.h"
#include "practice/world/Accounts.h"

struct NoFields {  // the record of a request without a body
  constexpr void wire(auto&) {}
};

class Room : public Service {
 public:
  Room(Misfortunes&, unsigned seed, World&, const GameServerItem&, double speed);

  RoomUser* user(uint32_t dwUserID);
  void logOn(Peer&, const RoomLogon&);     // a desk with another log-on record calls it
  RoomUser& hire();                        // a computer player, known to all and not seated yet
  RoomUser& hire(const Account& playing);  // with this name and face
  void remove(RoomUser&);

  template <class Kind, class... A>
  Kind& openTable(uint16_t id, TableSettings settings, A&&... a) {  // the room gives speed and seed
    auto& table = addTable(id, settings);
    table.kind = std::make_unique<Kind>(table, std::forward<A>(a)...);
    return static_cast<Kind&>(*table.kind);
  }
  RoomTable* table(uint16_t id);
  uint16_t freeTableID();

  // A request that only a seated player can make: handler(RoomUser&, const R&).
  template <class R, class F>
  void whenSeated(unsigned main, unsigned sub, std::string step, F handler) {
    on<R>(main, sub, std::move(step), [this, handler](Peer& peer, const R& asked) {
      if (auto* asking = user(peer.dwUserID); asking && asking->table) handler(*asking, asked);
    });
  }
  static void decline(Peer&, const std::string& why);  // a request about a seat
  void tellAll(const CCmd_Data&);
  void announce(const RoomUser&);  // seat and status, to everybody
  void announceScore(const RoomUser&);
  // Sends everybody a closing message; the SMT_* bits say what is closed.
  void dismiss(const std::string& words, uint16_t type = df::SMT_CLOSE_ROOM);

  Signal<RoomUser&> entered;  // the log-on is finished; whoever comes back has a table already
  Signal<RoomUser&> leaving;
  std::list<RoomTable> tables;
  World& world;
  GameServerItem item;
  const double speed;
  uint32_t rule = df::RULE_FORBID_GAME_CHAT;  // RULE_*
  int computers = 2;                          // the most that the room puts at one table

 private:
  friend class RoomTable;
  void openDoor();
  void openTables();
  const char* whyNot(const Account*) const;
  void welcome(RoomUser&);
  void lost(Peer&);
  void tellChair(Peer&, const ChairInfoRequest&);
  RoomTable& addTable(uint16_t id, TableSettings);
  void sweep();  // frees the closed tables in the next turn: one may still be inside its own callback

  std::map<uint32_t, RoomUser> users_;
  uint32_t nextComputer_;
  Timer sweeper_;
  Life life_;
  Desks<Room> desks_;
};
