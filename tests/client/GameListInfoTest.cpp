/*
 * Checks how a game list orders itself by how often its games are played, and which pictures a
 * button gets. The order is read off INFO itself, while the pictures are files laid into a folder
 * that is added to the search path.
 */
#include "client/GameListInfo.h"

#include <gtest/gtest.h>

#include "floor/store/Files.h"
#include "tests/support/TestFolder.h"

TEST(GameListInfo, GamesPlayedOftenMoveForward) {
  GameTable games;
  for (auto [id, sort] : {std::pair{1, 0}, {2, 5}, {3, 5}, {4, 30}})
    games.INFO.push_back({.id = id, .show = id != 4, .sort = sort});
  auto order = [&] {
    std::string ids;
    for (auto& game : games.INFO) ids += std::to_string(game.id);
    return ids;
  };
  games.SetGameFavourite(3);
  // Only the counted game moves: 3 passes 1 and 2, which stay in this order although 2 has the
  // higher count.
  EXPECT_EQ(order(), "3124");
  games.SetGameFavourite(2);
  EXPECT_EQ(order(), "3214") << "equals keep their order";
  games.SetGameFavourite(4);
  EXPECT_EQ(order(), "3214") << "what is not offered stays where it is";
  games.SetGameFavourite(3, 0);
  EXPECT_EQ(order(), "2134") << "a count that is set moves it by the difference";

  GameTable later;
  later.INFO = games.INFO;
  later.loadGameFavourite();
  EXPECT_EQ(later.GetGameFavourite(4), 10);
  EXPECT_EQ(later.GetGameFavourite(1), 0);
}

TEST(GameListInfo, AButtonHasBothItsPicturesOrTheStockOnes) {
  TestFolder folder;
  searchFolders().push_back(folder.path);
  GameTable games;
  games.INFO = {{.id = 901, .show = true}};
  for (std::string own : {"plaza/res/GameList/bt_game_901", "plaza/res/gameinfo/901/bt_game_901"}) {
    games.INFO[0].model = own.find("gameinfo") != own.npos;
    for (auto [picture, path] : {std::pair{"_0.png", std::string("plaza/general/bt_game_def")}, {"_1.png", own}}) {
      // With _0.png alone the stock picture still holds; the second file completes the pair. The
      // files are empty, so being there is enough.
      writeFile(folder / own + picture, "");
      EXPECT_EQ(games.getGameButtonPath(901), path);
    }
  }
  EXPECT_EQ(games.getGameRulePath(901), "plaza/res/gameinfo/901/rule_help_901");
}
