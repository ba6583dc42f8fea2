// One player's card in the summary of a private table.
#pragma once
#include "floor/stage/Node.h"
#include "wire/RoomRecords.h"

struct ScoreCard : Node {
  static constexpr Size Box{268, 348};
  static constexpr double Margin = 8;  // above and below: the owner's mark juts out
  struct Item {
    UserScoreItem player;
    bool owner;
  };
  void fill(const Item&);
};
