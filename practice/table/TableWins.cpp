// Wins and the end of a hand.
#include <algorithm>

#include "practice/table/Judge.h"
#include "practice/table/MahjongTable.h"

using namespace cmd;

// The drawn card is already counted in seat.hand, so one copy is taken out of a copy of the hand,
// and the analysis gets the remaining cards and the winning card apart.
void MahjongTable::winSelfDrawn(Chair c) {
  auto& seat = seats_[c];
  auto before = seat.hand;
  --before[*GameLogic::SwitchToCardIndex(seat.drawn)];
  ChiHuRight right;
  GameLogic::AnalyseChiHuCard(before, seat.melds, seat.drawn, right, true);
  uint16_t kind = WIK_EX_ZIMO;
  auto mark = [&](bool holds, uint16_t how, uint32_t worth) {
    if (!holds) return;
    kind |= how;
    right.orAssign(worth);
  };
  // First draw and nothing claimed: the banker gets CHR_TIAN_HU, another chair CHR_DI_HU, never
  // both.
  bool untouched = seat.draws == 1 && !claimed_;
  mark(untouched && c == banker_, WIK_EX_TIAN_HU, CHR_TIAN_HU);
  mark(untouched && c != banker_, WIK_EX_DI_HU, CHR_DI_HU);
  mark(afterGang_, WIK_EX_GANG_KAI, CHR_GANG_KAI);
  // The 0 adds no bit to kind: an empty wall changes only right.
  mark(!wall_.left(), 0, CHR_HAI_DI_LAO);
  win(c, c, seat.drawn, kind, right, false);
  goOnAfter({c}, c);
}

void MahjongTable::winRequested(Chair c) {
  CardData card = last_.card;
  auto& seat = seats_[c];
  GameLogic::SwitchToCardIndex({card}, seat.hand);
  takeLastDiscard();
  ChiHuRight right;
  right.orAssign(judge::fivePairs(seat.hand));
  win(c, c, card, WIK_EX_QING_HU, right, false);
  goOnAfter({c}, c);
}

// Needs at least one winner. Their order counts: the front one goes to handedOver(), the last one
// decides in goOnAfter() who draws next.
void MahjongTable::winDiscard(const std::vector<Chair>& winners) {
  // A copy, because last_ is cleared or taken off before the winners are settled.
  auto [provider, card, special, afterGang] = last_;
  bool several = winners.size() > 1;
  if (several)
    last_ = {};  // it stays on its pile: no winner can have it alone
  else
    takeLastDiscard();
  for (Chair c : winners) {
    auto& seat = seats_[c];
    ChiHuRight right;
    // The analysis takes the hand without the card, so the card joins the hand only afterwards.
    GameLogic::AnalyseChiHuCard(seat.hand, seat.melds, card, right, false);
    GameLogic::SwitchToCardIndex({card}, seat.hand);
    bool gangPao = afterGang && !special;
    if (gangPao) right.orAssign(CHR_GANG_PAO);
    if (special == OUT_CARD_JIA_GANG) right.orAssign(CHR_QIANG_GANG);
    if (!wall_.left()) right.orAssign(CHR_HAI_DI_PAO);
    win(c, provider, card,
        uint16_t(WIK_EX_CHI_HU | (gangPao ? WIK_EX_GANG_PAO : 0) | (seats_[provider].reported ? WIK_EX_CHI_BAO_HU : 0) |
                 (special == OUT_CARD_QING_HU ? WIK_EX_CHI_QING_HU : 0)),
        right, several);
  }
  if (afterGang && !special) toAll(settlement_.handedOver(provider, winners.front()));
  goOnAfter(winners, provider);
}

// The CHR_BAO_JIAO right has to be added before settlement_.won(), which works from the finished
// right.
void MahjongTable::win(Chair c, Chair provider, CardData card, uint16_t kind, ChiHuRight& right, bool several) {
  auto& seat = seats_[c];
  clocks_[c].stop();
  if (seat.reported) right.orAssign(CHR_BAO_JIAO);
  settlement_.won(c, provider, kind, right, stillIn());
  seat.won = card;
  seat.drawn = 0;
  seat.offer = WIK_NULL;
  ChiHuResult result{c, provider, kind, card, several, (kind & WIK_EX_QING_HU) != 0, 0, {}};
  result.cbCardCount = lay(seat, result.cbCardData);
  toAll(result);
}

// Only the first win of a hand sets nextBanker_. If chair 2 provides the card and chairs 0 and 1
// both win, chair 2 is next; a single winner takes it himself.
void MahjongTable::goOnAfter(const std::vector<Chair>& winners, Chair provider) {
  if (nextBanker_ == INVALID_CHAIR) nextBanker_ = winners.size() > 1 ? provider : winners.front();
  if (stillIn().size() < 2) return end(false);
  draw(next(winners.back()));
}

void MahjongTable::abandon() {
  phase_ = Phase::Free;
  for (auto& clock : clocks_) clock.stop();
}

// The ready check runs only on an empty wall, and before total(), so that the sheet goes out
// complete. Without a winner the banker stays.
void MahjongTable::end(bool wallEmpty) {
  abandon();
  if (nextBanker_ == INVALID_CHAIR) nextBanker_ = banker_;
  std::array<int, PLAYER_COUNT> ready{};
  auto& sheet = settlement_.sheet;
  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    auto& seat = seats_[c];
    // A chair no longer playing keeps 0 here and is listed as TYPE_WON.
    if (playing(c)) ready[c] = judge::readyFan(seat.hand, seat.melds);
    sheet.cbUserCardType[c] = !playing(c) ? TYPE_WON : ready[c] ? TYPE_READY : TYPE_NOT_READY;
    sheet.cbCardCount[c] = lay(seat, sheet.cbCardData[c]);
  }
  if (wallEmpty) settlement_.readyCheck(ready, stillIn());
  settlement_.total();
  toAll(sheet);
  owner_.handEnded({sheet.lGameScore[0], sheet.lGameScore[1], sheet.lGameScore[2]});
}
