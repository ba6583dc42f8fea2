/*
 * Runs a hand as a chain of calls that pauses whenever a seat is asked. After the deal come the
 * report decisions, if any, and then the banker's turn; a discard opens the claims, and
 * settleClaims either hands the card to a claimant or lets the next seat draw. Each seat's offer
 * says what it may do now, and during the claims a nonzero offer also means that its answer is
 * still due. The last discard stays in last_ and on its owner's pile until it is claimed, so a
 * claim must read it before takeLastDiscard clears it.
 */
#include "practice/table/MahjongTable.h"

#include <algorithm>

#include "practice/table/Judge.h"

using namespace cmd;

namespace {

// Play runs downwards through the chairs: from chair 0 the order is 0, 2, 1.
std::array<Chair, PLAYER_COUNT> playOrder(Chair first) {  // the deal runs this way too
  return {first, Chair((first + 2) % PLAYER_COUNT), Chair((first + 1) % PLAYER_COUNT)};
}

// The hand must hold at least count of the card, since the uint8_t would wrap below zero.
void remove(CardIndex& hand, CardData card, int count) {
  auto& held = hand[*GameLogic::SwitchToCardIndex(card)];
  held = uint8_t(held - count);
}

}  // namespace

MahjongTable::MahjongTable(TableOwner& owner, TableSettings settings)
    : owner_(owner), settings_(settings), chance_(settings.seed), settlement_(settings.cell) {}

std::vector<Chair> MahjongTable::stillIn() const {
  std::vector<Chair> chairs;
  for (Chair c = 0; c < PLAYER_COUNT; ++c)
    if (playing(c)) chairs.push_back(c);
  return chairs;
}

// The second candidate is returned unchecked, so somebody besides from must still be in play.
Chair MahjongTable::next(Chair from) const {
  auto order = playOrder(from);
  return playing(order[1]) ? order[1] : order[2];
}

void MahjongTable::script(std::vector<CardData> wall, Chair banker) {
  script_ = std::move(wall);
  nextBanker_ = banker;
}

void MahjongTable::start() {
  if (nextBanker_ >= PLAYER_COUNT) nextBanker_ = Chair(chance_() % PLAYER_COUNT);
  // The exchange uses up the named banker; if nobody names another before the next start, chance
  // picks one.
  banker_ = current_ = std::exchange(nextBanker_, INVALID_CHAIR);
  wall_ = script_ ? Wall(*script_) : Wall::shuffled(chance_);
  script_.reset();
  settlement_ = Settlement(settings_.cell, settings_.rules);
  seats_ = {};
  last_ = {};
  afterGang_ = claimed_ = false;
  // The first ask adds these seconds to its limit and sets them back to zero.
  opening_ = 3.4;
  deal();
  if (reporters_.empty()) return turn(banker_);
  phase_ = Phase::Report;
  ask(reporters_.front(), ReportTime);
}

void MahjongTable::deal() {
  // Three rounds give each seat 4 + 4 + 2 = 10 cards; the banker then draws an eleventh.
  for (int packet : {4, 4, 2})
    for (Chair c : playOrder(banker_)) GameLogic::SwitchToCardIndex(wall_.draw(packet), seats_[c].hand);
  auto& banker = seats_[banker_];
  banker.drawn = wall_.draw();
  banker.draws = 1;
  GameLogic::SwitchToCardIndex({banker.drawn}, banker.hand);
  banker.offer = ownTurnOffers(banker);

  reporters_.clear();
  // Starting at the seat after the banker keeps the others in play order: with banker 0 chairs 2
  // and 1 decide first, then 0.
  for (Chair c : playOrder(next(banker_)))
    if (c != banker_ && mayReport(c)) reporters_.push_back(c);
  if (mayReport(banker_)) reporters_.push_back(banker_);

  auto die = [this] { return int32_t(chance_() % 6 + 1); };
  dice_ = die() << 8 | die();
  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    GameStart start{dice_, banker_, banker_, reporters_.empty() ? INVALID_CHAIR : reporters_.front(), seats_[c].offer, {}};
    lay(seats_[c], start.cbCardData);
    toSeat(c, start);
  }
}

