// The players' requests, checked against the rules, and what happens after a timeout.
#include <algorithm>
#include <map>

#include "floor/base/Log.h"
#include "practice/table/Judge.h"
#include "practice/table/MahjongTable.h"

using namespace cmd;

namespace {

constexpr double Grace = 2;  // an answer given in the last moment is still on its way
constexpr double ThinkLeast = .8, ThinkMost = 1.5;

// Code and card must match the same choice, so a permitted action cannot be used with a different
// card.
bool offersCard(const std::vector<SelectCardInfo>& choices, uint8_t code, CardData card) {
  return std::ranges::any_of(
      choices, [=](const SelectCardInfo& choice) { return choice.cbActionMask == code && choice.cbActionCard == card; });
}

}  // namespace

template <class T>
bool MahjongTable::take(Chair c, std::string_view body) {
  // The body must have exactly the record's size, and the handler runs last, so a malformed
  // request changes nothing at the table.
  auto record = readRecord<T>(body);
  return record && body.size() == wireSize<T> && on(c, *record);
}

void MahjongTable::request(Chair c, uint16_t sub, std::string_view body) {
  using Handler = bool (MahjongTable::*)(Chair, std::string_view);
  static const std::map<uint16_t, Handler> handlers{{SUB_C_OUT_CARD, &MahjongTable::take<OutCardRequest>},
                                                    {SUB_C_OPERATE_CARD, &MahjongTable::take<OperateCardRequest>},
                                                    {SUB_C_TRUSTEE, &MahjongTable::take<TrusteeRequest>},
                                                    {SUB_C_VOICEPHRASE, &MahjongTable::take<VoicePhraseRequest>},
                                                    {SUB_C_GAME_RULE_SETTING, &MahjongTable::take<GameRuleReply>},
                                                    {SUB_C_USER_BAO_HU, &MahjongTable::take<BaoHuRequest>}};
  auto handler = handlers.find(sub);
  // The chair is checked before any handler uses it as an index. An unknown number, a bad body and
  // a broken rule all end in the same refusal.
  if (c < PLAYER_COUNT && handler != handlers.end() && (this->*handler->second)(c, body)) return;
  say("MahjongTable", "refused request", sub, "of chair", c);
  owner_.refused(c);
}

bool MahjongTable::on(Chair c, const OutCardRequest& request) {
  auto& seat = seats_[c];
  CardData card = request.cbCardData;
  // The card must be in the hand, because discard() subtracts it without looking.
  if (phase_ != Phase::Turn || current_ != c || !GameLogic::held(seat.hand, card)) return false;
  switch (request.cbSpecial) {
    case 0:
      // A reported hand is fixed, so it can throw away just the card it drew.
      if (seat.reported && card != seat.drawn) return false;
      break;
    case OUT_CARD_JIA_GANG:
      if (!(seat.offer & WIK_JIA_GANG) || !offersCard(ownChoices(seat, WIK_JIA_GANG), WIK_JIA_GANG, card)) return false;
      break;
    case OUT_CARD_QING_HU:
      // requestWin sets requested_ and the next turn() clears it, so this discard needs a request
      // granted in the same turn.
      if (card != requested_) return false;
      break;
    default:
      return false;
  }
  discard(c, card, request.cbSpecial, false);
  return true;
}

bool MahjongTable::on(Chair c, const OperateCardRequest& request) {
  auto& seat = seats_[c];
  auto code = request.cbOperateCode;
  CardData card = request.cbOperateCard[0];
  if (code == WIK_NULL && (phase_ != Phase::Claims || !seat.offer)) return true;  // a pass that crossed our own changes nothing
  // A mask of several bits could overlap the offer in one of them, so exactly one bit is demanded.
  if (code != WIK_NULL && (!std::has_single_bit(code) || !(seat.offer & code))) return false;
  if (phase_ == Phase::Claims) {
    // An answer meant for an earlier discard names another card and must not claim the present
    // one.
    if (code & (WIK_PENG | WIK_GANG) && card != last_.card) return false;
    answer(c, code);
    return true;
  }
  if (phase_ != Phase::Turn || current_ != c) return false;
  if (code == WIK_CHI_HU) return winSelfDrawn(c), true;
  if (!offersCard(ownChoices(seat, code), code, card)) return false;
  if (code == WIK_GANG) return concealedGang(c, card), true;
  if (code == WIK_QING_HU) return requestWin(c, card), true;
  // An added gang ends up here too: it has to come as a discard with OUT_CARD_JIA_GANG, which lets
  // the others win with the card first.
  return false;
}

