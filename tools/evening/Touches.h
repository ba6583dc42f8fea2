// Small touches that the steps of many pages are made of.
#pragma once
#include "tools/evening/Evening.h"

bool openPage(Evening&, int button, const std::string& place, int page);
bool fillField(Driver&, int tag, const std::string& text);  // replaces what stands in it
bool tapInRow(Driver&, std::string_view words, int tag);    // the button in the row that reads so
