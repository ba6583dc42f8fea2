// Games register by kind, so the code that opens a table includes no game's header:
//
//   static const bool known = registerGame<GameClientEngine>(57);
//
// A game with replays names their engine as well: registerGame<GameClientEngine, GameClientEngineVideo>(57).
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

template <class... Engines>
bool registerGame(int kind) {
  GameMaker::Make makers[2]{
      [](GameFrameEngine& frame, ClientScene& scene) { return std::make_unique<Engines>(frame, scene); }...};
  return registerGame(kind, {makers[0], makers[1]});
}
