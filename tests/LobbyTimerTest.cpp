/*
 * Checks on driven time that a LobbyTimer started while TimeControl.SERVER is set ticks until
 * Clean(), and that one started before that does not tick.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "client/TimeControl.h"
#include "drive/Driver.h"

TEST(LobbyTimer, RunsOnlyWhileTheLobbyDoes) {
  Driver run;
  TimeControl.Clean();
  LobbyTimer early, steady, faulty;
  int ticks = 0, faults = 0;
  early.every(1, [&] { ticks++; });
  run.pass(2.5);
  EXPECT_EQ(ticks, 0);

  TimeControl.SERVER = true;
  steady.every(1, [&] { ticks++; });
  faulty.every(1, [&] {
    if (++faults == 2) throw std::runtime_error("on purpose");
  });
  run.pass(4.5);
  // All four ticks in 4.5 seconds are from steady; early adds none.
  EXPECT_EQ(ticks, 4);
  EXPECT_EQ(faults, 2) << "a fault ends its own clock alone";
  EXPECT_TRUE(steady.running());

  TimeControl.Clean();
  run.pass(3);
  EXPECT_EQ(ticks, 4);
  EXPECT_FALSE(steady.running());
}
