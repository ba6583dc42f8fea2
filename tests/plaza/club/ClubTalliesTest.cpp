/*
 * Checks the sums and texts that a club shows about past games: scores, big wins, room results,
 * member order and hidden results. Most tests build their records by hand through the two helpers
 * and call one function on them. The last one moves the Driver's wall clock instead, because
 * hidden results expire by the hour.
 */
#include <gtest/gtest.h>

#include "plaza/club/ClubTallies.h"
#include "plaza/club/HiddenResults.h"
#include "tests/support/SampleLobby.h"

static GroupUserKindScore game(uint16_t kind, int64_t score, std::vector<int64_t> bigWins = {}) {
  GroupUserKindScore row;
  row.wKindID = kind, row.lScore = score, row.ScoreList = std::move(bigWins);
  return row;
}

// Ids run from 70 in seat order, which is where the 70, 71 and 72 in the copied text come from.
static std::vector<UserScoreItem> scoring(std::vector<int64_t> scores) {
  std::vector<UserScoreItem> players(scores.size());
  for (uint32_t i = 0; i < scores.size(); ++i)
    players[i].lScore = scores[i], players[i].dwGameID = 70 + i, players[i].szNickName = "客";
  return players;
}

TEST(ClubTallies, ScoresInHundredthsRoundHalfAwayFromZero) {
  // Kind 95 keeps its scores in hundredths, so 125 is 1.25 and reads +1.3. The sign is kept even
  // when the rest rounds to nothing: -4 reads -0.
  for (auto [score, text] : {std::pair{123, "+1.2"}, {125, "+1.3"}, {-125, "-1.3"}, {100, "+1"}, {-4, "-0"}})
    EXPECT_EQ(kindScoreText(game(95, score)), text);
  EXPECT_EQ(kindScoreText(game(57, 1234)), "+1234");
  EXPECT_EQ(totalScoreText({game(57, 1234), game(12, -34)}), "+1,200.0分");
  // Hundredths are converted before kinds are added: -123.45 + 123 = -0.45, which reads -0.5.
  EXPECT_EQ(totalScoreText({game(95, -12345), game(57, 123)}), "-0.5分");
  EXPECT_EQ(totalScoreText({}), "+0.0分");
  // Twenty times INT64_MAX does not fit into 64 bits; the total must still come out positive.
  EXPECT_EQ(totalScoreText(GroupUserKindScores(20, game(57, INT64_MAX)))[0], '+');
}

TEST(ClubTallies, BigWinsReachTheThresholdOfTheirGame) {
  GroupUserKindScores games{game(57, 0, {-3, 0, 29, 30}), game(95, 0, {499, 500})};
  // A game without a threshold counts all its entries, negative ones included: 4 + 2 = 6.
  EXPECT_EQ(countBigWins(games, {}), 6);
  EXPECT_EQ(countBigWins(games, {{57, 0}}), 5);
  // Thresholds are in whole points, so 5 for kind 95 means 500 hundredths: 499 fails and 500
  // counts.
  EXPECT_EQ(countBigWins(games, {{57, 30}, {95, 5}}), 2);
  // The count is also written into the row, and each call starts it afresh: after 4 and 3 it is
  // now 1.
  EXPECT_EQ(games[0].nWinCount, 1);

  std::vector<GroupBalanceItem> members(2);
  members[0].nWinCountex = 7, members[0].KindScoreList = {{95, 480}, {95, 500}, {12, 1}};
  members[1].nWinCountex = 3;
  // The first member is counted from its list: 500 reaches the threshold and kind 12 has none,
  // which makes 2. The second has no list, so its ready-made 3 stands. Without thresholds the
  // ready-made 7 is used as well.
  EXPECT_EQ(countBigWins(members, {{95, 5}}), 2 + 3);
  EXPECT_EQ(countBigWins(members, {}), 7 + 3);
}

