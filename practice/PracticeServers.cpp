#include "practice/PracticeServers.h"

#include <algorithm>

#include "wire/Proof.h"

// One player for each window that ./play opens. The password is the name followed by "123".
static void furnish(Accounts& accounts) {
  struct Known {
    std::string name, nickname;
    uint8_t gender;
    uint16_t face;
  };
  for (auto& [name, nickname, gender, face] :
       {Known{"qinglan", "青岚", df::GENDER_FEMALE, 1}, Known{"qizhou", "棋舟", df::GENDER_MANKIND, 4},
        Known{"yuanshan", "远山", df::GENDER_MANKIND, 7}}) {
    if (accounts.byName(name)) continue;
    auto& known = accounts.add(name, passwordDigest(name + "123"));
    known.szNickName = nickname;
    known.cbGender = gender;
    known.wFaceID = face;
    known.lUserScore = 200000;
    known.lUserInsure = 50000;
    if (name == "qinglan") known.lUserMedal = 500;  // enough for a prize
  }
  accounts.save();
}

static constexpr unsigned Gold = df::GAME_GENRE_GOLD;
static constexpr RoomPlan PublicRooms[] = {
    {1, "新手场", Gold, 10, 500},       {2, "初级场一", Gold, 100, 5000},
    {3, "初级场二", Gold, 100, 5000},   {4, "中级场", Gold, 500, 25000, 5000000},
    {5, "高级场", Gold, 1000, 50000},   {6, "大师场", Gold, 5000, 250000},
    {7, "至尊场", Gold, 10000, 500000}, {8, "快速场", Gold | df::TABLE_GENRE_DISTRIBUTE, 100, 5000},
};
static constexpr uint16_t FirstRoom = 5701;

static GameServerItem itemOf(const RoomPlan& plan) {
  GameServerItem item;
  item.wKindID = Mahjong;
  item.wSortID = plan.number;
  item.wServerID = uint16_t(FirstRoom + plan.number - 1);
  item.wServerType = uint16_t(plan.type);
  item.dwMaxPlayer = 180;
  item.dwOnLineCount = 37U * plan.number % 101;
  item.dwServerAddrDX = HereAsNumber;
  item.szServerName = plan.name;
  item.szServerDomain = Here;
  item.lCellScore = plan.cell;
  item.lMinEnterScore = plan.least;
  item.lMaxEnterScore = plan.most;
  return item;
}

PracticeServers::PracticeServers(const PracticeOptions& wanted)
    : options(wanted),
      world(options.state, options.seed),
      accounts(world.get<Accounts>()),
      downloads(options.media),
      logon(luck, options.seed),
      gateway(luck, options.seed, accounts),
      web(luck, options.seed, accounts) {
  furnish(accounts);
  house.gatewayPort = gateway.open("gateway", options.gateway);
  logonPort = logon.open("logon", options.logon);
  house.logonAgentPort = logon.open("logonagent");
  web.open(options.web);
  for (auto& plan : PublicRooms) openRoom(plan);
  desks_.open(*this);
}

// Each room also listens on a second port, which plays the part of an agent.
Room& PracticeServers::openRoom(const RoomPlan& plan) {
  auto number = std::to_string(plan.number);
  auto& room = rooms.emplace_back(luck, options.seed + plan.number, world, itemOf(plan), options.speed);
  room.item.wServerPort = room.open("room" + number, uint16_t(options.rooms ? options.rooms + plan.number - 1 : 0));
  house.roomAgents.push_back({room.item.wServerID, {{1, room.open("agent" + number)}}});
  if (!(plan.type & df::GAME_GENRE_MATCH)) house.rooms.push_back(room.item);
  return room;
}

Room& PracticeServers::room(int number) {
  return *std::ranges::find(rooms, number, [](const Room& one) { return one.item.wSortID; });
}
