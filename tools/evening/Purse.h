// A player's wealth as the servers know it, and whether his client agrees.
#pragma once
#include "tools/evening/Evening.h"

std::string purseText(const Account&);
bool showsPurse(Evening&, const Account&);  // in the client's own record, and on every counter on the screen
