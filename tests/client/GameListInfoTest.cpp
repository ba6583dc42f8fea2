#include "client/GameListInfo.h"

#include <gtest/gtest.h>

#include "floor/store/Files.h"
#include "tests/support/TestFolder.h"

TEST(GameListInfo, GamesPlayedOftenMoveForward) {
  OwnFolder folder;
  GameTable games;
  for (auto [id, sort] : {std::pair{1, 0}, {2, 5}, {3, 5}, {4, 30}})
    games.INFO.push_back({.id = id, .show = id != 4, .sort = sort});
  auto order = [&] {
    std::string ids;
    for (auto& game : games.INFO) ids += std::to_string(game.id);
    return ids;
  };
  games.SetGameFavourite(3);
  EXPECT_EQ(order(), "3124");
  games.SetGameFavourite(2);
  EXPECT_EQ(order(), "3214") << "equals keep their order";
  games.SetGameFavourite(4);
  EXPECT_EQ(order(), "3214") << "what is not offered stays where it is";

  GameTable later;
  later.INFO = games.INFO;
  later.loadGameFavourite();
  EXPECT_EQ(later.GetGameFavourite(4), 10);
  EXPECT_EQ(later.GetGameFavourite(1), 0);
}

TEST(GameListInfo, AButtonHasBothItsPicturesOrTheStockOnes) {
  TestFolder folder;
  auto before = searchFolders();
  searchFolders().push_back(folder.path);
  for (auto [picture, path] : {std::pair{"_0.png", "plaza/general/bt_game_def"}, {"_1.png", "plaza/res/GameList/bt_game_901"}}) {
    writeFile(folder / "plaza/res/GameList/bt_game_901" + picture, "");
    EXPECT_EQ(GameListInfo.getGameButtonPath(901), path);
  }
  searchFolders() = before;
}
