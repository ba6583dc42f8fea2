/*
 * Checks how wanted club settings shrink to a change request, how room presets are put into words,
 * and which tables are offered for a quick change. The first test works on plain values. The other
 * two fill the shared lobby through sampleLobby and then adjust the global ServerManage or
 * GameListInfo before asking for rows.
 */
#include "plaza/club/ClubRules.h"

#include <gtest/gtest.h>

#include "client/GameListInfo.h"
#include "plaza/club/ClubRoomRow.h"
#include "plaza/user/ServerManage.h"
#include "practice/world/PrivateRules.h"
#include "tests/support/SampleLobby.h"

TEST(ClubRules, OnlyWhatDiffersAndMayBeChosenIsSent) {
  tagIMGroupItem club;
  club.GroupProperty.szGroupIntroduce = "旧";
  club.GroupBattleRule = {df::PAY_TYPE_OWNER, df::CURRENCY_KIND_INGOT, 1, true};
  constexpr TeaHouseOption All{true, true, true, true}, OwnerOnly{true, false, true, true};
  struct {
    TeaHouseOption option;
    ClubSettings wanted;
    int kind;
    std::string rule;
  } cases[] = {{All, {"旧", 1, 0, 1}, 0, {1, 0, 1, 1}},
               {All, {"新"}, df::UPDATE_KIND_PROPERTY, {1, 0, 1, 1}},
               {All, {"旧", -1, 1, -1}, df::UPDATE_KIND_BATTLERULE, {1, 1, 1, 1}},
               {All, {"", 2, 7, 0}, df::UPDATE_KIND_PROPERTY | df::UPDATE_KIND_BATTLERULE, {2, 0, 0, 1}},
               {OwnerOnly, {"旧", 2}, 0, {1, 0, 1, 1}}};
  for (auto& c : cases) {
    // A wanted -1 keeps the club's value. In the fourth case 2 is accepted as the first rule byte,
    // while 7 is not accepted as the second, so the rule becomes 2, 0, 0, 1. Under OwnerOnly the
    // same 2 is dropped and no update kind is set.
    auto change = settingsChange(club, c.option, c.wanted);
    EXPECT_EQ(change.cbUpdateKind, c.kind);
    EXPECT_EQ(bytesOf(change.rule), c.rule);
  }
}

TEST(ClubRules, PresetsInWords) {
  Driver run;
  sampleLobby(run);
  ServerManage.optionSpecialList[57] = *BattleOptionSpecial::read(ruleDescription());
  struct {
    std::vector<uint8_t> options;
    std::size_t playerCounts;
    const char* reads;
  } cases[] = {{{}, 2, "无其他特殊玩法"},
               {{1, 0, 3}, 1, "封顶:32倍 "},
               {{9, 3, 1, 1}, 1, "玩法:不报叫 不请胡 "},
               {{0, 2}, 2, "3人 封顶:64倍 玩法:不请胡 "}};
  for (auto& c : cases) {
    ServerManage.optionlist[57].resize(c.playerCounts);
    ClubPresets presets{{1, {.wKindID = 57, .wPlayerCount = 3, .cbSettleKind = df::SETTLE_KIND_TIME, .dwPlayTime = 90}},
                        {2, {.wKindID = 999}}};
    // The first byte picks one cap, and 9 yields none. The second works as bits: 3 names both
    // plays, 2 just the later one.
    for (auto option : c.options) presets[1].addOption(option);
    auto rows = presetRows(&presets);
    // The preset of kind 999 gets no row, since the lobby knows no such game.
    ASSERT_EQ(rows.size(), 1U);
    // 90 seconds are cut down to whole minutes, not rounded up to 2.
    EXPECT_EQ(rows[0].name + rows[0].type, "连环扣1分钟");
    EXPECT_EQ(rows[0].special, c.reads);
  }
}

TEST(ClubRules, TheQuickChangeListsFreeChairsOfOtherTablesOwnGameAndNewestFirst) {
  Driver run;
  sampleLobby(run);
  GameListInfo.INFO.push_back({.id = 28, .show = true});
  constexpr uint32_t Me = 5;
  ClubTables tables;
  auto add = [&](uint16_t kind, uint16_t finished, std::vector<uint32_t> players) {
    auto& table = tables.emplace_back();
    table.dwMappedNum = table.dwCreateTime = uint32_t(tables.size());
    table.wKindID = kind, table.wPlayerCount = 3;
    table.tagTableParam.emplace().wFinishCount = finished;
    for (auto id : players) table.tagTableParam->users.emplace_back().dwGameID = id;
  };
  // Tables are numbered from 1 in order of creation. Number 2 is the player's own, 3 has finished
  // a round, 4 is full and 7 is of an unknown kind. That leaves 5 and 1 of the own game, newest
  // first, then 6.
  add(57, 0, {1}), add(57, 0, {Me}), add(57, 1, {}), add(57, 0, {2, 3, 4}), add(57, 0, {}), add(28, 0, {}), add(999, 0, {});
  std::vector<uint32_t> rooms;
  for (auto& row : fastDeskRows(&tables, 57, Me)) rooms.push_back(row.dwMappedNum);
  EXPECT_EQ(rooms, (std::vector<uint32_t>{5, 1, 6}));
}
