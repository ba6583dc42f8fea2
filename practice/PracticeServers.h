// All servers that the client needs, on this machine: for playing, and inside the tests' own process and clock.
#pragma once
#include <cstdint>
#include <string>

#include "practice/Downloads.h"
#include "practice/Gateway.h"
#include "practice/LogonServer.h"
#include "practice/Web.h"

struct PracticeOptions {
  std::uint16_t web = 0, logon = 0, gateway = 0;  // ports; 0: free ones
  std::string state = {};                         // the accounts' file; without one nothing is kept
  std::string media = {};                         // the folder that updates come from
  unsigned seed = 1;
};

struct PracticeServers {
  explicit PracticeServers(const PracticeOptions& = {});

  Misfortunes luck;
  Accounts accounts;
  Downloads downloads;
  House house;
  LogonServer logon;
  Gateway gateway;
  Web web;

  std::uint16_t logonPort = 0;
  std::string host() const { return web.host(); }  // of the web services: all that a client has to be told
};
