// The medal leaderboards: which there are, how each is asked for, and their rows.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "client/Web.h"

struct Chart {
  const char* action;
  std::optional<int> kind = {};  // none: the overall ranking
  std::string tip = {};

  static std::vector<Chart> ofThisEdition();
  funex::WebAction request() const;
  std::string footer(std::size_t rows) const;  // the player's own row counted
};

struct ChartRow {
  std::string NickName;
  int64_t GameID = 0, ChartID = 0;   // ChartID: the place; 0 when the player holds none
  std::optional<int64_t> UserMedal;  // none: the player is not in this game's ranking
};
std::vector<ChartRow> readChart(const Chart&, const Value& list);  // the player's own row comes first
