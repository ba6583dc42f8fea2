// How far apart the players of a private table are.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "plaza/room/ClientUserItem.h"

using SeatedUsers = std::vector<const ClientUserItem*>;  // by chair; nullptr: an empty one

inline constexpr double NearDistance = 100;  // metres; closer than this, players may see each other's cards

double computeDistance(double latitude1, double longitude1, double latitude2, double longitude2);  // degrees in, metres out
std::optional<double> distanceBetween(const ClientUserItem*, const ClientUserItem*);  // nothing without both positions
bool anyPairNear(const SeatedUsers&);
std::string distanceFigure(double metres);  // for the strip of digits, whose ":;" draws 米 and whose "<=" draws 公里
