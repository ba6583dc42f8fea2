// Values as text in the form of the saved server list: {["port"]=8100,} with an entry on each line. Reading runs nothing.
#pragma once
#include "floor/store/Value.h"

std::string serialize(const Value&);  // a list is a table with the keys 1, 2, 3...
Value unserialize(std::string_view);  // nothing unless the text is exactly one value
