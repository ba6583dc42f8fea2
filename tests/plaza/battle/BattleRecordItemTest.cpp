/*
 * Checks how finished rooms are read from the web host's rows and turned into the texts a player
 * sees. Reading sorts the rows and tolerates damaged score lists; the other functions take a ready
 * record and work out the winner, the text to copy and the remaining time.
 */
#include <gtest/gtest.h>

#include "client/df.h"
#include "plaza/battle/BattleTexts.h"
#include "tests/support/BattleSamples.h"

// The creation times 1, 3 and 2 come out as 3, 2, 1, so the second row is read back first. Its
// score text is no JSON, which empties the list but keeps the record.
TEST(BattleRecordItem, WebRowsAreReadAsFarAsTheyGoAndTheNewestComesFirst) {
  auto records = readBattleRecords(Value::fromJson(R"([
      {"KindID": "57", "CreateTime": 1, "UserCount": 1, "UserScoreString": "[{\"NickName\": \"4A530F59\", \"Score\": \"-30\"}, {}]"},
      {"MappedNum": 123456, "CreateTime": 3, "UserCount": 3, "UserScoreString": "no JSON"},
      {"CreateTime": 2, "UserCount": 4, "UserScoreString": "[{}, {}]"}])"));
  ASSERT_EQ(records.size(), 3U);
  EXPECT_EQ(records[0].dwMappedNum, 123456U);
  EXPECT_TRUE(records[0].UserScoreList.empty());
  EXPECT_EQ(records[1].UserScoreList.size(), 2U);
  EXPECT_EQ(records[2].wKindID, 57);
  // UserCount caps the list: the row names one user, so the second, empty entry is cut. A count of
  // 4 with two entries simply gives two.
  ASSERT_EQ(records[2].UserScoreList.size(), 1U);
  // The name travels as hexadecimal UTF-16 with the low byte first: 4A53 is U+534A and 0F59 is
  // U+590F.
  EXPECT_EQ(records[2].UserScoreList[0].szNickName, "半夏");
  EXPECT_EQ(records[2].UserScoreList[0].lScore, -30);
}

// A tie at 5 goes to the later player, index 1. A best score of 0 is no win, so the second record
// has no winner.
TEST(BattleRecordItem, TheBigWinnerIsTheLastOfThoseWhoWonMost) {
  EXPECT_EQ(lastBigWinner(sampleRecord({{"甲", 5}, {"乙", 5}, {"丙", 4}}).UserScoreList), 1U);
  EXPECT_FALSE(lastBigWinner(sampleRecord({{"甲", 0}, {"乙", -1}}).UserScoreList));
}

TEST(BattleRecordItem, TimesAndResultsAsTheyAreWritten) {
  auto record = sampleRecord({{"甲", 1200}, {"乙", 0}, {"丙", -1200}});
  // No game is known under this number here, and the text names it 未知 instead of failing.
  record.wKindID = 9;
  // This is 01:05 UTC, so the expected 9:05 is the time in China, with month, day and hour
  // unpadded.
  record.dwCreateTime = 1'551'920'700;
  df::PLATFORM_NAME = "青岚";
  EXPECT_EQ(battleCopyText(record),
            "青岚棋舟苑-未知\n房号:  602318   局数:  8局\n结束时间:   2019-3-7 9:05\n甲:  +1200\n乙:  +0\n丙:  -1200\n");
  record.cbSettleKind = df::SETTLE_KIND_TIME;
  record.dwPlayTime = 605;
  EXPECT_EQ(lengthToTheSecond(record), "10分5秒");

  TH_TableInfo overdue;
  overdue.cbSettleKind = df::SETTLE_KIND_TIME;
  overdue.dwPlayTime = 600;
  // The table has run 700 of its 600 seconds. The remainder of -100 is shown as 0 minutes, not as
  // a negative time.
  EXPECT_EQ(progressOf(overdue, {0, 0, 700, {}}), "0分钟");
}
