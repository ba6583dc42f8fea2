// The lobby's main road by touch, against the practice servers, and what may happen on the way.
#include "ServerLinks.h"
#include "client/GameListInfo.h"
#include "client/ServerInfo.h"
#include "phone/SimPhone.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/logon/LogonFrame.h"
#include "plaza/logon/view/LogonModeView.h"
#include "plaza/room/GameFrameEngine.h"
#include "plaza/rooms/view/RoomListLayer.h"

namespace {

struct LobbyTest : ServerLinks {
  ClientScene* scene = nullptr;

  // Sets up the client's globals before the scene is shown, as the scene starts from them.
  // ServerInfo and GameListInfo are emptied because globals outlive a single test.
  LobbyTest() {
    loadProfile({.platform = "ios", .server = servers.host(), .data = folder.path});
    loadEdition();
    df::LOGONSERVER = "127.0.0.1";
    df::LOGONPORT = servers.logonPort;
    usePhone(std::make_unique<SimPhone>(appdf.platform));
    ServerInfo = {};
    GameListInfo = {};
    GameListInfo.INFO = {editionGame()};
    // Needs the entry set just above for the file's name, and must be written before onCheckGame()
    // looks at the game.
    writeFile(GameListInfo.INFO[0].listFile(), R"({"logic":2,"res":1,"listdata":[]})");  // it is installed
    GameListInfo.onCheckGame();
    std::erase_if(servers.house.rooms, [](auto& room) { return !room.wServerID; });  // nobody is behind that one
    scene = &run.show<ClientScene>();
  }
  // The tag alone is not enough: there must be a current scene as well before a test goes on.
  bool shows(SceneTag<> tag, double limit = 20) {
    return run.until([&] { return scene->getCurSceneTag() == tag.id && scene->getCurScene(); }, limit);
  }
  bool sees(std::string_view text) {
    return run.until([&] { return run.sees(text); });
  }
  void logOn() {  // as the log-on page does it
    scene->onChangeView(SCENE_LOGON);
    LogonFrame frame(told());
    frame.onLogonByAccount("qinglan", "qinglan123");
    // A failed ASSERT leaves only this helper, so home() would still carry on after it.
    ASSERT_EQ(next().code, LogonFrame::LOGON_MODE_ACCOUNT);
  }
  void home() {
    logOn();
    scene->onChangeView(SCENE_GAMELIST);
    // Waits until the scene is no longer busy, so that a test starts from a settled page.
    ASSERT_TRUE(run.until([&] { return !scene->isWaiting(); }));
  }
};

}  // namespace

TEST_F(LobbyTest, FromTheLogonToATableAndBack) {
  scene->onChangeView(SCENE_LOGON);
  run.pass(.5);
  run.tap(LogonModeView::CBT_AGREE);
  ASSERT_TRUE(run.tap(LogonModeView::BT_BY_ACCOUNT));
  run.pass(.4);
  ASSERT_TRUE(run.tap("请输入您的帐号"));
  run.type("qinglan");
  // Return leads from the name to the password without a tap, and the second one sends both.
  run.stage.press(Key::Return);
  run.type("qinglan123");
  run.stage.press(Key::Return);
  ASSERT_TRUE(shows(SCENE_GAMELIST));
  EXPECT_TRUE(run.sees("青岚"));
  run.pass(.1);
  ASSERT_TRUE(run.tap("连环扣"));
  ASSERT_TRUE(shows(SCENE_ROOMLIST));
  run.pass(.1);
  // Tapped by its place and not by words, so a changed layout of the room list can break this
  // step.
  ASSERT_TRUE(run.tap(Point{150, 400}));
  ASSERT_TRUE(shows(SCENE_GAME));
  // The table is left through its frame, and the phone's back key then goes up page by page: from
  // the rooms to the games, and from there to the log-on.
  scene->gameFrame().onExitRoom();
  ASSERT_TRUE(shows(SCENE_ROOMLIST));
  run.stage.keyBack();
  EXPECT_TRUE(shows(SCENE_GAMELIST));
  run.pass(.1);
  run.stage.keyBack();
  EXPECT_TRUE(shows(SCENE_LOGON));
  // Being back at the log-on must also have closed the connection to the gateway.
  EXPECT_FALSE(scene->gateway().isSocketServer());
}
