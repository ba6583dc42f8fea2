#include "practice/table/ComputerPlayer.h"

#include <algorithm>
#include <numeric>

#include "game/sparrowkvmj/rules/GameLogic.h"

using namespace cmd;

namespace {

constexpr double PungChance = .6, ReportChance = .8;

bool happens(double chance, std::mt19937& dice) { return std::uniform_real_distribution()(dice) < chance; }

// How much a card has to do with the others of its suit.
int company(const CardIndex& hand, CardData card) {
  auto near = [&](int distance) {
    int value = (card & MASK_VALUE) + distance;
    return value >= 1 && value <= 9 && GameLogic::held(hand, CardData(card + distance)) ? 1 : 0;
  };
  return 4 * (GameLogic::held(hand, card) - 1) + 2 * (near(-1) + near(1)) + near(-2) + near(2);
}

CardData bestDiscard(const PlayerView& view) {
  auto& own = view.own;
  auto tips = GameLogic::AnalyseTingCard(own.hand, view.seen, own.melds);
  auto left = [](const TipsItem& item) { return std::accumulate(item.cbLastCount.begin(), item.cbLastCount.end(), 0); };
  auto best = std::ranges::max_element(tips, [&](auto& a, auto& b) { return left(a) < left(b); });
  if (best != tips.end()) return best->cbOutCardData;
  auto cards = GameLogic::SwitchToCardData(own.hand);
  return *std::ranges::min_element(cards, [&](auto a, auto b) { return company(own.hand, a) < company(own.hand, b); });
}

Decision playDrawn(const PlayerView& view) {
  return {WIK_NULL, view.drawn ? view.drawn : GameLogic::SwitchToCardData(view.own.hand).back()};
}

}  // namespace

Decision decide(const PlayerView& view, std::mt19937& dice) {
  if (view.mayReport) {
    if (!happens(ReportChance, dice)) return {};
    auto discards = view.banker ? GameLogic::AnalyseBaoCard(view.own.hand, view.own.melds) : std::vector<CardData>{0};
    return {WIK_BAO_HU, discards.front()};
  }
  if (view.offer & WIK_CHI_HU) return {WIK_CHI_HU, 0};
  for (uint8_t code : {WIK_QING_HU, WIK_GANG, WIK_JIA_GANG})
    if (view.offer & code)
      for (auto& choice : getSelectCardInfo(code, view.own, view.offered, view.ownTurn))
        return {choice.cbActionMask, choice.cbActionCard};
  if (view.offer & WIK_PENG && happens(PungChance, dice)) return {WIK_PENG, view.offered};
  if (!view.ownTurn) return {};
  return view.reported ? playDrawn(view) : Decision{WIK_NULL, bestDiscard(view)};
}

Decision standIn(const PlayerView& view) {
  if (view.mayReport) return {};
  if (view.offer & WIK_CHI_HU) return {WIK_CHI_HU, 0};
  return view.ownTurn ? playDrawn(view) : Decision{};
}
