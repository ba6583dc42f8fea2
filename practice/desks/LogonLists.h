#pragma once
#include "practice/Service.h"
#include "practice/world/House.h"

void tellLists(Peer&, const House&);  // games, rules, rooms, agents and gateways: they also follow every log-on
