/*
 * Sends the lobby lists to a client, either all in one go or just the part it asked for. The small
 * tell functions each send one part, and tellLists() strings them together for one game kind. The
 * request handlers call the same functions and then close with finish(), while other callers of
 * tellLists() supply their own ending. Everything is read from the House, and nothing here changes
 * it.
 */
#include "practice/desks/LogonLists.h"

#include <algorithm>

#include "practice/PracticeServers.h"
#include "practice/world/PrivateRules.h"

static constexpr auto Main = df::MDM_MB_SERVER_LIST;

// Without a room of this kind no message goes out, not even an empty list, so the closing message
// is then the whole answer.
static void tellRooms(Peer& peer, const House& house, uint16_t kind) {
  std::vector<GameServerItem> rooms;
  std::ranges::copy_if(house.rooms, std::back_inserter(rooms), [&](auto& room) { return room.wKindID == kind; });
  if (!rooms.empty()) peer.tell(Main, df::SUB_MB_LIST_SERVER, rooms);
}

static void tellAgents(Peer& peer, const House& house, uint16_t kind) {
  if (kind != Mahjong) return;
  peer.tell(Main, df::SUB_MB_LIST_AGENT, AgentItem{1, 1, HereAsNumber, Here});
  peer.tell(Main, df::SUB_MB_SERVER_AGENT, house.roomAgents);
}

void tellLists(Peer& peer, const House& house) {
  peer.tell(Main, df::SUB_MB_LIST_KIND,
            GameKindItem{.wKindID = Mahjong, .wSortID = 1, .szKindName = "连环扣", .szProcessName = "sparrowkvmj"});
  peer.tell(Main, df::SUB_MB_GAME_OPTION, GameOptionBlock{Mahjong, ruleDescription()});
  tellRooms(peer, house, Mahjong);
  peer.tell(Main, df::SUB_MB_CREATE_OPTION, createOption());
  tellAgents(peer, house, Mahjong);
  peer.tell(Main, df::SUB_MB_LIST_ACCESS, tagAccessItem{1, house.gatewayPort, Here});
}

// Ends the answer to a request. Since the parts may send nothing, this is the one message a client
// can count on.
static void finish(Peer& peer) { peer.tell(Main, df::SUB_MB_SERVER_FINISH); }

static void openListDesk(PracticeServers& servers) {
  auto& house = servers.house;
  servers.logon.on<GetServer>(Main, df::SUB_MB_GET_SERVER, "rooms", [&house](Peer& peer, const GetServer& asked) {
    tellRooms(peer, house, asked.wKindID);
    finish(peer);
  });
  servers.logon.on<GetList>(Main, df::SUB_MB_GET_LIST, "games", [&house](Peer& peer, const GetList&) {
    tellLists(peer, house);
    finish(peer);
  });
  servers.logon.on<GetServerAgent>(Main, df::SUB_MB_GET_SERVER_AGENT, "agents", [&house](Peer& peer, const auto& asked) {
    tellAgents(peer, house, asked.wKindID);
    finish(peer);
  });
  // Requests refused in this group get the same end mark, so they look like an answer with nothing
  // in it.
  servers.logon.refuses(Main, [](Peer& peer, const CCmd_Data&) { finish(peer); });
}

static const bool known = Desks<PracticeServers>::add(openListDesk);
