#include "plaza/link/LogonLists.h"

#include <gtest/gtest.h>

#include "client/GameListInfo.h"
#include "client/df.h"
#include "floor/stage/Stage.h"
#include "plaza/user/ServerManage.h"

namespace {
struct LogonLists : testing::Test {
  Stage stage;
  MessageTable table;
  LogonLists() { listenToLists(table); }
  MessageTable::Taken hear(unsigned sub, const std::string& body) { return table.take({df::MDM_MB_SERVER_LIST, sub, body}); }
};

GameServerItem room(uint16_t kind, uint16_t sort, uint16_t server, uint16_t type = 0) {
  GameServerItem item;
  item.wKindID = kind, item.wSortID = sort, item.wServerID = server, item.wServerType = type;
  return item;
}
}  // namespace

TEST_F(LogonLists, AnAnswerReplacesTheRoomsOfItsKindsAndAllMatchRooms) {
  hear(df::SUB_MB_LIST_SERVER, bytesOf(std::vector{room(58, 1, 1, df::GAME_GENRE_MATCH), room(57, 1, 2)}));
  EXPECT_TRUE(ServerManage.GetMatchInfo(1, 58) && !ServerManage.GetMatchInfo(1, 57) && !ServerManage.GetMatchInfo(2, 57));
  hear(df::SUB_MB_LIST_SERVER, bytesOf(std::vector{room(57, 9, 3), room(57, 5, 4), room(57, 9, 5)}));
  std::string order;
  for (auto& one : *ServerManage.GetRoomList()) order += std::to_string(one.wServerID);
  EXPECT_EQ(order, "435");
  EXPECT_TRUE(ServerManage.matchlist.empty());
  EXPECT_FALSE(ServerManage.GetRoomInfo(1));
  EXPECT_EQ(ServerManage.SeachRoomInfo(1)->wKindID, 58);

  ServerManage.lUpdateTime.clear();
  EXPECT_EQ(hear(df::SUB_MB_LIST_SERVER, bytesOf(room(57, 1, 9)) + "x"), MessageTable::Unreadable);
  EXPECT_EQ(ServerManage.GetRoomList()->size(), 3U);
  EXPECT_TRUE(ServerManage.lUpdateTime.empty());
}

TEST_F(LogonLists, GamesTheServerDoesNotNameAreHiddenAndUnknownOnesIgnored) {
  for (int id : {1, 2, 3, 4}) GameListInfo.INFO.emplace_back().id = id;
  GameListInfo.Favourite[4] = 1;
  std::vector<GameKindItem> kinds(4);
  kinds[0].wKindID = 1, kinds[0].wSortID = 15;
  kinds[1].wKindID = 2, kinds[1].wSortID = 12;
  kinds[2].wKindID = 4, kinds[2].wSortID = 20;
  kinds[3].wKindID = 99;
  hear(df::SUB_MB_LIST_KIND, bytesOf(kinds));
  std::string order;
  for (auto& game : GameListInfo.INFO)
    if (game.show) order += std::to_string(game.id);
  EXPECT_EQ(order, "421");
  EXPECT_EQ(GameListInfo.INFO.size(), 4U);

  df::StationSupport = true;
  df::STATION_ID = 1000;
  GameListInfo.STATION_GAME[1000] = {1};  // the station's own comes first
  hear(df::SUB_MB_LIST_KIND, bytesOf(kinds));
  EXPECT_EQ(GameListInfo.INFO[0].id, 1);
}

TEST_F(LogonLists, CreateOptionsCountOnlyTheirValidChoices) {
  tagCreateOptionItem option;
  option.wKindID = 57, option.cbOptionCount = 3;
  for (auto& choice : option.choices) choice.wPlayCount = 8;
  hear(df::SUB_MB_CREATE_OPTION, bytesOf(std::vector{option}));
  auto& read = ServerManage.GetBattleOption()->at(0);
  EXPECT_EQ(read.choices[2].wPlayCount, 8);
  EXPECT_EQ(read.choices[3].wPlayCount, 0);
}

TEST_F(LogonLists, RuleDescriptionsOfAnyAgeAreRead) {
  std::vector<GameOptionBlock> blocks{
      {57, R"({"Count":1,"Data":{"type1":{"Count":2,"Content":[{"Name":"旧"},
              {"Name":"玩法","Count":1,"Type":2,"Items":[{"Describe":"甲","Value":4},{"Describe":"多"}]}]}}})"},
      {58, R"({"Count":"1","Data":{"type1":{"TypeCount":1,"TypeContent":[
              {"ItemName":"底分","ItemCount":1,"ItemType":3,"Items":[{"D":"分","Min":1,"Max":9}]}]}}})"},
  };
  hear(df::SUB_MB_GAME_OPTION, bytesOf(blocks));
  auto& choice = ServerManage.GetBattleOptionSpecial(57)->config.at(0);
  EXPECT_EQ(choice.name, "玩法");
  ASSERT_EQ(choice.items.size(), 1U);
  EXPECT_EQ(choice.items[0].value, 4);
  EXPECT_EQ(ServerManage.GetBattleOptionSpecial(58)->config.at(0).items.at(0).max, 9);
  for (const char* broken : {"", "no document", "[1]", R"({"Count":2,"Data":{"type1":{"Content":[{"Name":"半"}]}}})"}) {
    hear(df::SUB_MB_GAME_OPTION, bytesOf(std::vector<GameOptionBlock>{{57, broken}, {61, R"({"Count":0})"}}));
    EXPECT_EQ(ServerManage.GetBattleOptionSpecial(57)->config.at(0).name, "玩法") << broken;
    EXPECT_FALSE(ServerManage.GetBattleOptionSpecial(61)) << broken;
  }
}

TEST_F(LogonLists, GatewaysComeWholeOrNotAtAll) {
  hear(df::SUB_MB_LIST_ACCESS, std::string(136, '\0'));
  EXPECT_EQ(ServerManage.TeaHouseServer.size(), 2U);
  hear(df::SUB_MB_LIST_ACCESS, std::string(100, '\0'));
  EXPECT_TRUE(ServerManage.TeaHouseServer.empty());
}
