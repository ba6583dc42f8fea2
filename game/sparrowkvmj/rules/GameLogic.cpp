#include "game/sparrowkvmj/rules/GameLogic.h"

#include <algorithm>
#include <numeric>

namespace {

using namespace cmd;

constexpr int MostFan = 6;  // what the tips show at most

// A set that the hand could hold.
struct KindItem {
  uint8_t wWeaveKind;
  CardData cbCenterCard;
  std::array<int, 3> cbValidIndex;
};

int value(CardData card) { return card & MASK_VALUE; }
int suit(CardData card) { return card >> 4; }
bool isEdge(CardData card) { return value(card) == 1 || value(card) == 9; }
bool isJiang(CardData card) { return value(card) % 3 == 2; }  // 2, 5 or 8
bool isRun(const WeaveItem& set) { return set.wWeaveKind == WIK_LEFT; }

std::vector<KindItem> candidates(const CardIndex& hand) {
  std::vector<KindItem> found;
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    const CardData card = GameLogic::SwitchToCardData(s);
    if (hand[s] >= 3) found.push_back({WIK_PENG, card, {s, s, s}});
    if (value(card) > 7) continue;
    for (int copies = std::min({hand[s], hand[s + 1], hand[s + 2]}); copies > 0; --copies)
      found.push_back({WIK_LEFT, card, {s, s + 1, s + 2}});
  }
  return found;
}

// Can the cards from this slot on be read as sets and, if still wanted, a pair? Most hands cannot, and this tells it quickly.
bool readable(CardIndex& hand, int s, bool pairWanted) {
  while (s <= MAX_INDEX && !hand[s]) ++s;
  if (s > MAX_INDEX) return !pairWanted;
  const auto without = [&](std::array<int, 3> slots, std::size_t count, bool stillWanted) {
    for (std::size_t i = 0; i < count; ++i) --hand[slots[i]];
    const bool rest = readable(hand, s, stillWanted);
    for (std::size_t i = 0; i < count; ++i) ++hand[slots[i]];
    return rest;
  };
  if (pairWanted && hand[s] >= 2 && without({s, s}, 2, false)) return true;
  if (hand[s] >= 3 && without({s, s, s}, 3, pairWanted)) return true;
  return (s - 1) % 9 < 7 && hand[s + 1] && hand[s + 2] && without({s, s + 1, s + 2}, 3, pairWanted);
}

CardData pairIn(const CardIndex& hand) {
  const auto pair = std::find(hand.begin(), hand.end(), 2);
  return pair == hand.end() ? CardData{0} : GameLogic::SwitchToCardData(static_cast<int>(pair - hand.begin()));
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
      const auto before = hand_;
      if (take(sets_[i])) {
        const auto& [kind, card, slots] = sets_[i];
        std::array<CardData, 4> cards{};
        std::transform(slots.begin(), slots.end(), cards.begin(), [](int s) { return GameLogic::SwitchToCardData(s); });
        read_.WeaveArray.push_back({kind, card, 1, INVALID_CHAIR, cards, {}});
        choose(i + 1, missing - 1);
        read_.WeaveArray.pop_back();
      }
      hand_ = before;
    }
  }
  bool take(const KindItem& set) {
    return std::all_of(set.cbValidIndex.begin(), set.cbValidIndex.end(), [this](int slot) {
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

ChiHuRight rightsOf(const AnalyseItem& reading) {
  ChiHuRight right;
  if (GameLogic::IsQingYiSe(reading)) right.orAssign(CHR_QING_YI_SE);
  if (const int pungs = GameLogic::IsDaDuiHu(reading)) right.orAssign(pungs == 2 ? CHR_JIANG_DUI : CHR_DUI_DUI_HU);
  if (right.isEmpty()) right.orAssign(CHR_PING_HU);
  const int edges = GameLogic::GetYiJiuCount(reading);
  if (edges == 4) right.orAssign(CHR_TAKE_YI_JIU);
  if (edges == 0) right.orAssign(CHR_BREAK_YI_JIU);
  GameLogic::FiltrateRight(right);
  return right;
}

// All kinds that complete the hand, except one.
TipsItem waits(const CardIndex& hand, const CardIndex& seen, const Melds& melds, int except) {
  TipsItem tips;
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    if (s == except || hand[s] == 4) continue;
    ChiHuRight right;
    const CardData card = GameLogic::SwitchToCardData(s);
    if (!GameLogic::AnalyseChiHuCard(hand, melds, card, right, false)) continue;
    const auto at = tips.cbTipsCount++;
    tips.cbChiHuCard[at] = card;
    tips.cbChiHuFan[at] = static_cast<uint8_t>(std::min(GameLogic::GetChiHuActionRank(right), MostFan));
    tips.cbLastCount[at] = static_cast<uint8_t>(GameLogic::cardsLeft(hand, seen, card));
  }
  return tips;
}

bool completable(CardIndex hand, const Melds& melds, int except) {
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) {
    if (s == except || hand[s] == 4) continue;
    ++hand[s];
    const auto readings = GameLogic::AnalyseCard(hand, melds);
    --hand[s];
    if (readings && !readings->empty()) return true;
  }
  return false;
}

}  // namespace

