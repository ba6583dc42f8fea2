// Chairs, counts and cards from outside, checked on reading: after that they are safe to use as indices.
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
// Below 10^12, so that times a fan count below 10^6 the product stays under 10^18; int64_t reaches
// about 9.2 * 10^18.
bool cell(int64_t score) { return score >= 0 && score < 1'000'000'000'000; }
// Losses are negative, so both signs are bounded. Even a thousand such amounts add up to less than
// 10^18.
bool coins(int64_t score) { return score > -1'000'000'000'000'000 && score < 1'000'000'000'000'000; }
bool all(const auto& list, auto check) { return std::ranges::all_of(list, check); }
// The count is compared first because the end iterator is built from it: a count of 12 for a hand
// of 11 entries fails before a card is read.
bool allCards(const auto& cards, std::size_t count) {  // a server may leave anything behind the count
  return count <= cards.size() && std::all_of(cards.begin(), cards.begin() + count, cardOrNone);
}
bool allCards(const auto& cards) { return allCards(cards, cards.size()); }

// The fourth entry of a per-chair array is carried and never used.
bool everyPlayer(auto check) {
  for (std::size_t chair = 0; chair < PLAYER_COUNT; ++chair)
    if (!check(chair)) return false;
  return true;
}
template <class T>
bool allPlayers(const PerChair<T>& list, auto check) {
  return everyPlayer([&](std::size_t chair) { return check(list[chair]); });
}
// An empty slot, kind 0, fails here, so pass in only the slots that the meld count covers.
bool meld(const WeaveItem& item) {
  return (item.wWeaveKind == WIK_PENG || item.isGang()) && GameLogic::isCard(item.cbCenterCard);
}
bool settlement(const UserSettlementInfo& info) {
  return all(info.nWindFanShu, fans) && all(info.nRainFanShu, fans) && allPlayers(info.nChiHuFanShu, fans) &&
         coins(info.lTransferScore);
}

}  // namespace

// Only the first ten cards are judged for every reader; the eleventh is left to soundFor(), as it
// counts for the banker alone.
bool GameStart::sound() const {
  return seat(wBankerUser) && seatOrNone(wCurrentUser) && seatOrNone(wCurrBaoUser) && allCards(cbCardData, MAX_COUNT - 1);
}
bool GameStart::soundFor(uint16_t chair) const { return chair != wBankerUser || allCards(cbCardData); }
bool OutCardNotify::sound() const { return seat(wOutCardUser) && GameLogic::isCard(cbOutCardData); }
bool SendCardNotify::sound() const { return seat(wCurrentUser); }
bool SendCardNotify::soundFor(uint16_t chair) const { return chair != wCurrentUser || cardOrNone(cbCardData); }
bool NoGangInfo::sound() const { return allCards(cbNoGangCard); }
// Without an offer the card means nothing, so its value is not looked at.
bool OperateNotify::sound() const { return !cbActionMask || cardOrNone(cbActionCard); }
// Only entry 0 has to be a real card. The other two are not checked, so take the card of the claim
// from the first.
bool OperateResult::sound() const { return seat(wOperateUser) && seat(wProvideUser) && GameLogic::isCard(cbOperateCard[0]); }
bool ChiHuResult::sound() const {
  return seat(wOperateUser) && seat(wProvideUser) && cardOrNone(cbOperateCard) && allCards(cbCardData, cbCardCount);
}
// The outer loop visits the three playing chairs and allPlayers() three again, so row 3 and column
// 3 of lZiMoAddScore are not judged.
bool GameEnd::sound() const {
  return seatOrNone(wEscapeUser) && everyPlayer([this](std::size_t c) {
           return seatOrNone(wProvideUser[c]) && coins(lGameScore[c]) && allCards(cbCardData[c], cbCardCount[c]) &&
                  cbUserCardType[c] <= TYPE_WON && allPlayers(lZiMoAddScore[c], coins) && settlement(SettlementInfo[c]);
         });
}
bool TrusteeNotify::sound() const { return seat(wChair); }
bool VoicePhrase::sound() const { return nPhraseIndex < PHRASE_COUNT && seatOrNone(wPhraseUser); }
bool GameActionNotify::sound() const {
  return seat(action.wOperaterUser) && seat(action.wProvideUser) && allPlayers(nPerUserFanCount, fans);
}
bool GameRuleSetting::sound() const { return cell(lCellScore); }
bool GameRuleNotify::sound() const { return cell(lCellScore); }
bool TransferNotify::sound() const { return allPlayers(lTransferScore, coins); }
bool BaoHuNotify::sound() const { return seatOrNone(wCurrentUser) && seatOrNone(wLastUser); }

bool FreeScene::sound() const { return seatOrNone(wBankerUser) && cell(lCellScore); }

bool PlayScene::sound() const {
  // With nobody as discarder the card is ignored; with a seat it must pass isCard(), and
  // cardOrNone() would be too weak.
  bool lastDiscard = wOutCardUser == INVALID_CHAIR || (seat(wOutCardUser) && GameLogic::isCard(cbOutCardData));
  return seatOrNone(wBankerUser) && seatOrNone(wCurrentUser) && seatOrNone(wCurrBaoUser) && lastDiscard &&
         (!cbActionMask || cardOrNone(cbActionCard)) && cbLeftCardCount <= MAX_REPERTORY && allCards(cbNoGangCard) &&
         cell(lCellScore) && everyPlayer([this](std::size_t c) {
           auto& melds = WeaveItemArray[c];
           // A nonzero winning card marks a winner, whose hand is open. Other hands and their
           // counts are skipped here; the reader's own is left to soundFor().
           bool won = cbChiHuCardData[c];
           return allCards(cbDiscardCard[c], cbDiscardCount[c]) && cardOrNone(cbChiHuCardData[c]) &&
                  (!won || allCards(cbCardData[c], cbCardCount[c])) && cbWeaveCount[c] <= MAX_WEAVE &&
                  std::all_of(melds.begin(), melds.begin() + cbWeaveCount[c], meld);
         });
}
// The chair is used as an index at once, so it must be a valid entry of the per-chair arrays. The
// drawn card is checked only when it is this chair's turn.
bool PlayScene::soundFor(uint16_t chair) const {
  return allCards(cbCardData[chair], cbCardCount[chair]) && (chair != wCurrentUser || cardOrNone(cbSendCardData));
}

}  // namespace cmd
