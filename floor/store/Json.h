// Where a text that should be JSON is broken, for the person who wrote it. Value reads the sound ones.
#pragma once
#include <string_view>

int jsonFault(std::string_view text);  // the line, counted from 1; 0: the text is sound