bool GameLogic::isCard(CardData card) { return (suit(card) == 1 || suit(card) == 2) && value(card) >= 1 && value(card) <= 9; }

std::optional<int> GameLogic::GetCardValue(CardData card) { return isCard(card) ? std::optional(value(card)) : std::nullopt; }

std::optional<int> GameLogic::GetCardColor(CardData card) { return isCard(card) ? std::optional(suit(card)) : std::nullopt; }

std::optional<int> GameLogic::SwitchToCardIndex(CardData card) {
  return isCard(card) ? std::optional(suit(card) * 9 + value(card)) : std::nullopt;
}

CardData GameLogic::SwitchToCardData(int slot) {
  if (slot < FIRST_INDEX || slot > MAX_INDEX) return 0;
  return static_cast<CardData>((slot - 1) / 9 << 4 | ((slot - 1) % 9 + 1));
}

void GameLogic::SwitchToCardIndex(const std::vector<CardData>& cards, CardIndex& index) {
  for (const CardData card : cards)
    if (const auto slot = SwitchToCardIndex(card)) ++index[*slot];
}

std::vector<CardData> GameLogic::SwitchToCardData(const CardIndex& index) {
  std::vector<CardData> cards;
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) cards.insert(cards.end(), index[s], SwitchToCardData(s));
  return cards;
}

int GameLogic::GetCardCount(const CardIndex& index) { return std::accumulate(index.begin(), index.end(), 0); }

int GameLogic::held(const CardIndex& index, CardData card) {
  const auto slot = SwitchToCardIndex(card);
  return slot ? index[*slot] : 0;
}

std::optional<std::vector<AnalyseItem>> GameLogic::AnalyseCard(const CardIndex& hand, const Melds& melds) {
  const int count = GetCardCount(hand);
  if (count < 2 || count > MAX_COUNT || (count - 2) % 3) return std::nullopt;
  if (auto cards = hand; !readable(cards, FIRST_INDEX, true)) return std::vector<AnalyseItem>{};
  return Decomposition(hand, melds).run((count - 2) / 3);
}

uint8_t GameLogic::AnalyseChiHuCard(const CardIndex& hand, const Melds& melds, CardData candidate, ChiHuRight& right,
                                    bool selfDrawn) {
  if (!isCard(candidate)) return WIK_NULL;
  right.setEmpty();
  auto complete = hand;
  SwitchToCardIndex({candidate}, complete);
  const auto readings = AnalyseCard(complete, melds);
  if (!readings || readings->empty()) return WIK_NULL;
  const auto geng = static_cast<uint8_t>(GetGengCount(complete, melds));
  for (int best = 0; const auto& reading : *readings) {
    auto rights = rightsOf(reading);
    rights.m_cbGengCount = geng;
    rights.m_cbQiaCount = static_cast<uint8_t>(GetQiaCount(reading, candidate, selfDrawn));
    const int rank = GetChiHuActionRank(rights);
    if (rank <= best) continue;
    best = rank;
    right.assign(rights);
  }
  return right.isEmpty() ? WIK_NULL : WIK_CHI_HU;
}

