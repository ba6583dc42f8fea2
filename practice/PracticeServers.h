// All servers that the client needs, on this machine: for playing, and inside the tests' own process and clock.
#pragma once
#include <cstdint>
#include <iterator>
#include <list>
#include <string>

#include "practice/Downloads.h"
#include "practice/Gateway.h"
#include "practice/LogonServer.h"
#include "practice/Room.h"
#include "practice/Web.h"

struct PracticeOptions {
  uint16_t web = 0, logon = 0, gateway = 0, rooms = 0;  // ports; 0: free ones. Rooms take theirs from the first on
  std::string state = {};                               // the accounts' file; without one nothing is kept
  std::string media = {};                               // the folder that updates come from
  double speed = 1;                                     // of the computer players, and of all that a table waits for
  unsigned seed = 1;
};

struct PracticeServers {
  explicit PracticeServers(const PracticeOptions& = {});

  Misfortunes luck;
  Accounts accounts;
  Downloads downloads;
  House house;
  std::list<Room> rooms;  // in the order of the list
  LogonServer logon;
  Gateway gateway;
  Web web;

  Room& room(int number) { return *std::next(rooms.begin(), number - 1); }  // "room1" is number 1

  uint16_t logonPort = 0;
  std::string host() const { return web.host(); }  // of the web services: all that a client has to be told

 private:
  void openRoom(GameServerItem, const PracticeOptions&);
};
