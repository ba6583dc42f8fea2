/*
 * Checks that readPreset takes the hand count as a number or as text and splits the options at the
 * bars, and that text without a JSON object gives no preset.
 */
#include "plaza/link/club/BattlePreset.h"

#include <gtest/gtest.h>

TEST(BattlePreset, OptionsAreHexadecimalAndNoObjectIsNoPreset) {
  struct {
    const char* json;
    int hands;  // -1: no preset
    std::vector<int> options;
  } cases[] = {
      {R"({"PlayCount":8,"GameOption":"1|a|ff"})", 8, {1, 10, 255}},
      {R"({"PlayCount":"4","GameOption":""})", 4, {}},
      {"8 hands", -1, {}},
      {"[1]", -1, {}},
      {"7", -1, {}},
  };
  for (auto& c : cases) {
    auto preset = readPreset({1, 57, c.json});
    EXPECT_EQ(preset ? preset->wPlayCount : -1, c.hands) << c.json;
    if (!preset) continue;
    // cbOptionCount marks the used part of the array.
    EXPECT_EQ(std::vector<int>(preset->cbGameOption.begin(), preset->cbGameOption.begin() + preset->cbOptionCount), c.options);
  }
}
