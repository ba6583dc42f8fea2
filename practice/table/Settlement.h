// Who pays whom in one hand. Everything is written into the rows of the score sheet, and the scores are their sum.
#pragma once
#include "game/sparrowkvmj/protocol/Scenes.h"
#include "game/sparrowkvmj/rules/ChiHuRight.h"

using Chair = uint16_t;

struct HouseRules {           // what the owner of a private table may choose
  int mostPaidRank = 7;       // pays 64
  int64_t selfDrawBonus = 2;  // cells from each payer
  bool reports = true, requestedWins = true;
};

class Settlement {
 public:
  explicit Settlement(int64_t cell = 0, HouseRules rules = {}) : rules_(rules) { sheet.lCellScore = cell; }

  void won(Chair winner, Chair provider, uint16_t kind, const ChiHuRight&, const std::vector<Chair>& stillIn);
  cmd::GameActionNotify ganged(const WeaveItem&, Chair by, const std::vector<Chair>& stillIn);
  cmd::TransferNotify handedOver(Chair ganger, Chair winner);  // the last gang's payment follows a win on the next discard
  // fans: of the best wait, 0: none.
  void readyCheck(const std::array<int, cmd::PLAYER_COUNT>& fans, const std::vector<Chair>& stillIn);
  void total();

  cmd::GameEnd sheet;
  std::vector<cmd::GameActionNotify> gangs;
  std::array<cmd::TransferInfo, cmd::PLAYER_COUNT> transfers{};

 private:
  int multiple(int rank) const;

  HouseRules rules_;
  cmd::PerChair<int64_t> checked_{};
};
