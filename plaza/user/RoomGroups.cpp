/*
 * Turns the server's flat room list into groups of like rooms, and derives the texts, levels and
 * suggestions that depend on a room's cell score and coin limits. groupRooms() runs first, and
 * quickRoom() then picks among its result. A group is created only to receive a room at once, so
 * none is empty and its element 0 can be read without a test. Nothing is remembered between calls.
 */
#include "plaza/user/RoomGroups.h"

#include <algorithm>
#include <map>

#include "client/GameListInfo.h"

static bool isDistribute(const GameServerItem& room) { return room.wServerType & df::TABLE_GENRE_DISTRIBUTE; }

std::vector<RoomGroup> groupRooms(const std::vector<GameServerItem>& rooms) {
  std::vector<RoomGroup> groups;
  for (auto& room : rooms) {
    if (room.IsYueZhan() || room.wServerType & df::GAME_GENRE_MATCH) continue;
    auto alike = std::ranges::find_if(groups, [&](auto& group) {
      return isDistribute(group[0]) == isDistribute(room) && group[0].lCellScore == room.lCellScore;
    });
    // The iterator is taken anew from insert(), because growing the vector can invalidate the old
    // one.
    if (alike == groups.end()) alike = groups.insert(groups.end(), RoomGroup{});
    alike->push_back(room);
  }
  return groups;
}

static std::string shortScore(int64_t score) {
  if (score <= 9999) return std::to_string(score);
  // Adding 10000 keeps the remainder's leading zeros: 10500 leaves 500, which becomes "10500",
  // then "0500", then "05", so the text is "1.05W". For 20000 the rest is all zeros;
  // find_last_not_of() gives npos, npos + 1 wraps to 0, and everything is erased: "2W".
  std::string whole = std::to_string(score / 10000), rest = std::to_string(10000 + score % 10000).substr(1);
  rest.erase(rest.find_last_not_of('0') + 1);
  return whole + (rest.empty() ? "" : "." + rest) + "W";
}

std::string entryLimit(int64_t least, int64_t most) {
  if (!least && !most) return "无限制";
  return most ? shortScore(least) + "-" + shortScore(most) : "至少" + shortScore(least);
}

// Cell scores up to which a room has level 1, 2 and so on; above the last it has the top level.
static const std::vector<int64_t>* levels(int kind) {
  static const std::vector<int64_t> nine{10, 100, 500, 1000, 5000, 10000, 50000, 100000, 200000};
  static const std::vector<int64_t> ten{10, 100, 500, 1000, 2000, 5000, 10000, 20000, 50000, 100000};
  static const std::map<int, const std::vector<int64_t>*> games{{28, &ten}, {MahjongKind, &nine}};
  auto game = games.find(kind);
  return game == games.end() ? nullptr : game->second;
}

bool showsCellScore(int kind) { return kind != 28; }

std::optional<int> roomLevel(int kind, int64_t lCellScore) {
  auto* limits = levels(kind);
  if (!limits) return std::nullopt;
  if (!showsCellScore(kind)) return 0;
  // A score equal to a limit still belongs to that limit's level: with the table "nine", 10 gives
  // level 1, 11 gives level 2, and 200001 lies past the last limit and gives level 10.
  return int(std::ranges::lower_bound(*limits, lCellScore) - limits->begin()) + 1;
}

// Tables that one chooses oneself come first. A player exactly at a limit may enter, but is not sent there.
const RoomGroup* quickRoom(const std::vector<RoomGroup>& groups, int64_t lUserScore) {
  // Each pass walks the groups backwards, so the last fitting one in list order wins.
  for (bool distribute : {false, true})
    for (auto group = groups.rbegin(); group != groups.rend(); ++group) {
      auto& room = (*group)[0];
      bool fits = lUserScore > room.lMinEnterScore && (!room.lMaxEnterScore || lUserScore < room.lMaxEnterScore);
      if (fits && isDistribute(room) == distribute) return &*group;
    }
  return nullptr;
}

std::string enterRefusal(const GameServerItem& room, int64_t lUserScore) {
  // Both limits are inclusive here: with 1000 and 5000, a player holding exactly 1000 or 5000 gets
  // in.
  if (lUserScore < room.lMinEnterScore) return "进入至少需要 " + std::to_string(room.lMinEnterScore) + " !";
  if (room.lMaxEnterScore && lUserScore > room.lMaxEnterScore)
    return "进入限制不超过 " + std::to_string(room.lMaxEnterScore) + " !";
  return {};
}
