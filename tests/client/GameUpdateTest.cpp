/*
 * Lets the player start games whose files are missing, damaged or outdated, and counts the answers
 * that come back from StartCheck(). The fixture brings the client into the lobby and removes the
 * installed games, so that a check has something to fetch. servers.luck spoils chosen downloads,
 * and df::ZipDownSupport chooses between one archive and single files. Counters are reset by hand
 * before a new round, because answered() is true as soon as one of them is above 0.
 */
#include "client/GameListInfo.h"
#include "client/QueryDialog.h"
#include "client/df.h"
#include "plaza/lobby/view/ClientScene.h"
#include "tests/support/NewPhone.h"

namespace {
struct GameUpdates : NewPhone {
  int yes = 0, no = 0;
  GameUpdates() {
    EXPECT_TRUE(entersLobby());
    run.pass(1.5);
    GameListInfo.find(57)->show = true;
    forget();
  }
  ClientScene& scene() { return *ClientScene::current(); }
  void forget() {
    removeDirectory(installed("game"));
    GameListInfo.onCheckGame();
  }
  void ask(int kind = 57) {
    scene().StartCheck(kind, scene().bind([this](bool good) { (good ? yes : no)++; }));
  }
  bool answered() {
    return reaches([this] { return yes + no > 0; });
  }
};
}  // namespace

TEST_F(GameUpdates, InstallAsArchiveOrFileByFile) {
  for (bool archive : {true, false}) {
    SCOPED_TRACE(archive);
    df::ZipDownSupport = archive;
    forget();
    yes = 0;
    servers.luck.add("web:g.txt:drop*1");  // a file of the list needs more than one attempt
    ask();
    ASSERT_TRUE(answered());
    run.pass(2);
    EXPECT_EQ(std::pair(yes, no), std::pair(1, 0));
    EXPECT_TRUE(GameListInfo.find(57)->md5);
    EXPECT_EQ(scene().isWaiting(), !archive) << "only a wait that can be closed stays";
    ask();
    run.pass(.1);
    EXPECT_EQ(yes, 2) << "what is there may start at once";
    writeFile(installed("game/chess/sparrowkvmj/res/g.txt"), "damaged");
    for (bool noMD5 : {false, true}) {
      // The damage is found only when the hashes are compared; with noMD5 the file passes as it
      // is.
      GameListInfo.onCheckGame(noMD5);
      EXPECT_TRUE(reaches([] { return !GameListInfo.find(57)->checking; }));
      EXPECT_EQ(GameListInfo.find(57)->md5, noMD5);
    }
  }
}

TEST_F(GameUpdates, BringTheChangedFilesOfEveryGame) {
  auto file = "game/chess/second/res/g.txt";
  auto list = Value::fromJson(listOf({{"second/res/g.txt", "old"}}, "1", "1"));
  list.at("kind") = "58";
  writeFile(package / "game/chess/second/res/filemd5List.json", list.toJson());
  writeFile(package / file, "old");
  GameListInfo.INFO.push_back({.id = 58, .name = "second", .path = "chess", .show = true});
  // The first round installs what is published as version 1; the publishing at its end gives the
  // second round something newer to fetch over the installed copy.
  for (auto* expected : {"old", "new"}) {
    ServerInfo.VersionInfo = servers.downloads.versions("1");
    yes = 0;
    ask(58);
    ASSERT_TRUE(answered());
    EXPECT_EQ(local(file), expected);
    servers.downloads.publish("game/chess/second", "1", "2");
    servers.downloads.change(file, "new");
  }
}

TEST_F(GameUpdates, AnswerNoWhenNothingWholeCame) {
  for (auto [archive, luck] :
       {std::pair{true, "web:sparrowkvmj.zip:drop"}, {false, "web:g.txt:garbage"}, {false, "web:filemd5List.json:silent"}}) {
    SCOPED_TRACE(luck);
    df::ZipDownSupport = archive;
    servers.luck.lift();
    servers.luck.add(luck);
    no = 0;
    ask();
    ASSERT_TRUE(answered());
    // The extra seconds would bring out a second answer or a wait left open.
    run.pass(3);
    EXPECT_EQ(std::pair(yes, no), std::pair(0, 1));
    EXPECT_FALSE(scene().isWaiting());
  }
}

TEST_F(GameUpdates, ThePlayerNeedNotWait) {
  for (auto [archive, luck] : {std::pair{true, "web:sparrowkvmj.zip:silent"}, {false, "web:g.txt:silent"}}) {
    SCOPED_TRACE(luck);
    df::ZipDownSupport = archive;
    forget();
    yes = 0;
    servers.luck.add(luck);
    ask();
    run.pass(3);
    ASSERT_TRUE(run.tap(PopWaitEx::BT_CLOSE));
    run.pass(.1);
    EXPECT_FALSE(scene().isWaiting());
    servers.luck.lift();
    ask();  // the first one is still leaving
    ASSERT_TRUE(answered());
    // Long enough for the abandoned check to answer too, if it still could; only the second one
    // may count.
    run.pass(30);
    EXPECT_EQ(std::pair(yes, no), std::pair(1, 0));
  }
}

TEST_F(GameUpdates, AnOldLobbyIsUpdatedFirst) {
  // The server now names another lobby version than the running one, so the game has to stand
  // back: the lobby is left for its update, and neither answer comes.
  ServerInfo.VersionInfo.at("plaza").at("logic") = "8";
  ask();
  run.pass(1);
  ASSERT_TRUE(run.tap("游戏大厅需要更新，是否现在更新?"));
  run.tap(QueryDialog::BT_CONFIRM);
  EXPECT_TRUE(reaches([this] { return !inLobby(); }));
  EXPECT_EQ(yes + no, 0);
}
