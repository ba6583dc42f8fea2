// How the table looks from one chair, and what that chair may do.
#include <algorithm>

#include "practice/table/Judge.h"
#include "practice/table/MahjongTable.h"

using namespace cmd;

std::vector<SelectCardInfo> MahjongTable::ownChoices(const Seat& seat, uint8_t code) const {
  // The banned kinds go along with the hand and melds, so the choices can respect them.
  return getSelectCardInfo(code, {seat.hand, seat.melds, seat.noGang}, 0, true);
}

uint8_t MahjongTable::ownTurnOffers(const Seat& seat) const {
  uint8_t mask = WIK_NULL;
  // After a pung nothing was drawn, and so there is no card to win with.
  if (seat.drawn) {
    auto before = seat.hand;
    // AnalyseChiHuCard takes the winning card separately, so it must not also be counted in the
    // hand.
    --before[*GameLogic::SwitchToCardIndex(seat.drawn)];
    ChiHuRight right;
    mask |= GameLogic::AnalyseChiHuCard(before, seat.melds, seat.drawn, right, true);
  }
  if (settings_.rules.requestedWins && judge::isRequest(seat.hand, seat.melds)) mask |= WIK_QING_HU;
  // A gang needs a replacement from the wall, so an empty wall offers none. The mask collects the
  // codes of the choices found, which need not equal the code asked for.
  if (wall_.left())
    for (auto& choice : ownChoices(seat, WIK_GANG)) mask |= choice.cbActionMask;
  return mask;
}

uint8_t MahjongTable::discardOffers(const Seat& seat) const {
  ChiHuRight right;
  uint8_t mask = GameLogic::AnalyseChiHuCard(seat.hand, seat.melds, last_.card, right, false);
  if (last_.special || !wall_.left()) return mask;  // then the card can only be won with
  int held = GameLogic::held(seat.hand, last_.card);
  bool banned = std::ranges::find(seat.noGang, last_.card) != seat.noGang.end();
  // Three held cards offer both pung and gang, two just the pung. A reported seat may not take a
  // pung, but may still make a gang that leaves its waits alone.
  if (held >= 2 && !seat.reported) mask |= WIK_PENG;
  if (held == 3 && !banned) mask |= WIK_GANG;
  return mask;
}

bool MahjongTable::mayReport(Chair c) const {
  if (!settings_.rules.reports) return false;
  auto& seat = seats_[c];
  // The banker has eleven cards and needs a discard that leaves it waiting; the others have ten
  // and must be waiting already.
  return c == banker_ ? !GameLogic::AnalyseBaoCard(seat.hand, seat.melds).empty() : judge::readyFan(seat.hand, seat.melds) > 0;
}

// Expects the hand as it is between turns, without an extra card. The list goes to its owner
// alone, and just when it has changed, since it gives away what the seat holds.
void MahjongTable::sendNoGang(Chair c, const CardIndex& waiting) {
  auto banned = judge::noGangs(waiting, seats_[c].melds);
  if (banned == seats_[c].noGang) return;
  seats_[c].noGang = banned;
  NoGangInfo info;
  std::ranges::copy(banned, info.cbNoGangCard.begin());
  toSeat(c, info);
}

uint8_t MahjongTable::lay(const Seat& seat, HandCards& cards) {
  // The drawn card is taken out of its sorted place and put at the end.
  auto list = withoutFirst(GameLogic::SwitchToCardData(seat.hand), seat.drawn);
  if (seat.drawn) list.push_back(seat.drawn);
  std::ranges::copy(list, cards.begin());
  return uint8_t(list.size());
}

PlayerView MahjongTable::view(Chair c) const {
  auto& seat = seats_[c];
  // The last discard also lies on a pile, so the offered card is counted in seen as well.
  PlayerView view{{seat.hand, seat.melds, seat.noGang}, {}, seat.drawn, last_.card, seat.offer, current_ == c, seat.reported};
  for (auto& other : seats_) {
    GameLogic::SwitchToCardIndex(other.pile, view.seen);
    for (auto& meld : other.melds) GameLogic::SwitchToCardIndex({meld.cbCardData.begin(), meld.cbCardData.end()}, view.seen);
  }
  view.mayReport = phase_ == Phase::Report && !reporters_.empty() && reporters_.front() == c;
  view.banker = banker_ == c;
  return view;
}

// The record type follows the phase, in step with status(), so a client can join at any moment. It
// holds everything needed to rebuild the table from this chair.
std::string MahjongTable::scene(Chair own) const {
  if (phase_ == Phase::Free) {
    FreeScene scene;
    scene.wBankerUser = banker_;
    scene.lCellScore = settings_.cell;
    scene.bAllowJoin = true;
    return bytesOf(scene);
  }
  auto& self = seats_[own];
  PlayScene scene;
  scene.wBankerUser = banker_;
  scene.wCurrentUser = current_;
  // Outside the report phase nobody is named as the one to decide.
  scene.wCurrBaoUser = phase_ == Phase::Report && !reporters_.empty() ? reporters_.front() : INVALID_CHAIR;
  scene.lCellScore = settings_.cell;
  scene.lSiceCount = dice_;
  // During the claims the offer concerns the last discard, at other times the card this seat drew.
  scene.cbActionCard = phase_ == Phase::Claims ? last_.card : self.drawn;
  scene.cbActionMask = self.offer;
  scene.cbLeftCardCount = uint8_t(wall_.left());
  scene.bSelfTrustee = self.trustee;
  scene.wOutCardUser = last_.chair;
  scene.cbOutCardData = last_.card;
  scene.cbSendCardData = self.drawn;
  std::ranges::copy(self.noGang, scene.cbNoGangCard.begin());
  for (Chair c = 0; c < PLAYER_COUNT; ++c) fillSeat(scene, c, c == own);
  fillPayments(scene);
  return bytesOf(scene);
}

void MahjongTable::fillSeat(PlayScene& scene, Chair c, bool own) const {
  auto& seat = seats_[c];
  // With five cards on the pile of the last discarder, four are listed here and the fifth goes out
  // as cbOutCardData. last_ and the pile must therefore change together, as takeLastDiscard does.
  auto lying = seat.pile.size() - (last_.chair == c ? 1 : 0);  // the last discard has its own field
  scene.cbDiscardCount[c] = uint8_t(lying);
  std::copy_n(seat.pile.begin(), lying, scene.cbDiscardCard[c].begin());
  HandCards cards{};
  scene.cbCardCount[c] = lay(seat, cards);
  // Everybody learns how many cards a seat holds, but the cards themselves are shown to their
  // owner, or to all once the seat has won.
  if (own || seat.won) scene.cbCardData[c] = cards;
  scene.cbChiHuCardData[c] = seat.won;
  scene.cbWeaveCount[c] = uint8_t(seat.melds.size());
  std::ranges::copy(seat.melds, scene.WeaveItemArray[c].begin());
  scene.bUserBaoFlag[c] = seat.reported;
  scene.wUserHuKind[c] = uint16_t(settlement_.sheet.dwChiHuKind[c]);
}

void MahjongTable::fillPayments(PlayScene& scene) const {
  auto& gangs = settlement_.gangs;
  scene.cbGameActionCount = uint8_t(gangs.size());
  // The order must stay that of settlement_.gangs, because a transfer refers to its gang by the
  // index in that list.
  for (std::size_t i = 0; i < gangs.size(); ++i) {
    scene.GameActionArray[i] = gangs[i].action;
    scene.nGameActionFanShu[i] = gangs[i].nPerUserFanCount;
  }
  scene.TransferInfoArray = settlement_.transfers;
}
