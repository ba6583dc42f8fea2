// Every way to read a hand as sets and a pair.
#include <algorithm>

#include "game/sparrowkvmj/rules/GameLogic.h"

using namespace cmd;

namespace {

// A set that the hand could hold.
struct KindItem {
  uint8_t wWeaveKind;
  CardData cbCenterCard;
  std::array<int, 3> cbValidIndex;
};

bool startsRun(int slot) { return (slot - 1) % 9 < 7; }  // no run crosses into the next suit

std::vector<KindItem> candidates(const CardIndex& hand) {
  std::vector<KindItem> found;
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    CardData card = GameLogic::SwitchToCardData(s);
    if (hand[s] >= 3) found.push_back({WIK_PENG, card, {s, s, s}});
    if (!startsRun(s)) continue;
    for (int copies = std::min({hand[s], hand[s + 1], hand[s + 2]}); copies > 0; --copies)
      found.push_back({WIK_LEFT, card, {s, s + 1, s + 2}});
  }
  return found;
}

// Can the cards from this slot on be read as sets and, if still wanted, a pair? Most hands cannot, and this tells it quickly.
bool readable(CardIndex& hand, int s, bool pairWanted) {
  while (s <= MAX_INDEX && !hand[s]) ++s;
  if (s > MAX_INDEX) return !pairWanted;
  auto without = [&](std::array<int, 3> slots, std::size_t count, bool stillWanted) {
    for (std::size_t i = 0; i < count; ++i) --hand[slots[i]];
    bool rest = readable(hand, s, stillWanted);
    for (std::size_t i = 0; i < count; ++i) ++hand[slots[i]];
    return rest;
  };
  if (pairWanted && hand[s] >= 2 && without({s, s}, 2, false)) return true;
  if (hand[s] >= 3 && without({s, s, s}, 3, pairWanted)) return true;
  return startsRun(s) && hand[s + 1] && hand[s + 2] && without({s, s + 1, s + 2}, 3, pairWanted);
}

CardData pairIn(const CardIndex& hand) {
  auto pair = std::ranges::find(hand, 2);
  return pair == hand.end() ? CardData{0} : GameLogic::SwitchToCardData(int(pair - hand.begin()));
}

// Tries every choice of sets, earlier candidates first. A set that cannot be taken ends all choices that begin with it.
class Decomposition {
 public:
  Decomposition(const CardIndex& hand, const Melds& melds) : sets_(candidates(hand)), hand_(hand), read_{0, melds} {}
  std::vector<AnalyseItem> run(int setsToFind) {
    choose(0, setsToFind);
    return std::move(readings_);
  }

 private:
  void choose(std::size_t from, int missing) {
    if (!missing) return record();
    for (std::size_t i = from; i < sets_.size(); ++i) {
      auto before = hand_;
      if (take(sets_[i])) {
        auto& [kind, card, slots] = sets_[i];
        std::array<CardData, 4> cards{};
        std::ranges::transform(slots, cards.begin(), [](int s) { return GameLogic::SwitchToCardData(s); });
        read_.WeaveArray.push_back({kind, card, 1, INVALID_CHAIR, cards, {}});
        choose(i + 1, missing - 1);
        read_.WeaveArray.pop_back();
      }
      hand_ = before;
    }
  }
  bool take(const KindItem& set) {
    return std::ranges::all_of(set.cbValidIndex, [this](int slot) {
      auto& count = hand_[slot];
      return count && count--;
    });
  }
  void record() {
    read_.cbCardEye = pairIn(hand_);
    if (read_.cbCardEye) readings_.push_back(read_);
  }

  std::vector<KindItem> sets_;
  CardIndex hand_;
  AnalyseItem read_;
  std::vector<AnalyseItem> readings_;
};

}  // namespace

std::optional<std::vector<AnalyseItem>> GameLogic::AnalyseCard(const CardIndex& hand, const Melds& melds) {
  int count = GetCardCount(hand);
  if (count < 2 || count > MAX_COUNT || (count - 2) % 3) return std::nullopt;
  if (auto cards = hand; !readable(cards, FIRST_INDEX, true)) return std::vector<AnalyseItem>{};
  return Decomposition(hand, melds).run((count - 2) / 3);
}
