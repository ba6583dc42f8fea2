// Counts and ratios of a full table, not a timed test of the machine. ./check bench prints them.
#include <gtest/gtest.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cmath>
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
#include "plaza/home/view/GameColumn.h"
#include "plaza/lobby/BattleTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/RoomGroups.h"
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

static double mainThreadSeconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

// Every page that the home page and the room list open, there and back. The times are for a quiet machine: only ./check bench
// asks for them.
TEST(Bench, DISABLED_AChangeOfPagesIsShort) {
  mallopt(M_MMAP_THRESHOLD, 1 << 20);  // both as the client's window does
  mallopt(M_TRIM_THRESHOLD, 4 << 20);
  TestFolder data;
  Evening e({.data = data.path});
  e.start();
  ASSERT_TRUE(e.reachLogon() && e.logOn("qinglan", "qinglan123")) << e.trouble();
  struct {
    double scale, most;
  } windows[] = {{1, 25}, {2, 50}};
  for (auto [scale, most] : windows) {
    Atlas::the().serve(Atlas::Reader::Window);
    Picture::useSharp(scale > 1);
    auto paint = [&] {
      Frame frame;
      double start = mainThreadSeconds();
      Atlas::the().keepPacked([&] { Painter(frame, {scale, scale}).tree(*e.run.stage.scene()); });
      double end = mainThreadSeconds();
      for (auto& page : Atlas::the().pages()) page.fresh.clear();  // a window has them in its texture now
      return end - start;
    };
    e.run.pass(2);
    paint();
    std::cout << "at scale " << scale << ", each page's milliseconds for its first picture, and for what its servers add:\n";
    auto change = [&](int page, auto open) {
      double start = mainThreadSeconds();
      open();
      auto there = [&] {
        if (e.lobby()->shows(page)) return true;
        start = mainThreadSeconds();  // only the turn that changes the page counts
        return false;
      };
      ASSERT_TRUE(there() || e.run.until(there, 30)) << "page " << page << " never came";
      double built = mainThreadSeconds() - start, first = (built + paint()) * 1000;
      e.run.pass(2);
      double second = paint() * 1000;
      std::cout << "  page " << page << ": " << std::lround(first) << " + " << std::lround(second) << '\n';
      EXPECT_LE(std::max(first, second), most) << "page " << page;
    };
    auto visit = [&](auto tag, auto... args) {
      int from = *e.lobby()->getCurSceneTag();
      change(tag.id, [&] { e.lobby()->onChangeView(tag, {args...}); });
      change(from, [&] { e.lobby()->onChangeView(); });
    };
    visit(SCENE_USERINFO);
    visit(SCENE_SYSTEM);
    visit(SCENE_SERVICE);
    visit(SCENE_BATTLE_CREATE);
    visit(SCENE_BATTLE_FIND);
    visit(SCENE_BATTLE_LIST);
    visit(SCENE_BATTLE_RECORD);
    visit(SCENE_BENEFIT);
    visit(SCENE_TEAHOUSE);
    visit(SCENE_MATCHLIST);
    for (auto tab : {ShopTab::Bank, ShopTab::Diamonds, ShopTab::Coins}) visit(SCENE_SHOP, tab);
    change(df::SCENE_ROOMLIST, [&] { e.run.tap(GameColumn::GAME_TAG + Mahjong); });
    for (auto tab : {ShopTab::Bank, ShopTab::Diamonds, ShopTab::Coins}) visit(SCENE_SHOP, tab);
    auto& room = e.servers.house.rooms.front();
    change(df::SCENE_GAME, [&] { e.run.tap(entryLimit(room.lMinEnterScore, room.lMaxEnterScore)); });
    change(df::SCENE_ROOMLIST, [&] {
      e.run.stage.keyBack();
      e.run.pass(.5);
      e.run.tap(1);  // the question's yes
    });
    change(df::SCENE_GAMELIST, [&] { e.lobby()->onChangeView(); });
  }
  Picture::useSharp(false);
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
