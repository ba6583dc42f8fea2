#include "plaza/lobby/view/ClientScene.h"

#include <gtest/gtest.h>

#include "floor/drive/Driver.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/AlertLayer.h"

namespace {
std::vector<std::string> hooks;
constexpr int Back = -1;
struct SampleArgs {
  int tab = 1, sub = 0;
};
template <int N>
struct Sample : Page {
  explicit Sample(ClientScene& s, SampleArgs a = {}) : scene(s), args(a) {}
  void onDestroy() override { hooks.push_back(std::to_string(N) + " goes"); }
  void onEnterTransitionFinish() override {
    hooks.push_back(std::to_string(N) + " comes, tab " + std::to_string(args.tab));
    EXPECT_EQ(scene.getCurScene(), nullptr);
    if (args.sub == Back) scene.onChangeView();  // asked for inside a hook
    if (args.sub > 0) scene.onChangeView(SceneTag<>{args.sub});
  }
  ClientScene& scene;
  SampleArgs args;
};
constexpr SceneTag<> One{901}, Two{902};
constexpr SceneTag<SampleArgs> Three{903};
}  // namespace

TEST(ClientScene, KeepsTheWayBack) {
  ClientScene::registerPage<Sample<1>>(One);
  ClientScene::registerPage<Sample<2>>(Two);
  ClientScene::registerPage<Sample<3>>(Three);
  Driver run;
  auto& scene = run.show<ClientScene>();
  hooks.clear();
  scene.onChangeView(One);
  scene.onChangeView(Two);
  scene.onChangeView(Three, {.tab = 4});
  EXPECT_EQ(hooks, (std::vector<std::string>{"1 comes, tab 1", "1 goes", "2 comes, tab 1", "2 goes", "3 comes, tab 4"}));
  scene.onChangeToDstView(One);
  EXPECT_EQ(scene.getCurSceneTag(), One.id);
  run.stage.keyBack();  // nothing below
  EXPECT_EQ(scene.getCurSceneTag(), One.id);
  scene.onChangeView(Three, {.tab = 1, .sub = Back});
  run.pass(.1);
  EXPECT_EQ(scene.getCurSceneTag(), One.id);
  scene.onChangeView(Three, {.tab = 1, .sub = Two.id});
  run.pass(.1);
  EXPECT_EQ(scene.getCurSceneTag(), Two.id);
  scene.showPopWait();
  scene.onChangeView(SCENE_ROOM_HELP);
  run.pass(.6);
  EXPECT_TRUE(run.sees("功能尚未开放，敬请期待！"));
  EXPECT_FALSE(scene.isWaiting());
  EXPECT_EQ(scene.getCurSceneTag(), Two.id);
}

TEST(PopWaitEx, ClosesForThePlayerAfterItsDelayOnly) {
  Driver run;
  auto& scene = run.show<ClientScene>();
  int cancelled = 0;
  scene.showPopWait({.cancel = scene.bind([&] { ++cancelled; }), .delay = 3});
  run.stage.keyBack();
  run.pass(1.2);
  EXPECT_TRUE(run.sees("正在加载中."));
  EXPECT_FALSE(run.tap(PopWaitEx::BT_CLOSE));
  run.pass(2);
  EXPECT_TRUE(run.tap(PopWaitEx::BT_CLOSE));
  EXPECT_EQ(cancelled, 1);
  EXPECT_FALSE(scene.isWaiting());
}

TEST(AlertLayer, FirstPressCounts) {
  Driver run;
  auto& scene = run.show<Scene>();
  std::string pressed;
  scene.add<AlertLayer>("今日游戏时长已用完！", scene.bind([&] { pressed += "yes "; }), scene.bind([&] { pressed += "no "; }));
  run.tap(AlertLayer::BT_CLOSE);
  run.tap(AlertLayer::BT_CONFIRM);
  run.pass(.2);
  EXPECT_EQ(pressed, "no ");
  EXPECT_FALSE(run.sees("今日游戏时长已用完！"));
}
