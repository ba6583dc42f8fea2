// Small touches that the steps of many pages are made of. Like the steps, each is false when it could not be done.
#pragma once
#include "tools/evening/Evening.h"
#include "tools/evening/Nodes.h"

bool press(Evening&, const std::string& what, int tag);  // then waits for a dialog to slide in or out
bool press(Evening&, const std::string& words);
bool choose(Evening&, const std::vector<std::string>& words);  // taps each in turn
bool fill(Evening&, int tag, const std::string& text);
bool confirm(Evening&, const std::string& place);  // waits for a dialog's 确定, and presses it

bool openPage(Evening&, int button, const std::string& place, int page);
bool goBack(Evening&, int page);  // by the back key
bool goHome(Evening&);            // by the back key, as often as it takes

// Also for tests without an evening.
bool fillField(Driver&, Node& field, const std::string& text);  // replaces its text
bool fillField(Driver&, int tag, const std::string& text);
bool tapInRow(Driver&, std::string_view words, int tag);  // the button in the row that reads so
