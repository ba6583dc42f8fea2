// Hands that chance seldom brings, for tests and for whoever wants to see them. They are dealt to a chosen player.
#pragma once
#include <optional>
#include <string_view>

#include "practice/table/Settlement.h"

struct ScriptedHand {
  std::vector<CardData> wall;
  Chair banker;
};

std::vector<std::string_view> scriptNames();
std::optional<ScriptedHand> scriptedHand(std::string_view name, Chair player);
