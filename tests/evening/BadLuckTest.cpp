// What the player reads when something goes wrong, and where he can go on from: a table for each step of his road.
#include <gtest/gtest.h>

#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "plaza/home/view/GameColumn.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/logon/view/LogonView.h"
#include "plaza/user/RoomGroups.h"
#include "plaza/user/ServerManage.h"
#include "tests/support/BadLuckEvening.h"
#include "tools/evening/Evening.h"
#include "tools/evening/TouchPlayer.h"

namespace {

// The values are the lobby's own scene tags, so a place can be handed to a Row directly as the
// scene where the player must end up.
enum Place { Logon = df::SCENE_LOGON, Home = df::SCENE_GAMELIST, Rooms = df::SCENE_ROOMLIST, Table = df::SCENE_GAME };

// Both a refused and a garbled room list end in the first text; the second belongs to a garbled
// answer at the table.
constexpr char NoRooms[] = "当前游戏没有开放的服务器！", BadTable[] = "桌子信息有误，请重新进入！";

struct BadLuck : BadLuckEvening {
  // Walks the road from the start and stops at the place asked for, so each place includes all the
  // steps before it. Table goes no further than Rooms, because sitting down is left to the test
  // itself. A failed ASSERT leaves only this function, which is why callers wrap it in
  // ASSERT_NO_FATAL_FAILURE; without that a test would go on from the wrong page.
  void reach(Place place) {
    evening.start();
    ASSERT_TRUE(evening.reachLogon()) << evening.trouble();
    if (place == Logon) return;
    ASSERT_TRUE(evening.logOn("qinglan", "qinglan123")) << evening.trouble();
    if (place == Home) return;
    ASSERT_TRUE(evening.openRooms()) << evening.trouble();
  }
  // Made to be asked repeatedly: it answers true once the score sheet lies on the table, and until
  // then moves the game on and answers false. Without a table it also answers false, so a client
  // that is thrown out does not count as having finished its hand.
  bool playedToTheEnd() {
    if (!evening.table() || findNode<ScoreView>(*evening.table())) return evening.table();
    evening.playOn();
    auto* table = findNode<GameClientView>(*run.stage.scene());
    // On another line he has to say again that he is ready.
    if (table && !table->playing() && !evening.lobby()->isWaiting()) run.tap(GameClientView::BT_START);
    return false;
  }
};

}  // namespace

// The first start runs without trouble, so the client has something learnt to fall back on. Two
// questions with seven kinds of luck then make fourteen new starts, and each has to reach the
// logon page.
TEST_F(BadLuck, AtStartUp) {
  ASSERT_NO_FATAL_FAILURE(reach(Logon));
  // The step is a std::string so that the luck can be appended to it. The joined text is a
  // temporary that lives until meet returns, so its c_str() is valid for the whole call.
  for (std::string step : {"GetLogonServer", "appversion.json"})  // what was learnt before still holds
    for (const char* luck : {":silent", ":refuse", ":drop", ":cut", ":garbage", ":noise", ":slow"})
      meet({"web"}, {(step + luck).c_str(), "", Logon}, [&] { evening.start(); });
  // The client of the last unlucky start must still be able to log on.
  ASSERT_TRUE(evening.logOn("qinglan", "qinglan123")) << evening.trouble();
}

// The form is filled in once and each row only presses the button again. That works because a
// failure leaves the player on the logon page.
TEST_F(BadLuck, AtLogOn) {
  ASSERT_NO_FATAL_FAILURE(reach(Logon));
  run.pass(.5);
  run.tap(LogonModeView::CBT_AGREE);
  run.tap(LogonModeView::BT_BY_ACCOUNT);
  run.pass(.5);
  run.tap("请输入您的帐号");
  run.type("qinglan");
  run.tap("请输入您的密码");
  run.type("qinglan123");
  // The slow row has to stay last: it succeeds and leads to the home page, where there is no logon
  // button for another row.
  for (const Row& row : {
           Row{"silent", Unreachable, Logon},
           Row{"refuse", "服务器维护中，请稍后再试。", Logon},
           Row{"drop", Unreachable, Logon},
           Row{"cut", Unreachable, Logon},
           Row{"garbage", "服务器响应异常，请重试。", Logon},
           Row{"noise", Unreachable, Logon},
           Row{"outdated", "程序需要更新，是否重新加载?", Logon},
           Row{"slow", "", Home},
       })
    meet({"logon", "logonagent"}, row, [&] { EXPECT_TRUE(run.tap(LogonView::BT_LOGON)); });
}

