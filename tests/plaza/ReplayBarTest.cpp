// The replay bar under a game other than the mahjong: one that paces its own steps and has no exit question of its own.
#include <gtest/gtest.h>

#include "plaza/lobby/GameRegistry.h"
#include "plaza/lobby/view/AlertLayer.h"
#include "tests/support/SampleReplay.h"
#include "tools/evening/Nodes.h"

namespace {

struct SlowGame : GameModel, VideoGame {
  using GameModel::GameModel;
  TableView* onCreateView() override { return nullptr; }
  void onEventSceneMessage(uint16_t, const CCmd_Data&) override {}
  void onEventGameMessage(const CCmd_Data&) override {}
  void onUpdateUser() override {}
  void onQueryExitGame() override {}

  std::any onGameVideoMessage(uint16_t sub, const std::string&, uint16_t) override { return sub; }
  int getGameStartCmdCount() const override { return 1; }
  int getGameEndCmdCount() const override { return 1; }
  bool BeginVideoAction(const VideoStep&) override { return true; }
  void ResetVideoGameView() override {}
  void BeginVideoActionData(const VideoStep&) override {}
  void UpdateVideoView() override {}
};

struct ReplayBar : testing::Test {
  Driver run;
  ClientScene& scene = sampleLobby(run);
  GameMaker mahjong = *findGame(57);

  ReplayBar() {
    registerGame<SlowGame, SlowGame>(57);
    scene.onChangeView(SCENE_GAMELIST);
    scene.onStartGameVideo(57, sampleReplay(4));
  }
  ~ReplayBar() override { registerGame(57, mahjong); }
};

TEST_F(ReplayBar, AGameThatPacesItselfGetsNoStepUntilItAsks) {
  auto& playback = replayBar(run, scene)->playback();
  playback.StartPlayVideo();
  run.pass(10);
  EXPECT_EQ(playback.step(), 0);
  playback.BeginNextStep(.2);
  run.pass(.3);
  EXPECT_EQ(playback.step(), 1);
  run.pass(10);
  EXPECT_EQ(playback.step(), 1);
}

TEST_F(ReplayBar, ItsOwnExitQuestionIsAskedOnceAndAgainAfterANo) {
  auto& bar = *replayBar(run, scene);
  for (auto* answer : {"取消", "确定"}) {
    ASSERT_TRUE(scene.shows(df::SCENE_GAME));
    for (int twice = 0; twice < 2; ++twice) static_cast<TableControl&>(bar).onKeyBack();
    run.pass(.5);
    EXPECT_EQ(seenNodes<AlertLayer>(scene).size(), 1u);
    EXPECT_TRUE(run.sees("是否退出当前录像?") && run.tap(answer));
    run.pass(1);
  }
  EXPECT_TRUE(scene.shows(df::SCENE_GAMELIST));
}

}  // namespace
