// Games announce themselves by kind, so that whoever opens a table includes none:
//
//   static const bool known = registerGame<GameClientEngine>(57);
//
// A replay has an engine of its own; whoever builds one names it second.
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
GameMaker::Make gameMaker() {
  return [](GameFrameEngine& frame, ClientScene& scene) { return std::make_unique<Engine>(frame, scene); };
}
template <class Live>
bool registerGame(int kind) {
  return registerGame(kind, {gameMaker<Live>(), {}});
}
template <class Live, class Replay>
bool registerGame(int kind) {
  return registerGame(kind, {gameMaker<Live>(), gameMaker<Replay>()});
}
