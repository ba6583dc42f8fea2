// A new phone on the log-on page, and what tests of the ways in want to know of it.
#pragma once
#include <algorithm>
#include <filesystem>

#include "floor/store/Files.h"
#include "floor/store/Settings.h"
#include "phone/SimPhone.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/user/GlobalUserItem.h"
#include "tests/support/BadLuckEvening.h"
#include "tests/support/SimulatedPhone.h"
#include "tools/evening/WaysInSteps.h"

struct WaysInEvening : BadLuckEvening {
  explicit WaysInEvening(const std::string& platform, const std::string& profile = {}) : BadLuckEvening(platform, profile) {
    evening.start();
    EXPECT_TRUE(evening.reachLogon()) << evening.trouble();
  }
  void restart() {  // the simulated phone is new too; only its files stay
    evening.start();
    run.until([&] { return !evening.lobby(); });
  }
  bool comesHome() { return evening.reachPage("home", df::SCENE_GAMELIST); }
  void cancelWait() {
    ASSERT_TRUE(run.until([&] { return run.tap(PopWaitEx::BT_CLOSE); }, 6));
  }

  int asked(const std::string& action) const {  // of the web, as the log tells
    int times = 0;
    std::istringstream lines(evening.log);
    for (std::string line; std::getline(lines, line);) times += line.starts_with("funex- asks") && line.find(action) != line.npos;
    return times;
  }
  void expectNowhere(const std::vector<std::string>& secrets) {  // in the log, or in the clear in a file of the phone's own
    saveSettings();
    std::string kept = evening.log;
    for (auto& file : std::filesystem::recursive_directory_iterator(phone.path))
      if (file.is_regular_file()) kept += readFile(file.path()).value_or("");
    for (auto& secret : secrets) EXPECT_EQ(kept.find(secret), std::string::npos) << secret;
  }
};
