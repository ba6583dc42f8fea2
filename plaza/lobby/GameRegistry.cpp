/*
 * Maps each kind to its GameMaker; registering a kind again replaces the earlier one.
 */
#include "plaza/lobby/GameRegistry.h"

#include "floor/base/Lookup.h"

#include <map>

static std::map<int, GameMaker>& table() {
  // Built on first use, since games register during static initialization, in no fixed order
  // between files.
  static std::map<int, GameMaker> all;
  return all;
}

bool registerGame(int kind, GameMaker maker) {
  table()[kind] = std::move(maker);
  return true;
}

const GameMaker* findGame(int kind) { return lookUp(table(), kind); }