bool MahjongTable::on(Chair c, const BaoHuRequest& request) {
  // The Report phase starts with somebody in reporters_ and is left when the list runs empty, so
  // front() is valid here.
  if (phase_ != Phase::Report || reporters_.front() != c) return false;
  auto& seat = seats_[c];
  // Just the banker names a discard with its report, and it must be one that leaves the hand
  // waiting.
  if (request.bBaoHu && c == banker_ && !offersCard(ownChoices(seat, WIK_BAO_HU), WIK_BAO_HU, request.cbCardData)) return false;
  reported(c, request.cbCardData, request.bBaoHu != 0);
  return true;
}

bool MahjongTable::on(Chair c, const TrusteeRequest& request) {
  setTrustee(c, request.bTrustee != 0);
  return true;
}

bool MahjongTable::on(Chair c, const VoicePhraseRequest& request) {
  if (request.nPhraseIndex >= PHRASE_COUNT) return false;
  toAll(VoicePhrase{request.nPhraseIndex, c});
  return true;
}

// The reply's content is ignored; the table answers with its own settings.
bool MahjongTable::on(Chair c, const GameRuleReply&) {
  toSeat(c, GameRuleNotify{0, 0, PLAYER_COUNT, settings_.cell});
  return true;
}

void MahjongTable::answer(Chair c, uint8_t code) {
  clocks_[c].stop();
  // The offer has to be cleared before settleClaims, which takes any remaining offer for an
  // unanswered question.
  seats_[c].offer = WIK_NULL;
  seats_[c].claim = code;
  settleClaims();
}

void MahjongTable::setTrustee(Chair c, bool yes) {
  // Between hands the flag stays off, whatever was asked for.
  seats_[c].trustee = yes && phase_ != Phase::Free;
  toAll(TrusteeNotify{seats_[c].trustee, c});
  // A question already open is timed anew: a short thinking time when the robot takes over, a full
  // turn when the player returns.
  if (clocks_[c].running()) ask(c, TurnTime);
}

// A person's turn lasts 15 + 2 = 17 seconds at normal speed without extra patience, and 20.4 if it
// is the first question of the hand. Computers and trustees answer after a short random pause
// instead.
void MahjongTable::ask(Chair c, double limit) {
  bool playsItself = computer_[c] || seats_[c].trustee;
  double seconds =
      playsItself ? std::uniform_real_distribution(ThinkLeast, ThinkMost)(chance_) : limit + Grace + settings_.extraPatience;
  if (!playsItself && phase_ != Phase::Report) say("MahjongTable", "waits for the player on chair", c);
  clocks_[c].after((std::exchange(opening_, 0) + seconds) / settings_.speed, [this, c] { rang(c); });
}

// A computer picks its own move. A person who lets a turn or claim expire becomes a trustee, so
// later questions are answered quickly; missing the report decision does not have that effect.
void MahjongTable::rang(Chair c) {
  if (computer_[c]) return act(c, decide(view(c), chance_));
  if (phase_ != Phase::Report && !seats_[c].trustee) {
    say("MahjongTable", "the robot takes over chair", c);
    seats_[c].trustee = true;
    toAll(TrusteeNotify{1, c});
  }
  act(c, standIn(view(c)));
}

// Goes round the chairs and fires each running clock by hand, until the phase is Free. Some clock
// must be running whenever the hand waits, or this loop would not end.
void MahjongTable::playOut() {
  for (Chair c = 0; phase_ != Phase::Free; c = Chair((c + 1) % PLAYER_COUNT))
    if (clocks_[c].running()) clocks_[c].stop(), rang(c);
}

void MahjongTable::act(Chair c, Decision decision) {
  auto [code, card] = decision;
  if (phase_ == Phase::Report) return reported(c, card, code == WIK_BAO_HU);
  if (phase_ == Phase::Claims) return answer(c, code);
  // A granted request binds the seat to its card, so it comes before whatever was decided.
  if (requested_) return discard(c, requested_, OUT_CARD_QING_HU, true);
  if (code == WIK_NULL) return discard(c, card, 0, true);
  if (code == WIK_JIA_GANG) return discard(c, card, OUT_CARD_JIA_GANG, true);
  // Wins, concealed gangs and win requests pass the same checks as a player's message.
  on(c, OperateCardRequest{code, {card, card, card}});
}
