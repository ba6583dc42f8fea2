// What a hand waits for, and with which discards it may be reported.
#include <algorithm>
#include <numeric>

#include "game/sparrowkvmj/rules/GameLogic.h"

using namespace cmd;

namespace {

// A hand of pungs on 2, 5 and 8 has no edges, ranks 6 + 1 = 7 and is shown as 6.
constexpr int MostFan = 6;  // what the tips show at most

// All kinds that complete the hand, except one.
TipsItem waits(const CardIndex& hand, const CardIndex& seen, const Melds& melds, int except) {
  TipsItem tips;
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    // A kind held four times has no fifth card to wait for. The exception is the slot just
    // discarded; 0 matches no slot and so excludes nothing.
    if (s == except || hand[s] == 4) continue;
    ChiHuRight right;
    CardData card = GameLogic::SwitchToCardData(s);
    if (!GameLogic::AnalyseChiHuCard(hand, melds, card, right, false)) continue;
    // Each slot is tried once, so at most 18 entries are written, which is what the lists hold.
    auto at = tips.cbTipsCount++;
    tips.cbChiHuCard[at] = card;
    tips.cbChiHuFan[at] = uint8_t(std::min(GameLogic::GetChiHuActionRank(right), MostFan));
    tips.cbLastCount[at] = uint8_t(GameLogic::cardsLeft(hand, seen, card));
  }
  return tips;
}

// Works like waits() but stops at the first kind that fits, without ranking it. The hand is a
// copy, as cards are added and taken back.
bool completable(CardIndex hand, const Melds& melds, int except) {
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    if (s == except || hand[s] == 4) continue;
    ++hand[s];
    auto readings = GameLogic::AnalyseCard(hand, melds);
    --hand[s];
    if (readings && !readings->empty()) return true;
  }
  return false;
}

}  // namespace

std::vector<CardData> GameLogic::AnalyseBaoCard(const CardIndex& hand, const Melds& melds) {
  bool fivePairs = pairsOf(hand) >= 4;
  std::vector<CardData> standard, odd;
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    if (!hand[s]) continue;
    auto rest = hand;
    --rest[s];
    if (completable(rest, melds, s))
      standard.push_back(SwitchToCardData(s));
    else if (fivePairs && hand[s] % 2)
      odd.push_back(SwitchToCardData(s));
  }
  standard.insert(standard.end(), odd.begin(), odd.end());
  return standard;
}

std::vector<TipsItem> GameLogic::AnalyseTingCard(const CardIndex& hand, const CardIndex& seen, const Melds& melds) {
  std::vector<TipsItem> found;
  auto keep = [&found](TipsItem tips, CardData discard) {
    tips.cbOutCardData = discard;
    if (tips.cbTipsCount) found.push_back(tips);
  };
  // Each meld counts as three cards, a gang too. One card short of a full hand means there is
  // nothing to discard, so the hand is judged as it stands.
  if (GetCardCount(hand) + 3 * int(melds.size()) == MAX_COUNT - 1) {
    keep(waits(hand, seen, melds, 0), CARD_BACK);
    return found;
  }
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    auto rest = hand;
    if (!rest[s]) continue;
    --rest[s];
    keep(waits(rest, seen, melds, s), SwitchToCardData(s));
  }
  return found;
}

int GameLogic::cardsLeft(const CardIndex& hand, const CardIndex& seen, CardData card) {
  // One in the hand and two seen leave 1; the lower bound holds the result at 0 if both counts
  // together pass four.
  return std::max(0, 4 - held(hand, card) - held(seen, card));
}

int GameLogic::pairsOf(const CardIndex& hand) {
  return std::accumulate(hand.begin(), hand.end(), 0, [](int pairs, int count) { return pairs + count / 2; });
}
