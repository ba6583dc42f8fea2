// All servers that the client needs, on this machine: for playing, and inside the tests' own process and clock.
// A new service changes nothing here: it is a desk (Desks.h) over a register of the world (world/World.h).
#pragma once
#include <cstdint>
#include <list>
#include <string>

#include "practice/Downloads.h"
#include "practice/Gateway.h"
#include "practice/Room.h"
#include "practice/Web.h"
#include "practice/world/House.h"

struct PracticeOptions {
  uint16_t web = 0, logon = 0, gateway = 0, rooms = 0;  // ports; 0: free ones. Rooms take theirs from the first on
  std::string state = {};                               // the world's file; without one nothing is kept
  std::string media = {};                               // the folder that updates come from
  double speed = 1;                                     // of the computer players, and of all that a table waits for
  unsigned seed = 1;
};

struct RoomPlan {
  uint16_t number;  // 1 to 8 are public, 9 holds the private tables, matches take theirs from 10 on
  const char* name;
  unsigned type;                          // GAME_GENRE_*, TABLE_GENRE_*
  int64_t cell = 0, least = 0, most = 0;  // the coins that a player must have
};

struct PracticeServers {
  explicit PracticeServers(const PracticeOptions& = {});

  Room& openRoom(const RoomPlan&);                 // the log-on server lists it, unless it is a match room
  Room& room(int number);                          // "room1" is number 1
  std::string host() const { return web.host(); }  // of the web services: all that a client has to be told

  const PracticeOptions options;
  Misfortunes luck;
  World world;
  Accounts& accounts;
  Downloads downloads;
  House house;
  std::list<Room> rooms;
  Service logon;
  Gateway gateway;
  Web web;
  uint16_t logonPort = 0;

 private:
  Desks<PracticeServers> desks_;
};
