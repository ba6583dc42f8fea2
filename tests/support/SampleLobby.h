// A logged-on lobby without servers: a player with some wealth, five rooms, the game installed, and no page yet.
#pragma once
#include "floor/drive/Driver.h"
#include "plaza/lobby/view/ClientScene.h"

enum class Switches { Edition, Everything };
ClientScene& sampleLobby(Driver&, Switches = Switches::Edition, const std::string& platform = "ios");