TEST(ClubTallies, ARoomMarksItsFirstWinnerAndIsCopiedAsText) {
  // On a tie the lower seat wins the mark; a room in which nobody is above zero has no winner.
  EXPECT_EQ(firstBigWinner(scoring({-60, 30, 30})), 1u);
  EXPECT_FALSE(firstBigWinner(scoring({0, 0, 0})));
  BattleRecordItem room{.wKindID = 12,
                        .dwMappedNum = 100234,
                        .cbSettleKind = df::SETTLE_KIND_TIME,
                        .dwPlayTime = 90,
                        .dwCreateTime = uint32_t(Date{2026, 3, 5, 9, 7, 1}.moment()),
                        .lBaseScore = 5,
                        .UserScoreList = scoring({1230, 0, -1230})};
  EXPECT_EQ(resultCopyText(room),
            "连环扣-zezo---\n房号：100234\n底分：5\n类型：1分钟\n结束时间：2026-3-5 9:07\n玩家1:客(70) +1230\n玩家2:客(71) "
            "0\n玩家3:客(72) -1230");
  room.cbSettleKind = 9;
  EXPECT_NE(resultCopyText(room).find("类型：无"), std::string::npos);
}

TEST(ClubTallies, MembersAreOrderedAndTheirLastRoomIsNamed) {
  constexpr Date Today{2026, 3, 5, 12};
  struct {
    Date joined, played;
    uint32_t created, rooms;
    const char* text;
  } cases[] = {{{2026, 3, 4}, {2026, 3, 4}, 0, 0, "暂未进行过约战"},
               {{2026, 1, 1}, {2026, 2, 28}, 5, 2, "2026/02/28 "},
               {{2026, 1, 3}, {2026, 3, 2}, 0, 9, "3天前"},
               {{2026, 1, 2}, {2026, 3, 5, 1}, 5, 1, "今天 "},
               {{2025, 1, 1}, {2026, 3, 6}, 1, 2, "--"}};
  std::vector<tagIMGroupMemberUser> members;
  for (auto& c : cases) {
    auto& member = members.emplace_back();
    member.UserInfo.dwGameID = uint32_t(members.size());
    // Member 1 has no rooms and a last-played time equal to its joining time, which reads as never
    // having played.
    member.MemberInfo = {0, SystemTime::of(c.joined), c.created, c.rooms, SystemTime::of(c.played)};
    EXPECT_EQ(lastPlayedText(member.MemberInfo, Today), c.text);
  }
  // All orders run from high to low or new to old. ByLastPlayed puts member 1 last although its
  // time of 4 March is later than those of 3 and 2, because it never played.
  for (auto [order, expected] :
       {std::pair{ByCreated, "24513"}, {ByPlayed, "32541"}, {ByLastPlayed, "54321"}, {ByJoined, "13425"}}) {
    sortMember(members, order);
    std::string ids;
    for (auto& member : members) ids += std::to_string(member.UserInfo.dwGameID);
    EXPECT_EQ(ids, expected);
  }
}

TEST(HiddenResults, BelongToOneClubAndRangeUntilTheNextHourHasPassed) {
  Driver run;
  sampleLobby(run);
  auto openAt = [&](int hour, int minute, uint32_t group = 1) {
    // Each call sets the clock and opens a new HiddenResults, so what was hidden has to outlive
    // the object that hid it.
    run.wall = Date{2026, 12, 20, hour, minute}.moment();
    return HiddenResults(group);
  };
  openAt(10, 50).hide(1, "77");
  openAt(10, 51).hide(2, "77");
  openAt(11, 10).showAll(2);
  EXPECT_TRUE(openAt(11, 20).hides(1, "77"));
  EXPECT_FALSE(openAt(11, 20).hides(0, "77") || openAt(11, 20).hides(2, "77") || openAt(11, 20, 2).hides(1, "77"));
  // Hidden at 10:50, the room stays hidden through the 11 o'clock hour and is back at 12:00.
  EXPECT_FALSE(openAt(12, 0).hides(1, "77"));
}
