// Do the player's table and the server's agree? Asked while the player has something to decide: neither changes then.
#pragma once
#include <string>

#include "game/sparrowkvmj/engine/TableModel.h"
#include "game/sparrowkvmj/protocol/Scenes.h"

std::vector<CardData> pileOf(const cmd::PlayScene&, uint16_t chair);  // with the latest discard

// What differs, in words; empty when nothing does.
std::string difference(const TableModel& client, const cmd::PlayScene& server, uint16_t own);
