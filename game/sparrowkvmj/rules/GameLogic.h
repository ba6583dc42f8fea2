// Judges hands: how they can be read, whether they win and for how much, what they wait for.
#pragma once
#include <optional>

#include "game/sparrowkvmj/rules/Cards.h"
#include "game/sparrowkvmj/rules/ChiHuRight.h"

// One way to read a hand: the laid-down melds, then the sets found in the hand, and the pair.
struct AnalyseItem {
  CardData cbCardEye = 0;
  Melds WeaveArray;
};

// What a hand waits for once a card has been discarded.
struct TipsItem {
  CardData cbOutCardData = cmd::CARD_BACK;  // CARD_BACK: it waits already
  uint8_t cbTipsCount = 0;
  std::array<CardData, 18> cbChiHuCard{};  // three lists side by side, cbTipsCount long
  std::array<uint8_t, 18> cbChiHuFan{}, cbLastCount{};
};

namespace GameLogic {

std::optional<int> GetCardValue(CardData);  // nothing for whatever is no card
std::optional<int> GetCardColor(CardData);
std::optional<int> SwitchToCardIndex(CardData);
CardData SwitchToCardData(int slot);                               // 0 for a slot without a card
void SwitchToCardIndex(const std::vector<CardData>&, CardIndex&);  // adds; what is no card is skipped
std::vector<CardData> SwitchToCardData(const CardIndex&);          // in slot order
int GetCardCount(const CardIndex&);
bool isCard(CardData);
int held(const CardIndex&, CardData);

// Nothing when a hand of that size cannot be read; the order of the readings decides between equal ones.
std::optional<std::vector<AnalyseItem>> AnalyseCard(const CardIndex&, const Melds&);
// WIK_CHI_HU or WIK_NULL.
uint8_t AnalyseChiHuCard(const CardIndex&, const Melds&, CardData candidate, ChiHuRight&, bool selfDrawn);
int GetChiHuActionRank(const ChiHuRight&);
void FiltrateRight(ChiHuRight&);  // merges what combines into a stronger pattern

int GetYiJiuCount(const AnalyseItem&);
bool IsQingYiSe(const AnalyseItem&);
int IsDaDuiHu(const AnalyseItem&);  // 0: has a run; 1: all pungs; 2: all of them, and the pair, on 2, 5 and 8
int GetGengCount(const CardIndex&, const Melds&);
int GetQiaCount(const AnalyseItem&, CardData candidate, bool selfDrawn);

std::vector<CardData> AnalyseBaoCard(const CardIndex&, const Melds&);  // discards with which the hand may be reported
std::vector<TipsItem> AnalyseTingCard(const CardIndex& hand, const CardIndex& seen, const Melds&);  // empty: waits for nothing
int cardsLeft(const CardIndex& hand, const CardIndex& seen, CardData);
int pairsOf(const CardIndex&);  // four of a kind are two pairs

}  // namespace GameLogic
