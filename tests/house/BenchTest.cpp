// Counts and ratios of a full table, not a timed test of the machine. ./check bench prints them.
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <ctime>
#include <new>

#include "floor/app/App.h"
#include "floor/draw/Painter.h"
#include "floor/drive/Driver.h"
#include "floor/stage/Timer.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "tests/support/TestFolder.h"
#include "tools/evening/Evening.h"

#ifndef SANITIZED
static std::size_t allocations = 0;
[[gnu::noinline]] void* operator new(std::size_t size) {
  ++allocations;
  if (void* p = std::malloc(size)) return p;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* p) noexcept { std::free(p); }
[[gnu::noinline]] void operator delete(void* p, std::size_t) noexcept { std::free(p); }
#else
static const std::size_t allocations = 0;
#endif

static void fillTable(Scene& scene) {
  std::string folder = "game/chess/sparrowkvmj/res/";
  scene.add<Sprite>(Middle, folder + "game_back_0");
  struct {
    const char* name;
    Size cell;
  } strips[] = {{"game_handcard", {88, 128}},
                {"game_weave_0", {74, 100}},
                {"game_tablecard_h", {62, 50}},
                {"game_tablecard_h2", {62, 50}},
                {"game_tablecard_v", {46, 64}}};
  for (int i = 0; i < 110; ++i) {
    auto& strip = strips[i % 5];
    scene.add<Sprite>(at(60 + i % 20 * 60, 80 + i / 20 * 110), Picture(folder + strip.name).cell(i % 18, strip.cell));
  }
  for (int i = 0; i < 30; ++i)
    scene.add<Label>(at(100 + i % 6 * 200, 50 + i / 6 * 140), "青岚听雨客 " + std::to_string(i * 1234), 24);
}

TEST(Bench, AFullTableIsOneBatch) {
  Driver run;
  auto& scene = run.show<Scene>();
  fillTable(scene);
  Frame frame, again;
  for (Frame* f : {&frame, &again}) Painter(*f).tree(scene);
  Painter(again).tree(scene);
  std::size_t before = allocations;
  auto start = std::chrono::steady_clock::now();
  int rounds = 200;
  for (int i = 0; i < rounds; ++i) Painter(again).tree(scene);
  double each = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() / rounds;
  std::cout << "draw calls " << frame.runs.size() << ", corners " << frame.corners.size() << ", tree to corners " << each
            << " ms, allocations " << allocations - before << '\n';
  EXPECT_LE(frame.runs.size(), 3u);
  EXPECT_GT(frame.corners.size(), 1500u);
  EXPECT_EQ(allocations, before);
  EXPECT_TRUE(frame == again);  // nothing moved: nothing is drawn
}

TEST(Bench, ARealTableStaysOneBatchThroughAnEvening) {
  TestFolder data;
  Evening e({.data = data.path});
  std::size_t most = 0;
  Timer window;  // packs the atlas as the window's frames would
  window.every(.5, [&] { most = std::max(most, e.run.drawCalls()); });
  e.start();
  ASSERT_TRUE(e.reachLogon() && e.logOn("qinglan", "qinglan123")) << e.trouble();
  for (int sitting = 0; sitting < 2; ++sitting) {
    ASSERT_TRUE(e.openRooms() && e.sitDown() && e.playHand()) << e.trouble();
    ASSERT_TRUE(e.run.tap(ScoreView::BT_GAME_CONTINUE) && e.leave()) << e.trouble();
    e.run.stage.keyBack();
    e.run.pass(2);
  }
  std::cout << "draw calls on the way to a table and back, twice: at most " << most << '\n';
  EXPECT_LE(most, 2u);
}

TEST(Bench, NothingOnTheHomePageAsksForTheFullFrameRate) {
  TestFolder data;
  Evening e({.data = data.path});
  e.start();
  ASSERT_TRUE(e.reachLogon() && e.logOn("qinglan", "qinglan123")) << e.trouble();
  e.run.pass(5);
  EXPECT_FALSE(e.run.until([&] { return e.run.stage.agenda.lively(); }));
}

// Takes half a minute of a real window: only ./check bench asks for it.
TEST(Bench, DISABLED_AStillPageSleeps) {
  App app("Bench");
  if (!app.good()) GTEST_SKIP() << "there is no display";
  auto& scene = app.stage.enter<Scene>(0);
  fillTable(scene);
  constexpr double Settled = 3, seconds = 20;
  std::clock_t before = 0, after = 0;
  scene.after(Settled, [&] { before = std::clock(); });
  scene.after(Settled + seconds, [&] {
    after = std::clock();
    App::quit();
  });
  app.run();
  double share = double(after - before) / CLOCKS_PER_SEC / seconds;
  std::cout << "a still page: " << share * 100 << " % of a core\n";
  EXPECT_LT(share, .001);
}
