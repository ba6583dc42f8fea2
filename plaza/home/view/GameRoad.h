// From a tapped game to its rooms: the game is brought in, its rooms are asked for, their page opens.
#pragma once
#include "plaza/lobby/view/ClientScene.h"

class GameRoad {
 public:
  GameRoad(ClientScene& scene, Page& page) : scene_(scene), page_(page) {}
  void onGameCheck(int kind);
  void onSelectedGame(int kind);

 private:
  ClientScene& scene_;
  Page& page_;
};
