/*
 * Converts cards to slots and back, and judges whether a hand wins and with which rights.
 * AnalyseChiHuCard leads: it adds the candidate to a copy of the hand, gets the readings from
 * AnalyseCard, lets rightsOf name the patterns of each and keeps the rights that
 * GetChiHuActionRank puts highest. Nothing is remembered between calls. A card holds its suit
 * above the low four bits and its value in them, while slots number the same cards without gaps,
 * so that hands can be counted in an array.
 */
#include "game/sparrowkvmj/rules/GameLogic.h"

#include <algorithm>
#include <numeric>

namespace {

using namespace cmd;

int value(CardData card) { return card & MASK_VALUE; }
int suit(CardData card) { return card >> 4; }
bool isEdge(CardData card) { return value(card) == 1 || value(card) == 9; }
bool isJiang(CardData card) { return value(card) % 3 == 2; }  // 2, 5 or 8
// The centre card of a run is its lowest card; the edge and qia counts below rely on that.
bool isRun(const WeaveItem& set) { return set.wWeaveKind == WIK_LEFT; }

ChiHuRight rightsOf(const AnalyseItem& reading) {
  ChiHuRight right;
  if (GameLogic::IsQingYiSe(reading)) right.orAssign(CHR_QING_YI_SE);
  if (int pungs = GameLogic::IsDaDuiHu(reading)) right.orAssign(pungs == 2 ? CHR_JIANG_DUI : CHR_DUI_DUI_HU);
  // Settled before the edges are counted, so a plain hand without a 1 or 9 holds CHR_PING_HU and
  // CHR_BREAK_YI_JIU together and ranks 1 + 1 = 2.
  if (right.isEmpty()) right.orAssign(CHR_PING_HU);
  int edges = GameLogic::GetYiJiuCount(reading);
  if (edges == 4) right.orAssign(CHR_TAKE_YI_JIU);
  if (edges == 0) right.orAssign(CHR_BREAK_YI_JIU);
  GameLogic::FiltrateRight(right);
  return right;
}

}  // namespace

bool GameLogic::isCard(CardData card) { return (suit(card) == 1 || suit(card) == 2) && value(card) >= 1 && value(card) <= 9; }

std::optional<int> GameLogic::GetCardValue(CardData card) { return isCard(card) ? std::optional(value(card)) : std::nullopt; }

std::optional<int> GameLogic::GetCardColor(CardData card) { return isCard(card) ? std::optional(suit(card)) : std::nullopt; }

std::optional<int> GameLogic::SwitchToCardIndex(CardData card) {
  // Card 0x13 gives 1 * 9 + 3 = 12; the two suits fill slots 10 to 27.
  return isCard(card) ? std::optional(suit(card) * 9 + value(card)) : std::nullopt;
}

CardData GameLogic::SwitchToCardData(int slot) {
  if (slot < FIRST_INDEX || slot > MAX_INDEX) return 0;
  // Slot 12 gives suit 11 / 9 = 1 and value 11 % 9 + 1 = 3, so 0x13. Taking 1 off first keeps a 9
  // in its own suit.
  return CardData((slot - 1) / 9 << 4 | ((slot - 1) % 9 + 1));
}

void GameLogic::SwitchToCardIndex(const std::vector<CardData>& cards, CardIndex& index) {
  for (CardData card : cards)
    if (auto slot = SwitchToCardIndex(card)) ++index[*slot];
}

std::vector<CardData> GameLogic::SwitchToCardData(const CardIndex& index) {
  std::vector<CardData> cards;
  for (int s = FIRST_INDEX; s <= MAX_INDEX; ++s) cards.insert(cards.end(), index[s], SwitchToCardData(s));
  return cards;
}

int GameLogic::GetCardCount(const CardIndex& index) { return std::accumulate(index.begin(), index.end(), 0); }

int GameLogic::held(const CardIndex& index, CardData card) {
  auto slot = SwitchToCardIndex(card);
  return slot ? index[*slot] : 0;
}

