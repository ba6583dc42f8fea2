// From a tapped game to its rooms: installs the game if needed, fetches its rooms and opens their page.
#pragma once
#include "plaza/lobby/view/ClientScene.h"

class GameRoad {
 public:
  enum EmptyList { Refused, Shown };  // what becomes of a reloaded list without rooms
  GameRoad(ClientScene& scene, Page& page, EmptyList empty = Refused) : scene_(scene), page_(page), empty_(empty) {}
  void onGameCheck(int kind);
  void onSelectedGame(int kind);

 private:
  ClientScene& scene_;
  Page& page_;
  EmptyList empty_;
};
