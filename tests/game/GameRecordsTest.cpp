#include <gtest/gtest.h>

#include "game/sparrowkvmj/protocol/Scenes.h"

using namespace cmd;

template <class Record>
static bool accepted(const Record& record) {  // by the player on chair 0
  return readFor<Record>(0, bytesOf(record)).has_value();
}

// Behind the reader chairs, counts and cards are used as indices.
TEST(GameRecords, NothingUnsoundComesThroughTheDoor) {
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
  EXPECT_TRUE(spoiled([](PlayScene& s) { s.cbCardCount[0] = 11, s.cbCardData[0][10] = 0x31; }));
  EXPECT_FALSE(accepted(SendCardNotify{0x31, 0, 0}));
  EXPECT_FALSE(readRecord<GameEnd>(bytesOf(GameEnd{}).substr(1)));
}

TEST(GameRecords, WhatNobodyReadsMayHoldAnything) {
  constexpr CardData Stray = 0xCC;
  constexpr int64_t Huge = INT64_MIN;
  GameEnd end;
  end.lCellScore = end.lGameScore[3] = end.lZiMoAddScore[0][3] = end.SettlementInfo[3].lTransferScore = Huge;
  end.SettlementInfo[0].nChiHuFanShu[3] = INT32_MIN;
  end.cbCardData[0][0] = Stray;
  EXPECT_TRUE(accepted(end));

  PlayScene scene;
  scene.cbDiscardCard[1][0] = scene.cbCardData[0][0] = scene.cbSendCardData = scene.cbActionCard = scene.cbCardCount[1] = Stray;
  scene.nGameActionFanShu[0][0] = INT32_MIN;
  scene.TransferInfoArray[0].lTransferScore[0] = Huge;
  EXPECT_TRUE(accepted(scene));

  GameStart start{.wBankerUser = 1};
  start.cbCardData.back() = Stray;
  EXPECT_TRUE(accepted(start));
  EXPECT_TRUE(accepted(SendCardNotify{Stray, 0, 1}));
  EXPECT_TRUE(accepted(OperateResult{0, 1, WIK_PENG, {0x11, Stray, Stray}, 0, 0}));
  EXPECT_TRUE(accepted(ChiHuResult{0, 1, 0, 0x11, 0, 0, 1, {0x11, Stray}}));
  EXPECT_TRUE(accepted(GameActionNotify{{0, GAME_ACTION_WIND, 0, 1}, {0, 0, 0, INT32_MIN}}));
  EXPECT_TRUE(accepted(TransferNotify{0, 0, {0, 0, 0, Huge}}));
}
