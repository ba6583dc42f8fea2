// The room list's rules: which rooms share a card, what the card shows, which one suits the player's coins.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "wire/LogonRecords.h"

using RoomGroup = std::vector<GameServerItem>;  // the first room is the one shown and entered

std::vector<RoomGroup> groupRooms(const std::vector<GameServerItem>&);
std::string entryLimit(int64_t least, int64_t most);         // 0: no such limit
std::optional<int> roomLevel(int kind, int64_t lCellScore);  // the badge; none: the game has no levels
bool showsCellScore(int kind);
const RoomGroup* quickRoom(const std::vector<RoomGroup>&, int64_t lUserScore);
std::string enterRefusal(const GameServerItem&, int64_t lUserScore);  // empty: the player may enter