// The seat must be the front of reporters_, because that entry is erased whoever c is.
void MahjongTable::reported(Chair c, CardData discarded, bool yes) {
  auto& seat = seats_[c];
  clocks_[c].stop();
  reporters_.erase(reporters_.begin());
  Chair nextToDecide = reporters_.empty() ? INVALID_CHAIR : reporters_.front();
  toAll(BaoHuNotify{nextToDecide, c, uint8_t(yes), yes ? discarded : CardData{0}});
  seat.reported = yes;
  if (yes) {
    auto kept = seat.hand;
    // The banker holds eleven cards and reports with a discard, so the gang bans are worked out
    // for the ten that remain. The others have no card to take away.
    if (c == banker_) remove(kept, discarded, 1);
    sendNoGang(c, kept);
  }
  if (nextToDecide != INVALID_CHAIR) return ask(nextToDecide, ReportTime);
  // The banker decides last, so its reported discard can go out at once and takes the place of its
  // first turn.
  if (c == banker_ && yes) return discard(c, discarded, 0, true);
  turn(banker_);
}

void MahjongTable::draw(Chair c, bool tail) {
  if (!wall_.left()) return end(true);
  auto& seat = seats_[c];
  seat.drawn = tail ? wall_.drawTail() : wall_.draw();
  ++seat.draws;
  afterGang_ = tail;
  // The card joins the hand before the offers are computed, since ownTurnOffers takes it out again
  // to test the win.
  GameLogic::SwitchToCardIndex({seat.drawn}, seat.hand);
  seat.offer = ownTurnOffers(seat);
  for (Chair to = 0; to < PLAYER_COUNT; ++to) {
    // The others learn that a card was drawn and from which end, but neither the card nor the
    // offers.
    bool own = to == c;
    toSeat(to, SendCardNotify{own ? seat.drawn : CardData{0}, own ? seat.offer : WIK_NULL, c, uint8_t(tail)});
  }
  turn(c);
}

void MahjongTable::turn(Chair c) {
  phase_ = Phase::Turn;
  current_ = c;
  requested_ = 0;
  ask(c, TurnTime);
}

void MahjongTable::discard(Chair c, CardData card, uint8_t special, bool byServer) {
  auto& seat = seats_[c];
  clocks_[c].stop();
  remove(seat.hand, card, 1);
  seat.pile.push_back(card);
  seat.drawn = 0;
  seat.offer = WIK_NULL;
  // afterGang_ is copied because the next draw overwrites it, while the discard must still tell
  // whether it followed a gang.
  last_ = {c, card, special, afterGang_};
  toAll(OutCardNotify{uint8_t(byServer), c, card});
  askClaims();
}

void MahjongTable::askClaims() {
  phase_ = Phase::Claims;
  current_ = INVALID_CHAIR;
  // Old offers and claims go first; a leftover offer would keep settleClaims waiting for ever.
  for (auto& seat : seats_) seat.offer = seat.claim = WIK_NULL;
  for (Chair c : stillIn())
    if (c != last_.chair) offerClaim(c, discardOffers(seats_[c]));
  // If nobody received an offer, this call moves the game on at once.
  settleClaims();
}

void MahjongTable::offerClaim(Chair c, uint8_t mask) {
  if (!mask) return;
  seats_[c].offer = mask;
  toSeat(c, OperateNotify{last_.chair, mask, last_.card});
  ask(c, TurnTime);
}

