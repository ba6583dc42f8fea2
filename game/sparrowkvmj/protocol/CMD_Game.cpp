// Chairs, counts and cards from outside, checked at the door: behind it everything can be used as an index.
#include "game/sparrowkvmj/protocol/CMD_Game.h"

#include <algorithm>

#include "game/sparrowkvmj/protocol/Scenes.h"
#include "game/sparrowkvmj/rules/GameLogic.h"

namespace cmd {
namespace {

bool seat(uint16_t chair) { return chair < PLAYER_COUNT; }
bool seatOrNone(uint16_t chair) { return seat(chair) || chair == INVALID_CHAIR; }
bool cardOrNone(CardData card) { return card == 0 || card == CARD_BACK || GameLogic::isCard(card); }
// Small enough that a fan times a cell score, and the sum of a hand, still fit.
bool fans(int64_t count) { return std::abs(count) < 1'000'000; }
bool cell(int64_t score) { return score >= 0 && score < 1'000'000'000'000; }
bool coins(int64_t score) { return score > -1'000'000'000'000'000 && score < 1'000'000'000'000'000; }
bool all(const auto& list, auto check) { return std::ranges::all_of(list, check); }
bool allCards(const auto& cards) { return std::ranges::all_of(cards, cardOrNone); }

// The fourth entry of a per-chair array is carried and never used.
bool everyPlayer(auto check) {
  for (std::size_t chair = 0; chair < PLAYER_COUNT; ++chair)
    if (!check(chair)) return false;
  return true;
}
bool meld(const WeaveItem& item) {
  return (item.wWeaveKind == WIK_PENG || item.isGang()) && GameLogic::isCard(item.cbCenterCard) && allCards(item.cbCardData);
}

}  // namespace

bool GameStart::sound() const {
  return seat(wBankerUser) && seatOrNone(wCurrentUser) && seatOrNone(wCurrBaoUser) && allCards(cbCardData);
}
bool OutCardNotify::sound() const { return seat(wOutCardUser) && GameLogic::isCard(cbOutCardData); }
bool SendCardNotify::sound() const { return seat(wCurrentUser) && cardOrNone(cbCardData); }
bool NoGangInfo::sound() const { return allCards(cbNoGangCard); }
bool OperateNotify::sound() const { return cardOrNone(cbActionCard); }
bool OperateResult::sound() const {
  return seat(wOperateUser) && seat(wProvideUser) && GameLogic::isCard(cbOperateCard[0]) && allCards(cbOperateCard);
}
bool ChiHuResult::sound() const {
  return seat(wOperateUser) && seat(wProvideUser) && cardOrNone(cbOperateCard) && cbCardCount <= MAX_COUNT &&
         allCards(cbCardData);
}
bool UserSettlementInfo::sound() const {
  return all(nWindFanShu, fans) && all(nRainFanShu, fans) && all(nChiHuFanShu, fans) && coins(lTransferScore);
}
bool GameEnd::sound() const {
  return seatOrNone(wEscapeUser) && cell(lCellScore) && all(lGameScore, coins) && everyPlayer([this](std::size_t c) {
           return seatOrNone(wProvideUser[c]) && cbCardCount[c] <= MAX_COUNT && allCards(cbCardData[c]) &&
                  cbUserCardType[c] <= TYPE_WON && all(lZiMoAddScore[c], coins);
         });
}
bool TrusteeNotify::sound() const { return seat(wChair); }
bool VoicePhrase::sound() const { return nPhraseIndex < PHRASE_COUNT && seatOrNone(wPhraseUser); }
bool GameActionNotify::sound() const {
  return seat(action.wOperaterUser) && seat(action.wProvideUser) && all(nPerUserFanCount, fans);
}
bool GameRuleSetting::sound() const { return cell(lCellScore); }
bool GameRuleNotify::sound() const { return cell(lCellScore); }
bool TransferNotify::sound() const { return all(lTransferScore, coins); }
bool BaoHuNotify::sound() const { return seatOrNone(wCurrentUser) && seatOrNone(wLastUser); }

bool FreeScene::sound() const { return seatOrNone(wBankerUser) && cell(lCellScore); }
bool TransferInfo::sound() const { return all(lTransferScore, coins); }

bool PlayScene::sound() const {
  bool lastDiscard = wOutCardUser == INVALID_CHAIR || (seat(wOutCardUser) && GameLogic::isCard(cbOutCardData));
  return seatOrNone(wBankerUser) && seatOrNone(wCurrentUser) && seatOrNone(wCurrBaoUser) && lastDiscard &&
         cardOrNone(cbActionCard) && cardOrNone(cbSendCardData) && cbLeftCardCount <= MAX_REPERTORY && allCards(cbNoGangCard) &&
         cell(lCellScore) && all(nGameActionFanShu, [](auto& counts) { return all(counts, fans); }) &&
         everyPlayer([this](std::size_t c) {
           auto& melds = WeaveItemArray[c];
           return cbDiscardCount[c] <= MAX_DISCARD && cbCardCount[c] <= MAX_COUNT && cbWeaveCount[c] <= MAX_WEAVE &&
                  allCards(cbDiscardCard[c]) && allCards(cbCardData[c]) && cardOrNone(cbChiHuCardData[c]) &&
                  std::all_of(melds.begin(), melds.begin() + cbWeaveCount[c], meld);
         });
}

}  // namespace cmd
