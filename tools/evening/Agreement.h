// Do the player's table and the server's agree? Asked while the player has something to decide: then both stand still.
#pragma once
#include <string>

#include "game/sparrowkvmj/engine/TableModel.h"
#include "game/sparrowkvmj/protocol/Scenes.h"

// What differs, in words; empty when nothing does.
std::string difference(const TableModel& client, const cmd::PlayScene& server, uint16_t own);
