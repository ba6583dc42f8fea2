// For developers: writes a table to the log, or the running scene to a picture. Nothing in this edition calls them.
#pragma once
#include <string>

#include "floor/base/Life.h"
#include "floor/store/Value.h"

namespace funex {
void printTable(const Value& dataBuffer);
void printscreen(const std::string& name = "tmp.png", Reply<bool> done = {});  // in the writable folder
}  // namespace funex
