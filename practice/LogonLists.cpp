#include <algorithm>

#include "practice/LogonServer.h"

static constexpr char MahjongRules[] =
    R"({"Count":2,"Data":{)"
    R"("type1":{"Count":1,"Content":[{"Name":"封顶","Count":2,"Type":1,"Items":[{"Describe":"六番封顶","Value":6},{"Describe":"不封顶","Value":0}]}]},)"
    R"("type2":{"Count":1,"Content":[{"Name":"玩法","Count":2,"Type":2,"Items":[{"Describe":"报叫","Value":1},{"Describe":"擎胡","Value":2}]}]}}})";

static std::vector<tagCreateOptionItem> createOptions() {
  tagCreateOptionItem three;
  three.wKindID = Mahjong;
  three.wPlayerCount = 3;
  three.wOptionMask = df::OPTION_MASK_COUNT | df::OPTION_MASK_INGOT | df::OPTION_MASK_ROOMCARD;
  three.wSuportPayType = df::PAY_TYPE_OWNER | df::PAY_TYPE_USER;
  three.cbOptionCount = 3;
  three.lMinBaseScore = 1;
  three.lMaxBaseScore = 100;
  for (uint16_t i = 0; i < 3; ++i) {
    auto hands = uint16_t(4 << i);
    three.choices[i] = {hands, 0, hands, 3U * hands, 1U + i, 3U + 3U * i};
  }
  return {three};
}

void LogonServer::openLists() {
  on<GetServer>(df::MDM_MB_SERVER_LIST, df::SUB_MB_GET_SERVER, "rooms", [this](Peer& peer, const GetServer& asked) {
    tellRooms(peer, asked.wKindID);
    peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_SERVER_FINISH);
  });
  on<GetList>(df::MDM_MB_SERVER_LIST, df::SUB_MB_GET_LIST, "games", [this](Peer& peer, const GetList&) {
    tellLists(peer);
    peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_SERVER_FINISH);
  });
  on<GetServerAgent>(df::MDM_MB_SERVER_LIST, df::SUB_MB_GET_SERVER_AGENT, "agents",
                     [this](Peer& peer, const GetServerAgent& asked) {
                       tellAgents(peer, asked.wKindID);
                       peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_SERVER_FINISH);
                     });
}

void LogonServer::tellRooms(Peer& peer, uint16_t kind) {
  std::vector<GameServerItem> rooms;
  std::ranges::copy_if(house_.rooms, std::back_inserter(rooms), [&](auto& room) { return room.wKindID == kind; });
  if (!rooms.empty()) peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_LIST_SERVER, rooms);
}

void LogonServer::tellLists(Peer& peer) {
  std::vector<GameKindItem> kinds{{.wKindID = Mahjong, .wSortID = 1, .szKindName = "连环扣", .szProcessName = "sparrowkvmj"}};
  std::vector<GameOptionBlock> options{{Mahjong, std::string(MahjongRules)}};
  std::vector<tagAccessItem> gateways{{1, house_.gatewayPort, Here}};
  peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_LIST_KIND, kinds);
  peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_GAME_OPTION, options);
  tellRooms(peer, Mahjong);
  peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_CREATE_OPTION, createOptions());
  tellAgents(peer, Mahjong);
  peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_LIST_ACCESS, gateways);
}

void LogonServer::tellAgents(Peer& peer, uint16_t kind) {
  if (kind != Mahjong) return;
  std::vector<AgentItem> agents{{1, 1, HereAsNumber, Here}};
  peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_LIST_AGENT, agents);
  peer.tell(df::MDM_MB_SERVER_LIST, df::SUB_MB_SERVER_AGENT, house_.roomAgents);
}
