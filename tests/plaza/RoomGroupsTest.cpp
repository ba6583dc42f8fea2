#include "plaza/user/RoomGroups.h"

#include <gtest/gtest.h>

static GameServerItem room(uint16_t id, int64_t cell, unsigned type = 0, int64_t least = 0, int64_t most = 0) {
  GameServerItem item;
  item.wServerID = id;
  item.lCellScore = cell;
  item.wServerType = uint16_t(type);
  item.lMinEnterScore = least;
  item.lMaxEnterScore = most;
  return item;
}

TEST(RoomGroups, SameScoreAndModeShareACard) {
  auto groups = groupRooms({room(1, 100), room(2, 500), room(3, 100, df::TABLE_GENRE_DISTRIBUTE), room(4, 100),
                            room(5, 900, df::TABLE_GENRE_CREATE), room(6, 900, df::GAME_GENRE_MATCH)});
  ASSERT_EQ(groups.size(), 3u);
  EXPECT_EQ(groups[0].size(), 2u);
  EXPECT_EQ(groups[0][0].wServerID, 1);
  EXPECT_EQ(groups[2][0].wServerID, 3);
}

TEST(RoomGroups, LimitsReadShort) {
  struct {
    int64_t least, most;
    const char* text;
  } cases[] = {{0, 0, "无限制"},        {1000, 0, "至少1000"},      {20000, 0, "至少2W"},   {0, 5000, "0-5000"},
               {10000, 50000, "1W-5W"}, {9999, 15000, "9999-1.5W"}, {200000, 0, "至少20W"}, {100500, 0, "至少10.05W"}};
  for (auto& c : cases) EXPECT_EQ(entryLimit(c.least, c.most), c.text);
}

TEST(RoomGroups, LevelsRiseWithTheScore) {
  for (auto [cell, level] : {std::pair{10, 1}, {11, 2}, {200000, 9}, {300000, 10}}) EXPECT_EQ(roomLevel(57, cell), level) << cell;
  EXPECT_EQ(roomLevel(28, 500), 0);
  EXPECT_EQ(roomLevel(9999, 500), std::nullopt);
}

TEST(RoomGroups, QuickStartStaysInsideTheLimits) {
  auto groups =
      groupRooms({room(1, 10, 0, 100, 1000), room(2, 20, 0, 1000, 5000), room(3, 30, df::TABLE_GENRE_DISTRIBUTE, 0, 0)});
  auto quick = [&](int64_t score) { return quickRoom(groups, score) ? (*quickRoom(groups, score))[0].wServerID : 0; };
  EXPECT_EQ(quick(2000), 2);
  EXPECT_EQ(quick(500), 1);
  EXPECT_EQ(quick(1000), 3);  // on a limit of both
  EXPECT_EQ(quick(0), 0);
}

TEST(RoomGroups, StandingOnALimitIsInside) {
  auto item = room(1, 10, 0, 1000, 5000);
  for (int64_t score : {1000, 5000}) EXPECT_EQ(enterRefusal(item, score), "");
  EXPECT_EQ(enterRefusal(item, 999), "进入至少需要 1000 !");
  EXPECT_EQ(enterRefusal(item, 5001), "进入限制不超过 5000 !");
}
