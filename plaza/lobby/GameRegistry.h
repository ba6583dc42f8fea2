// Games announce themselves by kind, so that whoever opens a table includes none:
//
//   static const bool known = registerGame<GameClientEngine>(57);
//
// A replay has an engine of its own.
#pragma once
#include <functional>
#include <memory>

#include "plaza/lobby/Page.h"

class ClientScene;
class GameFrameEngine;

struct GameMaker {
  using Make = std::function<std::unique_ptr<Page>(GameFrameEngine&, ClientScene&)>;
  Make live, replay;
};
bool registerGame(int kind, GameMaker);
const GameMaker* findGame(int kind);

template <class Engine>
bool registerGame(int kind) {
  auto live = [](GameFrameEngine& frame, ClientScene& scene) { return std::make_unique<Engine>(frame, scene); };
  return registerGame(kind, {live, {}});
}
