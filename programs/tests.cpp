#include <gtest/gtest.h>

#include "tests/support/Media.h"

extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\n"; }  // it keeps its caches

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  useMedia(PROJECT_FOLDER);
  return RUN_ALL_TESTS();
}
