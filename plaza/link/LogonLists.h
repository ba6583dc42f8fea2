// Adds the handlers that copy the log-on server's lists into the lobby's registries.
#pragma once
#include "plaza/link/MessageTable.h"

void listenToLists(MessageTable&);
