// The edition's game, as if it had been downloaded.
#pragma once
#include "client/GameListInfo.h"
#include "floor/store/Files.h"

inline void installGame() {
  GameListInfo = {};
  GameListInfo.INFO = {editionGame()};
  writeFile(GameListInfo.INFO[0].listFile(), R"({"logic":2,"res":1,"listdata":[]})");
  GameListInfo.onCheckGame();
}
