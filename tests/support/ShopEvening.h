// A logged-on player on the home page, with the practice servers and his account there at hand.
#pragma once
#include <gtest/gtest.h>

#include "phone/SimPhone.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/user/GlobalUserItem.h"
#include "practice/world/Orders.h"
#include "tests/support/SimulatedPhone.h"
#include "tests/support/TestFolder.h"
#include "tools/evening/ShopSteps.h"

struct ShopEvening {
  explicit ShopEvening(const std::string& platform) : evening({.data = folder.path, .platform = platform}) {
    EXPECT_TRUE(evening.arriveAs("qinglan")) << evening.trouble();
  }
  ~ShopEvening() {
    // The text after << is built only when the check fails, so front() is not called on an empty
    // list.
    EXPECT_TRUE(evening.faults.empty()) << evening.faults.front();
    // The password is read at the end, so one that was changed meanwhile is the one looked for.
    for (auto& secret : {df::PRIVATEKEY, account.szLogonPass}) EXPECT_EQ(evening.log.find(secret), std::string::npos);
  }
  void open(ShopArgs args) {
    evening.lobby()->onChangeView(SCENE_SHOP, args);
    run.pass(1);
  }
  bool reads(const std::string& words) { return run.awaits(words, 40); }

  // Stands before evening, which is built on its path and, being destroyed first, is gone before
  // the folder is removed.
  TestFolder folder;
  Evening evening;
  Driver& run = evening.run;
  Account& account = *evening.servers.accounts.byName("qinglan");
  Orders& orders = evening.servers.world.get<Orders>();
};
