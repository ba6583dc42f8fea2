// The road of an evening: from the room's card to the table, hands by touch, a lost line, and home again.
#include "client/QueryDialog.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/settings/view/OptionLayer.h"
#include "tests/support/EmptyPages.h"
#include "tests/support/ServerLinks.h"
#include "tools/evening/TouchPlayer.h"

namespace {

struct TablePage : ServerLinks {
  EmptyPages around{SCENE_LOGON, SCENE_ROOMLIST};
  ClientScene& scene;

  TablePage() : scene(run.show<ClientScene>()) {
    logOn();
    scene.onChangeView(SCENE_LOGON);
    scene.onChangeView(SCENE_ROOMLIST);
    ServerManage.nCurGameKind = 57;
    ServerManage.nCurServerID = 5701;
    scene.showPopWait();
    EXPECT_TRUE(scene.gameFrame().setKindInfo(57, 1).onLogonRoom());
    EXPECT_TRUE(run.until([&] { return page() && !scene.isWaiting(); }, 60));
  }
  GameClientEngine* page() { return dynamic_cast<GameClientEngine*>(scene.getCurScene()); }
  bool sheet() { return page() && findNode<GameClientView>(*page())->scoreSheetOpen(); }
  void playHand(std::function<void()> meanwhile = {}) {
    TouchPlayer player(run, *page(), *page(), page()->getMeChairID(), 3);
    for (int steps = 0; steps < 2000 && !sheet(); ++steps) {
      run.pass(.5);
      if (steps == 40 && meanwhile) meanwhile();
      EXPECT_TRUE(scene.isWaiting() || !player.mustAct() || player.act());
    }
    EXPECT_TRUE(sheet());
  }
};

}  // namespace

TEST_F(TablePage, PlaysHandsChangesTheTableAndLeaves) {
  run.pass(1);
  run.tap(GameTopInfoView::Menu);
  EXPECT_TRUE(run.sees("普通话"));  // the settings, over the table
  run.tap(OptionLayer::BT_CLOSE);
  ASSERT_TRUE(run.tap(GameClientView::BT_START));
  playHand();
  ASSERT_TRUE(run.tap("继续"));
  playHand([this] { servers.room(1).drop(); });
  ASSERT_TRUE(run.tap("换桌"));
  ASSERT_TRUE(run.until([this] { return !scene.isWaiting() && run.find(GameClientView::BT_START); }, 10));
  EXPECT_FALSE(sheet());
  run.pass(21);
  EXPECT_EQ(scene.getCurSceneTag(), SCENE_ROOMLIST.id) << "whoever does not go on leaves the table";
}

TEST_F(TablePage, AsksOnceBeforeItLeaves) {
  run.pass(1);
  run.stage.keyBack();
  run.stage.keyBack();
  run.pass(.5);
  EXPECT_TRUE(run.sees("是否确定退出游戏？"));
  run.tap(QueryDialog::BT_CANCEL);
  run.pass(.5);
  EXPECT_FALSE(run.sees("是否确定退出游戏？"));
  run.tap(GameTopInfoView::Back);
  run.pass(.5);
  run.tap(QueryDialog::BT_CONFIRM);
  EXPECT_TRUE(run.until([this] { return scene.shows(df::SCENE_ROOMLIST); }, 5));
  EXPECT_FALSE(scene.gameFrame().isSocketServer());
}
