// Ten rounds through every exhibit in a real window. It takes minutes: only ./check bench asks for it.
#include <gtest/gtest.h>
#include <malloc.h>

#include <algorithm>
#include <fstream>
#include <set>

#include "floor/app/App.h"
#include "floor/base/Log.h"
#include "tests/gallery/Gallery.h"

static double residentMegabytes() {
  std::size_t all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return double(resident) * 4096 / (1 << 20);
}

static double heapMegabytes() { return double(mallinfo2().uordblks + mallinfo2().hblkhd) / (1 << 20); }

// Once the page has opened, nothing on it asks for the full frame rate again.
static bool calmsDown(Driver& run) {
  run.pass(8);
  return !run.until([&] { return run.stage.agenda.lively(); }, 4);
}

TEST(Bench, DISABLED_EveryPageIsCheapAndLeavesNothingBehind) {
  App app("Bench");
  ASSERT_TRUE(app.good());
  logging::sink = [](const std::string&) {};
  std::size_t mostCalls = 0;
  std::set<std::string> awake, adorned;
  double heapAfterSecond = 0;
  for (int round = 1; round <= 10; ++round) {
    double mostResident = 0;
    for (Exhibit* exhibit : Exhibit::all()) {
      Driver run;
      exhibit->open(run);
      run.pass(1.5);
      app.show(run.stage);
      mostResident = std::max(mostResident, residentMegabytes());
      mostCalls = std::max(mostCalls, run.drawCalls());
      if (!calmsDown(run))
        awake.insert(exhibit->name);
      else if (run.stage.agenda.moving())
        adorned.insert(exhibit->name);
    }
    if (round == 2) heapAfterSecond = heapMegabytes();
    std::cout << "round " << round << ": " << residentMegabytes() << " MB resident (at most " << mostResident << "), "
              << heapMegabytes() << " MB of heap" << std::endl;
  }
  std::cout << Exhibit::all().size() << " exhibits, at most " << mostCalls << " draw calls\n"
            << "at the full frame rate: " << testing::PrintToString(awake) << '\n'
            << "with ornaments: " << testing::PrintToString(adorned) << "\nall others sleep\n";
  EXPECT_EQ(awake, (std::set<std::string>{"chat-recording", "wait", "wait-plain"}));  // these show progress, and soon end
  EXPECT_LE(heapMegabytes(), heapAfterSecond + .1);
  logging::sink = nullptr;
}
