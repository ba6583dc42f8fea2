/*
 * Answers questions about a hand held as a count per card kind, and keeps no state. Readiness
 * comes from the tips of GameLogic::AnalyseTingCard, with four bare pairs as a special case; the
 * gang check compares the waits before and after an imagined gang. These expect a hand between
 * turns, while isRequest counts the extra card too.
 */
#include "practice/table/Judge.h"

#include <algorithm>

using namespace cmd;

int judge::readyFan(const CardIndex& hand, const Melds& melds) {
  constexpr int FivePairsFan = 3;
  int best = melds.empty() && GameLogic::pairsOf(hand) >= 4 ? FivePairsFan : 0;
  for (auto& tips : GameLogic::AnalyseTingCard(hand, {}, melds))
    best = std::max<int>(best, *std::ranges::max_element(tips.cbChiHuFan));
  return best;
}

bool judge::isRequest(const CardIndex& hand, const Melds& melds) {
  return melds.empty() && GameLogic::GetCardCount(hand) == MAX_COUNT && GameLogic::pairsOf(hand) == 5;
}

uint32_t judge::fivePairs(const CardIndex& hand) {
  std::vector<CardData> paired;
  bool four = false;
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    if (hand[s] >= 2) paired.push_back(GameLogic::SwitchToCardData(s));
    four = four || hand[s] == 4;
  }
  // The pairs were collected in index order, so equal suits at both ends cover those between.
  // Without any pair front() would be undefined.
  bool oneSuit = (paired.front() & MASK_COLOR) == (paired.back() & MASK_COLOR);
  // Values 2, 5 and 8 leave 2 when divided by 3.
  bool jiang = std::ranges::all_of(paired, [](CardData card) { return (card & MASK_VALUE) % 3 == 2; });
  if (four) return oneSuit && jiang ? CHR_QJLONG_WU_DUI : jiang ? CHR_JLONG_WU_DUI : oneSuit ? CHR_QLONG_WU_DUI : CHR_LONG_WU_DUI;
  return jiang ? CHR_JIANG_WU_DUI : oneSuit ? CHR_QING_WU_DUI : CHR_WU_DUI;
}

std::vector<CardData> judge::waitingFor(const CardIndex& hand, const Melds& melds) {
  auto tips = GameLogic::AnalyseTingCard(hand, {}, melds);
  if (tips.empty()) return {};
  auto& cards = tips.front().cbChiHuCard;
  return {cards.begin(), cards.begin() + tips.front().cbTipsCount};
}

std::vector<CardData> judge::noGangs(const CardIndex& hand, const Melds& melds) {
  auto waits = waitingFor(hand, melds);
  std::vector<CardData> banned;
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    if (hand[s] < 3) continue;
    CardData card = GameLogic::SwitchToCardData(s);
    auto rest = hand;
    rest[s] = 0;
    auto laid = melds;
    laid.push_back(gangOf(card, INVALID_CHAIR, true));
    // With all four in hand, or no wait to preserve, the kind is banned without comparing.
    if (hand[s] == 4 || waits.empty() || waitingFor(rest, laid) != waits) banned.push_back(card);
  }
  return banned;
}
