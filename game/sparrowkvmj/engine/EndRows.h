// The settlement of one player, line by line, from what the server sent and what the engine saw of the hand.
#pragma once
#include "game/sparrowkvmj/engine/TableModel.h"
#include "game/sparrowkvmj/view/EndInfo.h"

EndInfo::Row endRow(const cmd::GameEnd&, const TableModel&, int64_t cell, uint16_t chair);
int fanLevel(int64_t fan);  // 1 to 7: how often it was doubled
