// The log-on server's lists on their way into the lobby's registries.
#pragma once
#include "plaza/link/MessageTable.h"

void listenToLists(MessageTable&);
