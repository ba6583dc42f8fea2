// The create page as a club opens it.
#include <gtest/gtest.h>

#include "plaza/battle/view/NBattleCreateLayer.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/user/ServerManage.h"
#include "tests/support/SampleClub.h"

namespace {

// The driver has to be declared first, because the sample club is built on it and the scene and
// club are then looked up in that world.
struct CreateInClub : testing::Test {
  Driver run;
  SampleClub& world = sampleClub(run);
  ClientScene& scene = *ClientScene::current();
  Club& club = *world.clubs.byID(OwnClub);

  CreateInClub() {
    world.clubs.lively = club.item.GroupBattleRule.bAutoCreated = false;
    // Both presets are for the same game and differ in rounds and base score, so a finished table
    // shows which of them it was made from.
    club.presets = {{801, {.wKindID = 57, .wPlayCount = 4, .lBaseScore = 1}},
                    {802, {.wKindID = 57, .wPlayCount = 16, .lBaseScore = 7}}};
  }
  bool backInClub() {
    return run.until([&] { return scene.shows(df::SCENE_TEAHOUSE) && !scene.isWaiting(); });
  }
  // Opens the create page with the club's frame, as the club page would, makes one choice and
  // confirms. The conditions are chained, so a choice that is not on the page stops before
  // confirming.
  void edit(BattleCreateParam::Mode mode, const ClubPresets& preset, const char* choice) {
    scene.onChangeView(SCENE_BATTLE_CREATE, {mode, &scene.teaHouseFrame(), OwnClub, preset});
    EXPECT_TRUE(run.tap(choice) && run.tap(NBattleCreateLayer::BT_SET_CONFIRM) && backInClub());
    run.pass(1);
  }
};

}  // namespace

TEST_F(CreateInClub, TheOwnerOpensAPresetAsItIsAndStaysInHisClub) {
  world.open(OwnClub).onChangeToBattleCreate();
  run.tap("玩法2");
  // For the owner a preset is fixed. This tap must have no effect, which the 16 rounds at the end
  // confirm.
  run.tap("8局");
  ASSERT_TRUE(world.clubs.openByPreset(club, 801));  // the club's own table is no answer to this page
  run.pass(1);
  // The two faults need different words. A refusal is an answer, so the notice about an unknown
  // outcome must stay away even after the long wait; silence leaves it open whether a room exists,
  // and then that notice must come.
  ASSERT_TRUE(world.servers.luck.add("gateway:create:refuse*1"));
  EXPECT_TRUE(run.tap(NBattleCreateLayer::BT_CREATE) && run.awaits(Maintenance));
  EXPECT_FALSE(run.awaits(NBattleCreateLayer::OutcomeUnknown, BaseFrame::LongWait + 1)) << "the gateway has answered";
  ASSERT_TRUE(world.servers.luck.add("gateway:create:silent*1"));
  ASSERT_TRUE(run.tap(NBattleCreateLayer::BT_CREATE));
  EXPECT_TRUE(run.awaits(NBattleCreateLayer::OutcomeUnknown));
  run.tap(NBattleCreateLayer::BT_CREATE);
  run.pass(.5);
  run.tap("确定");
  EXPECT_TRUE(run.awaits("创建房间成功!") && backInClub());
  // The newest table is at the back, and its preset number, rounds and score all have to come from
  // 802.
  auto& table = world.tables.all().back();
  EXPECT_EQ(std::tuple(table.dwConfigID, table.info.wPlayCount, table.info.lBaseScore), std::tuple(802U, 16, 7));
}

// In a club he has merely joined, the player is taken straight into the game, unlike the owner
// above. The club's number must be kept so that the game knows where he came from.
TEST_F(CreateInClub, AMemberSitsDownAtTheTableHeOpens) {
  world.open(JoinedClub).onChangeToBattleCreate();
  ASSERT_TRUE(run.tap(NBattleCreateLayer::BT_CREATE));
  EXPECT_TRUE(run.until([&] { return scene.shows(df::SCENE_GAME); }));
  EXPECT_EQ(ServerManage.nCurGroupID, JoinedClub);
}

TEST_F(CreateInClub, PresetsAreAddedAndChanged) {
  world.open(OwnClub);
  edit(BattleCreateParam::MODE_TH_MODIFY, {{802, club.presets[802]}}, "8局");
  // Only the rounds were tapped, so the base score of 7 has to survive the change.
  EXPECT_EQ(std::tuple(club.presets[802].wPlayCount, club.presets[802].lBaseScore), std::tuple(8, 7));
  edit(BattleCreateParam::MODE_TH_SET, {}, "30分钟");
  ASSERT_EQ(club.presets.size(), 3U);
  // The new preset is looked up as the first entry, which relies on its number sorting ahead of
  // 801 and 802. Half an hour is stored as 1800 seconds.
  EXPECT_EQ(club.presets.begin()->second.dwPlayTime, 1800U);
}

TEST_F(CreateInClub, AMemberWhoIsRemovedIsToldAndLeavesThePage) {
  world.open(JoinedClub).onChangeToBattleCreate();
  auto& owner = *world.servers.accounts.byID(world.clubs.byID(JoinedClub)->owner());
  // An empty answer means that the removal was accepted; otherwise it holds the reason. The owner
  // does it on the server's side while the member still has the create page open.
  ASSERT_EQ(world.clubs.remove(owner, {JoinedClub, world.me().dwUserID, owner.dwUserID, {}}), "");
  EXPECT_TRUE(run.awaits("您已被踢出该茶馆"));
  run.pass(.5);
  run.tap("确定");
  EXPECT_TRUE(backInClub());
}
