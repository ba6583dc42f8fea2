#include "practice/PracticeServers.h"

#include "wire/Proof.h"

static constexpr char KnownName[] = "qinglan", KnownPassword[] = "qinglan123";

static void furnish(Accounts& accounts) {
  if (accounts.byName(KnownName)) return;
  auto& known = accounts.add(KnownName, passwordDigest(KnownPassword));
  known.szNickName = "青岚";
  known.cbGender = df::GENDER_FEMALE;
  known.lUserScore = 200000;
  known.lUserInsure = 50000;
  accounts.save();
}

struct Plan {
  const char* name;
  int64_t cell, least, most;
  unsigned type = df::GAME_GENRE_GOLD;
};
static constexpr Plan Plans[] = {
    {"新手场", 10, 500, 0},       {"初级场一", 100, 5000, 0},
    {"初级场二", 100, 5000, 0},   {"中级场", 500, 25000, 5000000},
    {"高级场", 1000, 50000, 0},   {"大师场", 5000, 250000, 0},
    {"至尊场", 10000, 500000, 0}, {"快速场", 100, 5000, 0, df::GAME_GENRE_GOLD | df::TABLE_GENRE_DISTRIBUTE},
};
static constexpr uint16_t FirstRoom = 5701;

static GameServerItem itemOf(const Plan& plan, uint16_t number) {
  GameServerItem item;
  item.wKindID = Mahjong;
  item.wSortID = number;
  item.wServerID = uint16_t(FirstRoom + number - 1);
  item.wServerType = uint16_t(plan.type);
  item.dwMaxPlayer = 180;
  item.dwOnLineCount = 37U * number % 101;
  item.dwServerAddrDX = HereAsNumber;
  item.szServerName = plan.name;
  item.szServerDomain = Here;
  item.lCellScore = plan.cell;
  item.lMinEnterScore = plan.least;
  item.lMaxEnterScore = plan.most;
  return item;
}

PracticeServers::PracticeServers(const PracticeOptions& options)
    : accounts(options.state),
      downloads(options.media),
      logon(luck, options.seed, accounts, house),
      gateway(luck, options.seed),
      web(luck, options.seed, accounts, downloads) {
  furnish(accounts);
  house.gatewayPort = gateway.open("gateway", options.gateway);
  logonPort = logon.open("logon", options.logon);
  web.open(options.web, {logonPort, logon.open("logonagent")});
  for (uint16_t number = 1; number <= std::size(Plans); ++number) openRoom(itemOf(Plans[number - 1], number), options);
}

// Each room can be reached through a second door too, as through an agent.
void PracticeServers::openRoom(GameServerItem item, const PracticeOptions& options) {
  auto number = std::to_string(item.wSortID);
  auto& room = rooms.emplace_back(luck, options.seed + item.wSortID, accounts, item, options.speed);
  item.wServerPort = room.open("room" + number, uint16_t(options.rooms ? options.rooms + item.wSortID - 1 : 0));
  house.rooms.push_back(item);
  house.roomAgents.push_back({item.wServerID, {{1, room.open("agent" + number)}}});
}
