/*
 * Keeps the accounts of one hand on the score sheet. Wins, gangs, handed-over gang payments and
 * the final ready check each write their own rows as they happen, taking from the payers what they
 * give to the receiver. total() then adds the rows into the final scores, so it has to run after
 * the last entry. Fans are multiplied by the cell score there, while transfers, ready checks and
 * self-draw bonuses are already stored as scores.
 */
#include "practice/table/Settlement.h"

#include <algorithm>

#include "game/sparrowkvmj/rules/GameLogic.h"

using namespace cmd;

// Doubles with each rank: rank 3 pays 4, and with the default limit everything from rank 7 up pays
// 64. Ranks below 1 count as 1.
int Settlement::multiple(int rank) const { return 1 << (std::clamp(rank, 1, rules_.mostPaidRank) - 1); }

void Settlement::won(Chair winner, Chair provider, uint16_t kind, const ChiHuRight& right, const std::vector<Chair>& stillIn) {
  sheet.wProvideUser[winner] = provider;
  sheet.dwChiHuKind[winner] = kind;
  sheet.dwChiHuRight[winner] = {right.m_dwRight, 0};
  sheet.cbGengCount[winner] = sheet.cbUserGengCount[winner] = right.m_cbGengCount;
  sheet.cbUserQiaCount[winner] = right.m_cbQiaCount;
  int fan = multiple(GameLogic::GetChiHuActionRank(right));
  for (Chair payer : stillIn) {
    // A provider equal to the winner means a self-drawn win, which everybody still in pays;
    // otherwise the provider pays alone.
    if (payer == winner || (provider != winner && payer != provider)) continue;
    auto& fans = sheet.SettlementInfo[winner].nChiHuFanShu;
    fans[payer] -= fan;
    fans[winner] += fan;
    if (provider != winner) continue;
    // With a cell of 100 and the default bonus, a self-drawn win of rank 3 costs each payer 4 *
    // 100 + 2 * 100 = 600.
    sheet.lZiMoAddScore[winner][payer] -= rules_.selfDrawBonus * sheet.lCellScore;
    sheet.lZiMoAddScore[winner][winner] += rules_.selfDrawBonus * sheet.lCellScore;
  }
}

// Wind: an exposed gang costs its provider 2, an added fourth card everybody 1. Rain: a concealed one costs everybody 2.
GameActionNotify Settlement::ganged(const WeaveItem& gang, Chair by, const std::vector<Chair>& stillIn) {
  bool rain = gang.isConcealed(), added = gang.wWeaveKind == WIK_JIA_GANG;
  // An added gang still names the giver of the old pung in wProvideUser, so the ganger is put in
  // as provider to make everybody pay.
  Chair provider = rain || added ? by : gang.wProvideUser;
  GameActionNotify notify{{0, rain ? GAME_ACTION_RAIN : GAME_ACTION_WIND, by, provider}, {}};
  for (Chair payer : stillIn) {
    if (payer == by || (provider != by && payer != provider)) continue;
    int fan = added ? 1 : 2;
    notify.nPerUserFanCount[payer] -= fan;
    notify.nPerUserFanCount[by] += fan;
  }
  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    // Slot 0 takes the ganger's income and slot 1 the payers' costs.
    auto& info = sheet.SettlementInfo[c];
    (rain ? info.nRainFanShu : info.nWindFanShu)[c == by ? 0 : 1] += notify.nPerUserFanCount[c];
  }
  gangs.push_back(notify);
  return notify;
}

TransferNotify Settlement::handedOver(Chair ganger, Chair winner) {
  // Needs at least one gang, the last one made by ganger. Its rows stay as they are and the
  // transfer cancels the income: a concealed gang paid by two seats brought 4 fans, so at a cell
  // of 100 the winner receives 400.
  int64_t score = gangs.back().nPerUserFanCount[ganger] * sheet.lCellScore;
  TransferNotify notify{uint8_t(gangs.size() - 1), 1, {}};
  notify.lTransferScore[ganger] = -score;
  notify.lTransferScore[winner] = score;
  for (Chair c = 0; c < PLAYER_COUNT; ++c) sheet.SettlementInfo[c].lTransferScore += notify.lTransferScore[c];
  transfers[winner] = {1, notify.cbGameActionIndex, notify.cbTransferCount, notify.lTransferScore};
  return notify;
}

void Settlement::readyCheck(const std::array<int, PLAYER_COUNT>& fans, const std::vector<Chair>& stillIn) {
  for (Chair ready : stillIn)
    for (Chair payer : stillIn) {
      // Seats that are not ready pay each ready one; two ready seats owe each other nothing.
      if (!fans[ready] || fans[payer]) continue;
      sheet.cbCheckJiaoBeiShu[ready] = uint8_t(multiple(fans[ready]));
      checked_[ready] += multiple(fans[ready]) * sheet.lCellScore;
      checked_[payer] -= multiple(fans[ready]) * sheet.lCellScore;
    }
}

void Settlement::total() {
  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    auto& info = sheet.SettlementInfo[c];
    int64_t fans = info.nWindFanShu[0] + info.nWindFanShu[1] + info.nRainFanShu[0] + info.nRainFanShu[1];
    int64_t score = info.lTransferScore + checked_[c];
    for (Chair winner = 0; winner < PLAYER_COUNT; ++winner) {
      // Each winner has a row with a column per chair, so a chair's share of all wins is the sum
      // down its column.
      fans += sheet.SettlementInfo[winner].nChiHuFanShu[c];
      score += sheet.lZiMoAddScore[winner][c];
    }
    sheet.lGameScore[c] = score + fans * sheet.lCellScore;
  }
}
