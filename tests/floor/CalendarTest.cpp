#include <gtest/gtest.h>

#include "floor/drive/Driver.h"
#include "floor/stage/Calendar.h"
#include "floor/stage/Countdown.h"

static constexpr Date Thursday{2026, 3, 5, 9, 7, 1};

TEST(Calendar, WritesAndReadsDatesInTheDevicesZone) {
  EXPECT_EQ(Date::at(0), (Date{1970, 1, 1, 8}));  // tests run eight hours east of Greenwich
  EXPECT_EQ(Date::at(Thursday.moment() + .9), Thursday);
  EXPECT_EQ(Thursday.text(), "2026/03/05 09:07:01");
  EXPECT_EQ(Thursday.text("%Y-%-m-%-d %-H:%M 100% %q%-"), "2026-3-5 9:07 100% %q%-");
  EXPECT_EQ(Date::at(1e300).year, 9999);
}

TEST(Calendar, DaysAndWeeksBeginAtMidnightAndOnMonday) {
  EXPECT_EQ(Date::at(startOfDay(Thursday.moment(), -5)), (Date{2026, 2, 28}));
  for (int day : {2, 5, 8}) EXPECT_EQ(Date::at(startOfWeek(Date{2026, 3, day, 23}.moment())), (Date{2026, 3, 2})) << day;
  EXPECT_EQ(Date::at(startOfWeek(Thursday.moment(), -1)), (Date{2026, 2, 23}));
}

TEST(Calendar, TheServersClockRunsOnFromWhatItTold) {
  Driver run;
  ServerClock server{Thursday.moment(), run.stage.now()};
  run.pass(59);
  run.wall += 3600;  // the phone's clock is set forward
  EXPECT_NEAR(server.secondsUntil({2026, 3, 5, 9, 10}), 120, .01);
}

TEST(Countdown, TellsEverySecondOnceAndEndsAtZero) {
  Driver run;
  Countdown clock;
  std::vector<int> heard;
  clock.start(9, [&](int left) { heard.push_back(left); });
  clock.start(2.5, [&](int left) { heard.push_back(left); });
  run.pass(2.4);
  EXPECT_TRUE(clock.running());
  run.pass(10);
  EXPECT_EQ(heard, (std::vector{9, 3, 2, 1, 0}));
  EXPECT_FALSE(clock.running());
  EXPECT_EQ(minutesAndSeconds(2405), "40:05");
}

TEST(Actions, AnEasedStepIsSlowAtBothEnds) {
  Driver run;
  auto& wheel = run.show<Scene>().add<Node>();
  wheel.run(eased(rotateBy(320, 4)));
  for (double angle : {20, 160, 300, 320}) {
    run.pass(1);
    EXPECT_NEAR(wheel.rotation, angle, .01);
  }
}
