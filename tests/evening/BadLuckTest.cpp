// What the player reads when something goes wrong, and where he can go on from: a table for each step of his road.
#include <gtest/gtest.h>

#include "TestFolder.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/logon/view/LogonView.h"
#include "plaza/rooms/RoomGroups.h"
#include "practice/auto/Evening.h"
#include "practice/auto/TouchPlayer.h"
#include "store/Files.h"

namespace {

enum Place { Logon = df::SCENE_LOGON, Home = df::SCENE_GAMELIST, Rooms = df::SCENE_ROOMLIST, Table = df::SCENE_GAME };

struct Row {
  const char* misfortune;
  const char* reads;  // sooner or later; empty: nothing that has to do with it
  Place then;         // where he stands free
};

struct BadLuck : testing::Test {
  static constexpr double Patience = 25;  // so long a layer may stand that the player cannot close
  TestFolder phone;
  Evening evening{{.data = phone.path}};
  Driver& run = evening.run;
  double lockedSince = -1, longestLock = 0;

  void TearDown() override {
    EXPECT_TRUE(evening.faults.empty()) << evening.faults.front();
    EXPECT_EQ(evening.quits, 0);
  }
  // Looks on at every turn: a layer over everything needs a way out, or an end.
  void look() {
    auto* lobby = evening.lobby();
    bool locked = lobby && lobby->isWaiting() && !run.find(PopWaitEx::BT_CLOSE);
    if (!locked) lockedSince = -1;
    if (locked && lockedSince < 0) lockedSince = run.stage.now();
    if (locked) longestLock = std::max(longestLock, run.stage.now() - lockedSince);
  }
  void meet(const Row& row, const std::function<void()>& step) {
    SCOPED_TRACE(row.misfortune);
    longestLock = 0;
    ASSERT_TRUE(evening.servers.luck.add(row.misfortune));
    step();
    bool read = !*row.reads;
    auto through = [&] {
      look();
      read = read || run.sees(row.reads);
      return read && evening.shows(row.then);
    };
    std::string texts;
    if (!run.until(through, 300))
      for (auto& text : run.texts()) texts += " [" + text + "]";
    EXPECT_TRUE(read) << "not read: " << row.reads << "; but:" << texts;
    EXPECT_TRUE(evening.shows(row.then)) << "stands at " << (evening.lobby() ? *evening.lobby()->getCurSceneTag() : 0) << texts;
    EXPECT_LE(longestLock, Patience) << "seconds behind a layer that cannot be closed";
    evening.servers.luck.lift();
    run.pass(4);
  }
  void reachLogon() {
    evening.start();
    ASSERT_TRUE(evening.reachLogon()) << evening.trouble();
  }
  void reachHome() {
    ASSERT_NO_FATAL_FAILURE(reachLogon());
    ASSERT_TRUE(evening.logOn("qinglan", "qinglan123")) << evening.trouble();
  }
};

}  // namespace

TEST_F(BadLuck, AtStartUp) {
  ASSERT_NO_FATAL_FAILURE(reachLogon());
  for (const Row& row : {
           Row{"web:GetLogonServer:silent", "", Logon},
           Row{"web:GetLogonServer:refuse", "", Logon},
           Row{"web:GetLogonServer:cut", "", Logon},
           Row{"web:GetLogonServer:garbage", "", Logon},
           Row{"web:GetLogonServer:slow", "", Logon},
           Row{"web:appversion.json:silent", "", Logon},
           Row{"web:appversion.json:refuse", "", Logon},
           Row{"web:appversion.json:cut", "", Logon},
           Row{"web:appversion.json:garbage", "", Logon},
           Row{"web:appversion.json:slow", "", Logon},
       })
    meet(row, [&] { evening.start(); });
  ASSERT_TRUE(evening.logOn("qinglan", "qinglan123")) << evening.trouble();
}
