// Short roads by touch that together ask the servers all that the lobby's pages can ask.
#pragma once
#include "tests/support/Wanderer.h"

struct Errand {
  const char* name;
  std::function<bool(Evening&)> prepare;  // from the home page of a new world
  std::function<bool(Evening&)> go;       // true: the player has what he came for
  std::set<std::string> spared = {};      // questions on the way that another errand has, or that the client does not ask
  Edition edition = Editions[0];
  friend std::ostream& operator<<(std::ostream& out, const Errand& one) { return out << one.name; }
};

std::vector<Errand> errands();
