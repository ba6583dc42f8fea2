#include "plaza/lobby/GameRegistry.h"

#include <map>

static std::map<int, GameMaker>& table() {
  static std::map<int, GameMaker> all;
  return all;
}

bool registerGame(int kind, GameMaker maker) {
  table()[kind] = std::move(maker);
  return true;
}

const GameMaker* findGame(int kind) {
  auto found = table().find(kind);
  return found == table().end() ? nullptr : &found->second;
}