int GameLogic::GetChiHuActionRank(const ChiHuRight& right) {
  struct Worth {
    uint32_t rights;
    int rank;
  };
  static constexpr Worth bases[] = {
      {CHR_JIANG_WU_DUI | CHR_JIANG_DUI | CHR_QLONG_WU_DUI | CHR_JLONG_WU_DUI | CHR_QJLONG_WU_DUI | CHR_DUI_TAKE_YI_JIU |
           CHR_LDUI_TAKE_YI_JIU | CHR_QING_TAKE_YI_JIU | CHR_TIAN_HU | CHR_DI_HU,
       6},
      {CHR_TAKE_YI_JIU | CHR_QING_WU_DUI, 5},
      {CHR_QING_DUI | CHR_LONG_WU_DUI, 4},
      {CHR_QING_YI_SE | CHR_WU_DUI, 3},
      {CHR_DUI_DUI_HU, 2},
      {CHR_PING_HU, 1}};
  static constexpr Worth additions[] = {{CHR_QIANG_GANG, 1}, {CHR_GANG_KAI, 1},     {CHR_GANG_PAO, 1}, {CHR_HAI_DI_LAO, 1},
                                        {CHR_HAI_DI_PAO, 1}, {CHR_BREAK_YI_JIU, 1}, {CHR_BAO_JIAO, 2}};
  const auto base = std::find_if(std::begin(bases), std::end(bases), [&](const Worth& w) { return right.has(w.rights); });
  int rank = base == std::end(bases) ? 0 : base->rank;
  for (const auto& [bits, more] : additions) rank += right.has(bits) ? more : 0;
  return rank;
}

void GameLogic::FiltrateRight(ChiHuRight& right) {
  const auto merge = [&right](uint32_t one, uint32_t other, uint32_t both) {
    if (right.has(one) && right.has(other)) right.andAssign(~(one | other)).orAssign(both);
  };
  merge(CHR_QING_YI_SE, CHR_DUI_DUI_HU, CHR_QING_DUI);
  merge(CHR_QING_YI_SE, CHR_TAKE_YI_JIU, CHR_QING_TAKE_YI_JIU);
}

int GameLogic::GetYiJiuCount(const AnalyseItem& reading) {
  const auto edged = [](const WeaveItem& set) {
    return isRun(set) ? value(set.cbCenterCard) == 1 || value(set.cbCenterCard) == 7 : isEdge(set.cbCenterCard);
  };
  const auto sets = std::count_if(reading.WeaveArray.begin(), reading.WeaveArray.end(), edged);
  return static_cast<int>(sets) + isEdge(reading.cbCardEye);
}

bool GameLogic::IsQingYiSe(const AnalyseItem& reading) {
  return std::all_of(reading.WeaveArray.begin(), reading.WeaveArray.end(),
                     [&](const WeaveItem& set) { return suit(set.cbCenterCard) == suit(reading.cbCardEye); });
}

int GameLogic::IsDaDuiHu(const AnalyseItem& reading) {
  const auto& sets = reading.WeaveArray;
  if (std::any_of(sets.begin(), sets.end(), isRun)) return 0;
  const bool jiang = isJiang(reading.cbCardEye) &&
                     std::all_of(sets.begin(), sets.end(), [](const WeaveItem& set) { return isJiang(set.cbCenterCard); });
  return jiang ? 2 : 1;
}

int GameLogic::GetGengCount(const CardIndex& hand, const Melds& melds) {
  auto tally = hand;
  for (const auto& meld : melds) {
    const auto& cards = meld.cbCardData;
    SwitchToCardIndex({cards.begin(), cards.end() - (meld.wWeaveKind == WIK_GANG ? 0 : 1)}, tally);
  }
  return static_cast<int>(std::count(tally.begin(), tally.end(), 4));
}

int GameLogic::GetQiaCount(const AnalyseItem& reading, CardData candidate, bool selfDrawn) {
  const auto runsRound = [&](auto middle) {
    return static_cast<int>(std::count_if(reading.WeaveArray.begin(), reading.WeaveArray.end(),
                                          [&](const WeaveItem& set) { return isRun(set) && middle(set.cbCenterCard + 1); }));
  };
  if (selfDrawn) return runsRound([](int card) { return (card & MASK_VALUE) == 5; });
  return value(candidate) == 5 && runsRound([=](int card) { return card == candidate; }) ? 1 : 0;
}

std::vector<CardData> GameLogic::AnalyseBaoCard(const CardIndex& hand, const Melds& melds) {
  const bool fivePairs = pairsOf(hand) >= 4;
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
  const auto keep = [&found](TipsItem tips, CardData discard) {
    tips.cbOutCardData = discard;
    if (tips.cbTipsCount) found.push_back(tips);
  };
  if (GetCardCount(hand) + 3 * static_cast<int>(melds.size()) == MAX_COUNT - 1) {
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
  return std::max(0, 4 - held(hand, card) - held(seen, card));
}

int GameLogic::pairsOf(const CardIndex& hand) {
  return std::accumulate(hand.begin(), hand.end(), 0, [](int pairs, int count) { return pairs + count / 2; });
}
