#include <gtest/gtest.h>

#include "game/sparrowkvmj/protocol/Scenes.h"

using namespace cmd;

// Behind the reader chairs, counts and cards are used as indices.
TEST(GameRecords, NothingUnsoundComesThroughTheDoor) {
  auto accepted = [](const auto& record) {
    return readRecord<std::remove_cvref_t<decltype(record)>>(bytesOf(record)).has_value();
  };
  EXPECT_TRUE(accepted(OutCardNotify{0, 2, 0x11}));
  EXPECT_FALSE(accepted(OutCardNotify{0, 3, 0x11}));
  EXPECT_FALSE(accepted(OutCardNotify{0, INVALID_CHAIR, 0x11}));
  EXPECT_FALSE(accepted(OutCardNotify{0, 2, 0x1A}));
  EXPECT_FALSE(accepted(OperateResult{0, 1, WIK_PENG, {0, 0, 0}, 0, 0}));
  EXPECT_FALSE(accepted(ChiHuResult{0, 1, 0, 0x11, 0, 0, 12, {}}));
  EXPECT_FALSE(accepted(VoicePhrase{8, 0}));
  EXPECT_TRUE(accepted(BaoHuNotify{INVALID_CHAIR, 0, 1, 0}));

  EXPECT_TRUE(accepted(PlayScene{}));
  auto spoiled = [&](auto spoil) {
    PlayScene scene;
    spoil(scene);
    return !accepted(scene);
  };
  EXPECT_TRUE(spoiled([](PlayScene& s) { s.cbDiscardCount[1] = MAX_DISCARD + 1; }));
  EXPECT_TRUE(spoiled([](PlayScene& s) { s.cbWeaveCount[0] = 4; }));
  EXPECT_TRUE(spoiled([](PlayScene& s) { s.cbWeaveCount[0] = 1; }));  // counted, but empty
  EXPECT_TRUE(spoiled([](PlayScene& s) { s.wOutCardUser = 1; }));     // without its card
  EXPECT_TRUE(spoiled([](PlayScene& s) { s.cbCardData[2][10] = 0x31; }));
  EXPECT_FALSE(readRecord<GameEnd>(bytesOf(GameEnd{}).substr(1)));
}
