// What the rounds that visit pages have in common.
#pragma once
#include "floor/store/Value.h"
#include "tools/fuzz/Readers.h"

using Visit = void (*)(Evening&, std::mt19937&);
Reader visitReader(Evening&, const char* name, Visit, double share = 1);  // a round fails when a callback has thrown

Value twistedValue(std::mt19937&, const Value& good);
void twistPhone(std::mt19937&);  // about half of all that the phone in use says
