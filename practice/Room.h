// A game room: lets players in, seats them among computer players and looks after their coins.
#pragma once
#include <list>
#include <map>

#include "practice/Accounts.h"
#include "practice/RoomTable.h"
#include "practice/Service.h"

class Room : public Service {
 public:
  Room(Misfortunes&, unsigned seed, Accounts&, const GameServerItem&, double speed);

  // Closes the room on everybody, with words: what it closes is said by SMT_* bits.
  void dismiss(const std::string& words, uint16_t type = df::SMT_CLOSE_ROOM);
  RoomUser* user(uint32_t dwUserID);

  uint32_t rule = df::RULE_FORBID_GAME_CHAT;  // no voice, no vote
  int computers = 2;                          // at each table
  const GameServerItem item;
  const double speed;

 private:
  friend class RoomTable;
  void refuse(Peer&, const CCmd_Data&) override;
  void outdated(Peer&, const CCmd_Data&) override;
  void left(Peer&) override;

  void openDoor();
  void openSeats();
  void openTable();
  void logOn(Peer&, const RoomLogon&);
  void sitDown(Peer&, const UserSitDown&);
  void changeTable(RoomUser&, RoomTable&);
  void tellChair(Peer&, const ChairInfoRequest&);
  void getReady(RoomUser&, RoomTable&);
  void showTable(RoomUser& user, RoomTable& table) { table.tellScene(user); }
  void standUp(RoomUser&, RoomTable&);  // a running hand goes on without its player
  void welcome(Peer&, RoomUser&);
  const char* whyNot(const Account*) const;

  struct NoFields {
    constexpr void wire(auto&) {}
  };
  template <class R>
  void whenSeated(unsigned main, unsigned sub, std::string step, void (Room::*then)(RoomUser&, RoomTable&)) {
    on<R>(main, sub, std::move(step), [this, then](Peer& peer, const R&) {
      if (auto* asking = user(peer.dwUserID); asking && asking->table) (this->*then)(*asking, *asking->table);
    });
  }

  RoomTable& tableFor(const RoomUser&);  // with its computers, and a chair that is free
  void seat(RoomUser&);
  void remove(RoomUser&);
  void hire(RoomTable&);
  void announce(const RoomUser&);  // seat and status, to everybody
  void tellAll(const CCmd_Data&);

  Accounts& accounts_;
  std::map<uint32_t, RoomUser> users_;
  std::list<RoomTable> tables_;
  uint32_t nextComputer_;
};