// Runs after every answer, but acts when the last open offer is gone. A win beats a gang and a
// gang beats a pung, whoever answered first; several winners share the same discard.
void MahjongTable::settleClaims() {
  if (std::ranges::any_of(seats_, [](const Seat& seat) { return seat.offer; })) return;  // somebody still thinks
  auto said = [this](uint8_t code) {
    std::vector<Chair> chairs;
    for (Chair c : playOrder(last_.chair))
      if (seats_[c].claim == code) chairs.push_back(c);
    return chairs;
  };
  if (auto winners = said(WIK_CHI_HU); !winners.empty())
    return winners.front() == last_.chair ? winRequested(last_.chair) : winDiscard(winners);
  for (Chair c : said(WIK_GANG)) return exposedGang(c);
  for (Chair c : said(WIK_PENG)) return pung(c);
  // Clearing special keeps the second round from repeating: if the owner passes on its own
  // requested win, the next call reaches the default and the next seat draws.
  switch (std::exchange(last_.special, uint8_t{0})) {
    case OUT_CARD_JIA_GANG:
      return addToPung(last_.chair);
    case OUT_CARD_QING_HU:
      return offerClaim(last_.chair, WIK_CHI_HU);  // nobody caught the card: its owner wins with it
    default:
      draw(next(last_.chair));
  }
}

void MahjongTable::takeLastDiscard() {
  seats_[last_.chair].pile.pop_back();
  last_ = {};
}

void MahjongTable::pung(Chair c) {
  auto& seat = seats_[c];
  // A copy, since takeLastDiscard resets last_ while card and provider are still needed.
  auto [provider, card, special, after] = last_;
  remove(seat.hand, card, 2);
  seat.melds.push_back(pungOf(card, provider));
  takeLastDiscard();
  claimed_ = true;
  afterGang_ = false;
  // Nothing was drawn, so drawn is 0 and no self-drawn win is offered; the seat goes straight to
  // its discard.
  seat.offer = ownTurnOffers(seat);
  toAll(OperateResult{c, provider, WIK_PENG, {card, card, card}, seat.offer, 0});
  turn(c);
}

void MahjongTable::exposedGang(Chair c) {
  auto gang = gangOf(last_.card, last_.chair, false);
  remove(seats_[c].hand, last_.card, 3);
  seats_[c].melds.push_back(gang);
  takeLastDiscard();
  settleGang(c, gang);
}

void MahjongTable::concealedGang(Chair c, CardData card) {
  // This gang comes straight out of a turn, whose timeout may still be running. The other two
  // follow a discard, when the clocks have already been stopped.
  clocks_[c].stop();
  auto gang = gangOf(card, c, true);
  remove(seats_[c].hand, card, 4);
  seats_[c].melds.push_back(gang);
  settleGang(c, gang);
}

// The fourth card was first laid out as a discard so that the others could win with it. Nobody
// did, so it leaves the pile and joins the pung, which must exist.
void MahjongTable::addToPung(Chair c) {
  CardData card = last_.card;
  auto& melds = seats_[c].melds;
  auto pung = std::ranges::find_if(melds, [=](const WeaveItem& meld) { return meld.cbCenterCard == card; });
  addFourth(*pung);
  takeLastDiscard();
  settleGang(c, *pung);
}

void MahjongTable::settleGang(Chair c, const WeaveItem& gang) {
  auto& seat = seats_[c];
  CardData card = gang.cbCenterCard;
  auto payment = settlement_.ganged(gang, c, stillIn());
  claimed_ = true;
  seat.drawn = 0;
  toAll(OperateResult{c, payment.action.wProvideUser, uint8_t(gang.wWeaveKind), {card, card, card}, WIK_NULL, 0});
  toAll(payment);
  // The replacement card is not drawn yet, so seat.hand is the waiting hand that the bans must be
  // computed from.
  if (seat.reported) sendNoGang(c, seat.hand);
  draw(c, true);
}

void MahjongTable::requestWin(Chair c, CardData card) {
  toAll(OperateResult{c, c, WIK_QING_HU, {card, card, 0}, WIK_NULL, 0});
  turn(c);  // the client now discards the card by itself
  // Must follow turn(), which clears requested_.
  requested_ = card;
}
