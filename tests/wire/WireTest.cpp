#include <gtest/gtest.h>

#include <random>

#include "wire/AccountRecords.h"
#include "wire/ClubRecords.h"
#include "wire/CmdData.h"
#include "wire/GatewayRecords.h"

TEST(Wire, BytesStandWhereTheProtocolHasThem) {
  LogonAccounts ask;
  ask.dwStationID = 2000;
  ask.szAccounts = "青岚";
  auto bytes = bytesOf(ask);
  EXPECT_EQ(bytes.substr(13, 4), std::string("\xD0\x07\0\0", 4));
  EXPECT_EQ(bytes.substr(87, 6), std::string("\x52\x97\x9A\x5C\0\0", 6));
}

TEST(Wire, ReadsARecordOrNothing) {
  tagAccessItem gate{7, 8005, "127.0.0.1"};
  auto bytes = bytesOf(gate);
  ASSERT_TRUE(readRecord<tagAccessItem>(bytes));
  EXPECT_EQ(readRecord<tagAccessItem>(bytes)->szServiceAddr, "127.0.0.1");
  bytes.pop_back();
  EXPECT_FALSE(readRecord<tagAccessItem>(bytes));
}

TEST(Wire, AListOfAWrongLengthIsNone) {
  auto two = bytesOf(std::vector<tagAccessItem>(2));
  EXPECT_EQ(readList<tagAccessItem>(two)->size(), 2U);
  EXPECT_FALSE(readList<tagAccessItem>(two + "x"));
}

TEST(Wire, ACutTailKeepsTheWholeRecords) {
  RoomAgent room;
  room.wServerID = 9;
  room.agents = {{1, 8001}, {2, 8002}, {3, 8003}};
  auto bytes = bytesOf(room);
  bytes.resize(bytes.size() - 1);
  EXPECT_FALSE(readRecord<RoomAgent>(bytes)) << "a room's agents come whole";
  auto read = readRecord<decltype(room.agents)>(bytes.substr(sizeof room.wServerID));
  ASSERT_TRUE(read);
  ASSERT_EQ(read->size(), 2U);
  EXPECT_EQ(read->back().wServicePort, 8002);

  bytes = bytesOf(std::vector<TH_TableParam>{{123456, 1, 60, {{}, {}}}});
  bytes.resize(bytes.size() - 1);
  auto tables = readRecord<std::vector<TH_TableParam>>(bytes);
  ASSERT_EQ(tables->size(), 1U) << "the bytes of a cut user were read as another table";
  EXPECT_EQ(tables->front().users.size(), 1U);
}

TEST(Wire, AClubsListsComeWholeOrNotAtAll) {
  auto bytes = bytesOf(TH_BattleConfig{7, {{}, {}}});
  EXPECT_EQ(readRecord<TH_BattleConfig>(bytes)->configs.size(), 2U);
  EXPECT_FALSE(readRecord<TH_BattleConfig>(bytes + "x"));
}

TEST(Wire, TextKeepsWholeCharactersWithinItsWidth) {
  struct {
    const char *in, *out;
  } cases[] = {
      {"abcde", "abcd"}, {"甲乙丙丁戊", "甲乙丙丁"}, {"abc😀", "abc"}, {"ab😀", "ab😀"}, {"a\xFFz", "a\xEF\xBF\xBDz"}, {"", ""},
  };
  for (auto& c : cases) EXPECT_EQ(*readRecord<Text<4>>(bytesOf(Text<4>(c.in))), c.out);
  EXPECT_EQ(fromUtf16(std::string("a\0\0\xD8z\0", 6)), "a\xEF\xBF\xBDz");
}

TEST(Wire, BlocksSkipTheUnknownAndEndAtZeroOrACut) {
  LogonSuccess user;
  user.dwUserID = 1001;
  user.blocks.add(5, "abc");
  user.blocks.add(df::DTP_BIND_MOBILEPHONE, "13800000000");
  auto bytes = bytesOf(user);
  EXPECT_EQ(readRecord<LogonSuccess>(bytes)->blocks.text(df::DTP_BIND_MOBILEPHONE), "13800000000");
  bytes.pop_back();
  EXPECT_FALSE(readRecord<LogonSuccess>(bytes)->blocks.text(df::DTP_BIND_MOBILEPHONE));
  bytes.resize(338);
  EXPECT_TRUE(readRecord<LogonSuccess>(bytes)->blocks.list.empty());
}

TEST(Wire, NoLogLineShowsASecret) {
  BankUpdate ask{7, 2000, "0123456789ABCDEF"};
  EXPECT_EQ(describe(ask), "{ 7 2000 *** }");
}

TEST(Wire, GarbageNeverReadsPastTheEnd) {
  std::mt19937 dice(7);
  for (int i = 0; i < 3000; ++i) {
    std::string bytes(dice() % 500, '\0');
    for (auto& c : bytes) c = char(dice());
    readRecord<LogonSuccess>(bytes);
    readRecord<std::vector<RoomAgent>>(bytes);
    readRecord<std::vector<GameOptionBlock>>(bytes);
    readRecord<AcquireAuthCodeResult>(bytes);
  }
}

TEST(Wire, AClubsChangeCarriesOnlyTheBlocksItNames) {
  TH_GroupUpdate change;
  change.cbUpdateKind = df::UPDATE_KIND_WEALTH | df::UPDATE_KIND_BATTLERULE;
  change.rule.cbPayType = df::PAY_TYPE_USER;
  auto bytes = bytesOf(change);
  EXPECT_EQ(bytes.size(), 25U);
  EXPECT_EQ(readRecord<TH_GroupUpdate>(bytes)->rule.cbPayType, df::PAY_TYPE_USER);
  EXPECT_FALSE(readRecord<TH_GroupUpdate>(bytes.substr(0, 24)));
}

TEST(Wire, DebtsAreAmountsAndWhatTheMaskLeavesOutIsNone) {
  LogonSuccess user;
  user.dwUserID = 1, user.cbGender = 7, user.lUserScore = -500;
  EXPECT_TRUE(readRecord<LogonSuccess>(bytesOf(user)));
  EXPECT_TRUE(readRecord<BankResult>(bytesOf(BankResult{0, -1, -1, {}})));
  EXPECT_TRUE(readRecord<UserWealth>(bytesOf(UserWealth{df::WEALTH_MASK_SCORE, INT64_MAX, INT64_MIN, -500, INT64_MIN})));
  EXPECT_FALSE(readRecord<UserWealth>(bytesOf(UserWealth{df::WEALTH_MASK_SCORE, 0, 0, INT64_MIN, 0})));
}
