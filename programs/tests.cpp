#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "tests/support/FirstStart.h"
#include "tests/support/Media.h"

extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\n"; }  // it keeps its caches

int main(int count, char** words) {
  setenv("TZ", "CST-8", 1);  // dates read the same on every machine
  tzset();
  testing::InitGoogleTest(&count, words);
  useMedia(PROJECT_FOLDER);
  testing::UnitTest::GetInstance()->listeners().Append(new FirstStart);
  return RUN_ALL_TESTS();
}
