#include "tools/evening/Week.h"

#include <gtest/gtest.h>

#include <sstream>

#include "tests/support/TestFolder.h"

TEST(PlayersWeek, FromRegisteringToEverythingStillThere) {
  TestFolder folder;
  std::ostringstream diary;
  EXPECT_TRUE(Week({folder.path}, diary).play()) << diary.str();
}
