#include "plaza/link/LogonLists.h"

#include <algorithm>

#include "client/AgentManage.h"
#include "client/GameListInfo.h"
#include "floor/stage/Stage.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

static constexpr int OwnGamesFirst = 10000;

static bool isOwnGame(int kind) { return df::StationSupport && GameListInfo.isStationGame(int(stationID()), kind); }

static void onSubGameListInfo(const std::vector<GameKindItem>& kinds) {
  for (auto& game : GameListInfo.INFO) game.show = false;
  for (auto& kind : kinds)
    if (auto* game = GameListInfo.find(kind.wKindID)) {
      game->show = true;
      game->sort = kind.wSortID - GameListInfo.GetGameFavourite(kind.wKindID) - (isOwnGame(kind.wKindID) ? OwnGamesFirst : 0);
    }
  GameListInfo.order();
}

static void onSubRoomListInfo(const std::vector<GameServerItem>& rooms) {
  std::map<int, ServerTableOfGames::Rooms> byKind;
  ServerManage.matchlist.clear();
  for (auto& room : rooms) {
    byKind[room.wKindID].push_back(room);
    if (room.wServerType & df::GAME_GENRE_MATCH) ServerManage.matchlist.push_back(room);
  }
  for (auto& [kind, list] : byKind) {
    std::ranges::stable_sort(list, [](auto& a, auto& b) { return a.wSortID < b.wSortID; });
    ServerManage.lUpdateTime[kind] = Stage::the().now();
    ServerManage.roomlist[kind] = std::move(list);
  }
}

static void onSubCreateOption(const std::vector<tagCreateOptionItem>& options) {
  ServerManage.optionlist.clear();
  for (auto option : options) {
    for (std::size_t i = option.cbOptionCount; i < option.choices.size(); ++i) option.choices[i] = {};
    ServerManage.optionlist[option.wKindID].push_back(option);
  }
}

static void onSubGameOptionInfo(const std::vector<GameOptionBlock>& blocks) {
  for (auto& block : blocks) {
    if (block.szOption.size() <= 2) return;  // an empty description ends the list
    auto special = BattleOptionSpecial::read(block.szOption);
    if (!special) return;  // a broken description ends the list too
    ServerManage.optionSpecialList[block.wKindID] = *special;
  }
}

void listenToLists(MessageTable& answers) {
  constexpr auto Main = df::MDM_MB_SERVER_LIST;
  answers.onList<GameKindItem>(Main, df::SUB_MB_LIST_KIND, onSubGameListInfo);
  answers.onList<GameServerItem>(Main, df::SUB_MB_LIST_SERVER, onSubRoomListInfo);
  answers.onList<tagCreateOptionItem>(Main, df::SUB_MB_CREATE_OPTION, onSubCreateOption);
  answers.on<std::vector<GameOptionBlock>>(Main, df::SUB_MB_GAME_OPTION, onSubGameOptionInfo);
  answers.on<RestBytes>(Main, df::SUB_MB_LIST_ACCESS, [](auto& body) {
    ServerManage.TeaHouseServer = readList<tagAccessItem>(body).value_or(std::vector<tagAccessItem>());
  });
  answers.onList<AgentItem>(Main, df::SUB_MB_LIST_AGENT, [](auto& agents) {
    for (auto& agent : agents)
      AgentManage.AgentList[agent.wAgentID] = {agent.wAgentLevel, agent.dwServiceAddr, agent.szServiceDomain};
  });
  answers.on<std::vector<RoomAgent>>(Main, df::SUB_MB_SERVER_AGENT, [](auto& rooms) {
    for (auto& room : rooms) {
      auto& ports = AgentManage.ServerAgentInfo[room.wServerID];
      ports.clear();
      for (auto& port : room.agents) ports.push_back({port.wAgentID, port.wServicePort});
    }
  });
}
