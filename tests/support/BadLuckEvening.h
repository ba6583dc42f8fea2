// Lets a step of the player's road meet a misfortune, and checks that he reads why and is free to go on.
#pragma once
#include <gtest/gtest.h>

#include <iostream>

#include "plaza/lobby/view/ClientScene.h"
#include "plaza/lobby/view/PopWaitEx.h"
#include "tests/support/TestFolder.h"
#include "tools/evening/Evening.h"

struct BadLuckEvening : testing::Test {
  struct Row {
    const char* misfortune;
    const char* reads;  // sooner or later; empty: he notices nothing, or no more than a wait
    int then;           // the page where he stands, free to go on
  };

  static constexpr char Unreachable[] = "当前网络连接失败，请您检查网络状态或尝试重新登录。";
  // Seconds that a layer may stand before the player can close it: 20, and a short request before it.
  static constexpr double Patience = 23;
  using Doors = std::initializer_list<const char*>;
  TestFolder phone;
  Evening evening;
  Driver& run = evening.run;
  double lockedSince = -1, longestLock = 0;

  explicit BadLuckEvening(const std::string& platform = {}, const std::string& profile = {}, unsigned seed = 1)
      : evening({.data = phone.path, .platform = platform, .seed = seed, .profile = profile}) {}
  void TearDown() override {
    if (HasFailure()) std::cerr << evening.log;
    EXPECT_TRUE(evening.faults.empty()) << evening.faults.front();
    EXPECT_EQ(evening.quits, 0);
  }
  void meet(Doors doors, const Row& row, const std::function<void()>& step, const std::function<bool()>& arrived = {}) {
    SCOPED_TRACE(row.misfortune);
    for (std::string door : doors) ASSERT_TRUE(evening.servers.luck.add(door + ":" + row.misfortune));
    step();
    bool read = !*row.reads, there = false;
    longestLock = 0;
    for (double end = run.stage.now() + 400; run.stage.now() < end && !(read && there); run.pass(.25)) {
      look();
      read = read || run.sees(row.reads);
      there = evening.shows(row.then) && (!arrived || arrived());
    }
    std::string texts;
    for (auto& text : run.texts()) texts += "[" + text + "] ";
    EXPECT_TRUE(read) << "not read: " << row.reads << ", but " << texts;
    EXPECT_TRUE(there) << "stands elsewhere, and reads " << texts;
    EXPECT_LE(longestLock, Patience) << "seconds behind a layer that cannot be closed";
    evening.servers.luck.lift();
    run.pass(.5);
    run.tap("取消");
    run.pass(4);
  }
  void look() {
    auto* lobby = evening.lobby();
    bool locked = lobby && lobby->isWaiting() && !run.find(PopWaitEx::BT_CLOSE);
    if (!locked) lockedSince = -1;
    if (locked && lockedSince < 0) lockedSince = run.stage.now();
    if (locked) longestLock = std::max(longestLock, run.stage.now() - lockedSince);
  }
};
