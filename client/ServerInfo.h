// Where the servers are, and which versions they expect.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "client/ClientUpdate.h"
#include "floor/base/Life.h"
#include "floor/stage/Timer.h"
#include "floor/store/Value.h"

struct LogonAgent {
  int id = 0;
  std::string addr, domain;
  uint16_t port = 0;
};

enum class Update { None, Offered, Forced };

struct ServerTable {
  static constexpr double TIME_DELAY = 5;  // seconds to wait for addresses or versions

  Value VersionInfo;  // the newest versions of app, lobby and games; nothing until they are known

  void ReLoadHttpInfo(Reply<bool>);  // asks for the addresses and keeps a copy
  bool getLocalLogonInfo();          // loads the saved copy, for when the service host is down
  void onGetVersionInfo(Reply<bool>);
  void CheckVersion(Reply<bool>);  // fetches addresses and versions, unless the versions are known
  void onFlushAgent(Reply<std::vector<LogonAgent>>);

  Update checkBaseUpdate() const;        // the installed program
  void checkPlazaUpdate(Reply<Update>);  // the lobby's files
  ClientUpdate::Places plazaPlaces() const;

 private:
  void startTimeout(std::function<void()> overtime);
  Life request_;  // the one request in flight
  Timer timeout_;
};
inline ServerTable ServerInfo;