uint8_t GameLogic::AnalyseChiHuCard(const CardIndex& hand, const Melds& melds, CardData candidate, ChiHuRight& right,
                                    bool selfDrawn) {
  // This return comes before right is emptied, so go by the returned value and not by what right
  // holds.
  if (!isCard(candidate)) return WIK_NULL;
  right.setEmpty();
  auto complete = hand;
  SwitchToCardIndex({candidate}, complete);
  auto readings = AnalyseCard(complete, melds);
  if (!readings || readings->empty()) return WIK_NULL;
  // Geng depends on the cards alone, so one count serves every reading.
  auto geng = uint8_t(GetGengCount(complete, melds));
  for (int best = 0; auto& reading : *readings) {
    auto rights = rightsOf(reading);
    rights.m_cbGengCount = geng;
    rights.m_cbQiaCount = uint8_t(GetQiaCount(reading, candidate, selfDrawn));
    int rank = GetChiHuActionRank(rights);
    // Only a strictly higher rank replaces the kept reading. Geng and qia are stored with the
    // rights but do not enter the rank.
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
  // The rows run from the highest rank down and the first match counts, so base patterns do not
  // add up. One suit without a 1 or 9 ranks 3 + 1 = 4.
  auto base = std::ranges::find_if(bases, [&](const Worth& w) { return right.has(w.rights); });
  int rank = base == std::end(bases) ? 0 : base->rank;
  for (auto& [bits, more] : additions) rank += right.has(bits) ? more : 0;
  return rank;
}

void GameLogic::FiltrateRight(ChiHuRight& right) {
  auto merge = [&right](uint32_t one, uint32_t other, uint32_t both) {
    // The two single rights are removed as the merged one is set, so a one-suit hand of pungs is
    // left with CHR_QING_DUI.
    if (right.has(one) && right.has(other)) right.andAssign(~(one | other)).orAssign(both);
  };
  merge(CHR_QING_YI_SE, CHR_DUI_DUI_HU, CHR_QING_DUI);
  merge(CHR_QING_YI_SE, CHR_TAKE_YI_JIU, CHR_QING_TAKE_YI_JIU);
}

int GameLogic::GetYiJiuCount(const AnalyseItem& reading) {
  auto edged = [](const WeaveItem& set) {
    // A run touches an edge only as 1-2-3 or 7-8-9, hence the starts 1 and 7. Each set counts
    // once, and so does the pair.
    return isRun(set) ? value(set.cbCenterCard) == 1 || value(set.cbCenterCard) == 7 : isEdge(set.cbCenterCard);
  };
  auto sets = std::ranges::count_if(reading.WeaveArray, edged);
  return int(sets) + isEdge(reading.cbCardEye);
}

bool GameLogic::IsQingYiSe(const AnalyseItem& reading) {
  return std::ranges::all_of(reading.WeaveArray,
                             [&](const WeaveItem& set) { return suit(set.cbCenterCard) == suit(reading.cbCardEye); });
}

int GameLogic::IsDaDuiHu(const AnalyseItem& reading) {
  auto& sets = reading.WeaveArray;
  if (std::ranges::any_of(sets, isRun)) return 0;
  bool jiang =
      isJiang(reading.cbCardEye) && std::ranges::all_of(sets, [](const WeaveItem& set) { return isJiang(set.cbCenterCard); });
  return jiang ? 2 : 1;
}

int GameLogic::GetGengCount(const CardIndex& hand, const Melds& melds) {
  auto tally = hand;
  for (auto& meld : melds) {
    auto& cards = meld.cbCardData;
    // Only a gang fills all four places, so the last place of other melds is left out. A laid-down
    // pung of 5 with the fourth 5 in a run in the hand counts as one geng.
    SwitchToCardIndex({cards.begin(), cards.end() - (meld.wWeaveKind == WIK_GANG ? 0 : 1)}, tally);
  }
  return int(std::ranges::count(tally, 4));
}

int GameLogic::GetQiaCount(const AnalyseItem& reading, CardData candidate, bool selfDrawn) {
  auto runsRound = [&](auto middle) {
    return int(std::ranges::count_if(reading.WeaveArray,
                                     [&](const WeaveItem& set) { return isRun(set) && middle(set.cbCenterCard + 1); }));
  };
  // Self-drawn, each 4-5-6 counts whatever the candidate is, so one in either suit makes 2.
  if (selfDrawn) return runsRound([](int card) { return (card & MASK_VALUE) == 5; });
  // On another player's card the result is at most 1: the candidate must be a 5 and stand in the
  // middle of a run of its own suit.
  return value(candidate) == 5 && runsRound([=](int card) { return card == candidate; }) ? 1 : 0;
}