TEST_F(BadLuck, OnTheHomePage) {
  ASSERT_NO_FATAL_FAILURE(reach(Home));
  // These misfortunes strike behind the player's back, so even the bad ones must leave him on the
  // home page.
  for (const char* luck : {"silent", "drop", "cut", "garbage", "noise", "slow"})
    meet({"gateway"}, {luck, "", Home}, [&] {
      // The line that is already open has to fall first, so that the client meets the misfortune
      // on a new one. The minute gives it time for more than one attempt.
      evening.servers.gateway.drop();
      run.pass(60);
    });
  // Slow comes last here too, since it opens the rooms and leaves the page with the game's button.
  for (const Row& row : {
           Row{"rooms:silent", Unreachable, Home},
           Row{"rooms:refuse", NoRooms, Home},
           Row{"rooms:drop", Unreachable, Home},
           Row{"rooms:cut", Unreachable, Home},
           Row{"rooms:garbage", NoRooms, Home},
           Row{"rooms:noise", Unreachable, Home},
           Row{"rooms:slow", "", Rooms},
       })
    meet({"logon", "logonagent"}, row, [&] {
      // A list left from an earlier answer could open the rooms with no question asked, and the
      // row would then test nothing.
      ServerManage.roomlist.clear();
      EXPECT_TRUE(run.tap(GameColumn::GAME_TAG + 57));
    });
}

TEST_F(BadLuck, OnTheWayToATable) {
  ASSERT_NO_FATAL_FAILURE(reach(Rooms));
  // Two questions lie on this way, and each row names the one that goes wrong. All failures return
  // to the room list, so the next row can tap the same entry; the slow row ends at the table and
  // therefore closes the list.
  for (const Row& row : {
           Row{"enter:silent", Unreachable, Rooms},
           Row{"enter:refuse", "房间维护中，请稍后再试。", Rooms},
           Row{"enter:outdated", "版本信息不对", Rooms},
           Row{"enter:drop", Unreachable, Rooms},
           Row{"enter:cut", Unreachable, Rooms},
           Row{"enter:garbage", Unreachable, Rooms},
           Row{"enter:noise", Unreachable, Rooms},
           Row{"table:silent", Unreachable, Rooms},
           Row{"table:refuse", "房间维护中，请稍后再试。", Rooms},
           Row{"table:drop", Unreachable, Rooms},
           Row{"table:cut", Unreachable, Rooms},
           Row{"table:garbage", BadTable, Rooms},
           Row{"table:noise", Unreachable, Rooms},
           Row{"slow", "", Table},
       })
    meet({"room", "agent"}, row, [&] { EXPECT_TRUE(run.tap(entryLimit(500, 0))); });
}

// A hand reaches its score sheet whatever happens to the line; the server plays on for whoever is away.
TEST_F(BadLuck, InAHand) {
  ASSERT_NO_FATAL_FAILURE(reach(Rooms));
  // All rows expect the table at the end, for here a misfortune may delay the hand but must not
  // take the player away from it.
  for (const Row& row : {
           Row{"ready:drop*1", "", Table},
           Row{"ready:slow", "已准备，等待其他玩家", Table},
           Row{"ready:silent*1", "", Table},
           Row{"ready:refuse*1", "房间维护中，请稍后再试。", Table},
           Row{"ready:garbage*1", "", Table},
           Row{"push:cut@20*1", "", Table},
           Row{"push:garbage@20*1", "", Table},
           Row{"push:noise@20*1", "", Table},
           Row{"discard:silent*2", "", Table},
           Row{"discard:refuse*1", "", Table},
           Row{"discard:drop*1", "", Table},
           Row{"discard:slow*3", "", Table},
           Row{"discard:cut*1", "", Table},
           Row{"discard:garbage*1", "", Table},
       }) {
    // Each row gets a seat of its own, because the row before has played its hand to the score
    // sheet and left.
    ASSERT_TRUE(evening.sitDown()) << evening.trouble();
    // The tap only says that the player is ready. The last argument then carries the hand to its
    // end, across whatever the row does to the line.
    meet({"room", "agent"}, row, [&] { EXPECT_TRUE(run.tap(GameClientView::BT_START)); }, [&] { return playedToTheEnd(); });
    ASSERT_TRUE(evening.leave()) << evening.trouble();
  }
}
