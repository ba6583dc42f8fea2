// A table as one client keeps it: nothing but the messages tells it anything. It can also play its seat by itself.
#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "game/sparrowkvmj/rules/GameLogic.h"
#include "practice/table/ComputerPlayer.h"
#include "practice/table/MahjongTable.h"

// take() decodes a message and lets the matching on() change seats and view. When mustAct() holds,
// act() builds this seat's request without playing it, and sent() then makes the change that the
// request brings with it. compare() holds the result against a scene from the table, and restore()
// rebuilds everything from such a scene.
class TableMirror {
 public:
  explicit TableMirror(Chair own) : own_(own) {}

  void take(uint16_t sub, const std::string& body) {
    using Handler = void (TableMirror::*)(const std::string&);
    // Each sub number leads to the reader of its record. A new kind of message needs a line here
    // and an on() below, or take() fails the test.
    static const std::map<uint16_t, Handler> handlers{{cmd::SUB_S_GAME_START, &TableMirror::read<cmd::GameStart>},
                                                      {cmd::SUB_S_OUT_CARD, &TableMirror::read<cmd::OutCardNotify>},
                                                      {cmd::SUB_S_SEND_CARD, &TableMirror::read<cmd::SendCardNotify>},
                                                      {cmd::SUB_S_NOGANG_INFO, &TableMirror::read<cmd::NoGangInfo>},
                                                      {cmd::SUB_S_OPERATE_NOTIFY, &TableMirror::read<cmd::OperateNotify>},
                                                      {cmd::SUB_S_OPERATE_RESULT, &TableMirror::read<cmd::OperateResult>},
                                                      {cmd::SUB_S_CHIHU_RESULT, &TableMirror::read<cmd::ChiHuResult>},
                                                      {cmd::SUB_S_GAME_END, &TableMirror::read<cmd::GameEnd>},
                                                      {cmd::SUB_S_TRUSTEE, &TableMirror::read<cmd::TrusteeNotify>},
                                                      {cmd::SUB_S_GAME_ACTION_NOTIFY, &TableMirror::read<cmd::GameActionNotify>},
                                                      {cmd::SUB_S_BAO_HU_NOTIFY, &TableMirror::read<cmd::BaoHuNotify>},
                                                      {cmd::SUB_S_VOICEPHRASE, &TableMirror::read<cmd::VoicePhrase>},
                                                      {cmd::SUB_S_TRANSFER_NOTIFY, &TableMirror::read<cmd::TransferNotify>}};
    ASSERT_TRUE(handlers.count(sub)) << sub;
    (this->*handlers.at(sub))(body);
  }

  // What this seat would ask for now, if it has anything to decide.
  bool mustAct() const { return !trustee && !seats[own_].won && (view.mayReport || view.ownTurn || view.offer || requested_); }
  std::pair<uint16_t, std::string> act(std::mt19937& dice) {
    // A discard still owed from WIK_QING_HU goes out before anything new is decided.
    if (requested_) return request(cmd::OutCardRequest{requested_, cmd::OUT_CARD_QING_HU});
    // The handlers keep melds in seats alone, so the copy that decide() reads is brought up to
    // date here.
    view.own.melds = seats[own_].melds;
    // Whatever else is offered is masked out, so decide() gets no winning action to choose.
    if (modest) view.offer &= cmd::WIK_PENG | cmd::WIK_GANG | cmd::WIK_JIA_GANG;
    auto [code, card] = decide(view, dice);
    // The order of these cases matters. While reporting is asked, any decision becomes a yes or
    // no; after that an added fourth travels as a discard with its own flag, and no action means a
    // discard on the own turn but a pass otherwise.
    if (view.mayReport) return request(cmd::BaoHuRequest{card, code == cmd::WIK_BAO_HU});
    if (code == cmd::WIK_JIA_GANG) return request(cmd::OutCardRequest{card, cmd::OUT_CARD_JIA_GANG});
    if (view.ownTurn && code == cmd::WIK_NULL) return request(cmd::OutCardRequest{card, 0});
    if (code == cmd::WIK_NULL || code == cmd::WIK_CHI_HU) return request(cmd::OperateCardRequest{code, {}});
    return request(cmd::OperateCardRequest{code, {card, card, code == cmd::WIK_QING_HU ? CardData{0} : card}});
  }

  // A client changes its own table as soon as it has asked, and shows its discard without waiting for the echo.
  void sent(uint16_t sub, const std::string& body) {
    // The first byte of the request is the card. An added fourth and the card of a WIK_QING_HU
    // pass through here too: they lie on the own pile until OperateResult or ChiHuResult takes
    // them off.
    if (sub == cmd::SUB_C_OUT_CARD) return play(own_, CardData(body[0])), void(requested_ = 0);
    if (sub != cmd::SUB_C_OPERATE_CARD && sub != cmd::SUB_C_USER_BAO_HU) return;
    // An answer about reporting leaves the offer standing; an answer to the offer uses it up.
    view.offer = sub == cmd::SUB_C_USER_BAO_HU ? view.offer : cmd::WIK_NULL;
    view.mayReport = view.ownTurn = false;
  }

  // After a lost line the scene is all that a client has.
  void restore(const cmd::PlayScene& scene) {
    for (Chair c = 0; c < cmd::PLAYER_COUNT; ++c) {
      auto& [count, melds, pile, won] = seats[c];
      count = scene.cbCardCount[c];
      won = scene.cbChiHuCardData[c];
      melds.assign(scene.WeaveItemArray[c].begin(), scene.WeaveItemArray[c].begin() + scene.cbWeaveCount[c]);
      pile.assign(scene.cbDiscardCard[c].begin(), scene.cbDiscardCard[c].begin() + scene.cbDiscardCount[c]);
      // The scene tells the latest discard apart from the pile, while the mirror has it on top;
      // compare() joins them in the same way.
      if (scene.wOutCardUser == c) pile.push_back(scene.cbOutCardData);
    }
    // The hand has to be empty before the cards are counted into it, and what the scene does not
    // tell falls back to its default.
    view = {};
    GameLogic::SwitchToCardIndex({scene.cbCardData[own_].begin(), scene.cbCardData[own_].end()}, view.own.hand);
    view.own.noGang = {scene.cbNoGangCard.begin(), scene.cbNoGangCard.end()};
    view.offer = scene.cbActionMask;
    view.offered = scene.cbActionCard;
    view.drawn = scene.cbSendCardData;
    view.mayReport = scene.wCurrBaoUser == own_;
    // Nobody is on turn while a chair is still being asked whether it reports.
    view.ownTurn = scene.wCurrentUser == own_ && scene.wCurrBaoUser == cmd::INVALID_CHAIR;
    view.banker = scene.wBankerUser == own_;
    view.reported = scene.bUserBaoFlag[own_];
    left = scene.cbLeftCardCount;
    trustee = scene.bSelfTrustee;
    requested_ = 0;
  }

  void compare(const cmd::PlayScene& scene) const {
    ASSERT_EQ(scene.cbLeftCardCount, left);
    ASSERT_EQ(std::vector(scene.cbCardData[own_].begin(), scene.cbCardData[own_].begin() + scene.cbCardCount[own_]).size(),
              std::size_t(seats[own_].count));
    for (Chair c = 0; c < cmd::PLAYER_COUNT; ++c) {
      auto& seat = seats[c];
      ASSERT_EQ(scene.cbCardCount[c], seat.count) << "hand of " << c;
      ASSERT_EQ(scene.cbChiHuCardData[c], seat.won);
      std::vector<CardData> pile(scene.cbDiscardCard[c].begin(), scene.cbDiscardCard[c].begin() + scene.cbDiscardCount[c]);
      if (scene.wOutCardUser == c) pile.push_back(scene.cbOutCardData);
      ASSERT_EQ(pile, seat.pile) << "pile of " << c;
      ASSERT_EQ(scene.cbWeaveCount[c], seat.melds.size());
      for (std::size_t i = 0; i < seat.melds.size(); ++i) ASSERT_EQ(scene.WeaveItemArray[c][i], seat.melds[i]) << "meld of " << c;
    }
    // ChiHuResult sets the count of a winner but leaves the cards in view.own.hand as they were,
    // so there is nothing to compare.
    if (seats[own_].won) return;
    CardIndex hand;
    GameLogic::SwitchToCardIndex({scene.cbCardData[own_].begin(), scene.cbCardData[own_].end()}, hand);
    ASSERT_EQ(hand, view.own.hand);
  }

  // What is known of every chair. The cards in hand are known for the own chair alone, in
  // view.own.hand; of the others there is just the count.
  struct Seat {
    int count = 0;
    Melds melds;
    std::vector<CardData> pile;
    CardData won = 0;
  };
  std::array<Seat, cmd::PLAYER_COUNT> seats;
  PlayerView view;
  int left = 0;
  bool trustee = false;
  bool modest = false;  // never wins: so the wall runs empty
  std::optional<cmd::GameEnd> end;
  std::vector<uint16_t> kinds;  // how each win came

 private:
  template <class T>
  void read(const std::string& body) {
    auto record = readRecord<T>(body);
    // The size must fit exactly, so a record with bytes left over fails as well as one cut short.
    ASSERT_TRUE(record && body.size() == wireSize<T>) << T::Sub;
    on(*record);
  }
  template <class T>
  static std::pair<uint16_t, std::string> request(const T& record) {
    return {T::Sub, bytesOf(record)};
  }
  // A discard by any chair, which also ends the offer and the turn here. For the own chair the
  // card must be a real one, since its index is used unchecked.
  void play(Chair c, CardData card) {
    --seats[c].count;
    seats[c].pile.push_back(card);
    view.ownTurn = false;
    view.offer = view.drawn = 0;
    if (c == own_) --view.own.hand[*GameLogic::SwitchToCardIndex(card)];
  }
  // Does nothing unless the card lies on top, so callers need not know whether it ever reached the
  // pile.
  void takeFromPile(Chair c, CardData card) {
    auto& pile = seats[c].pile;
    if (!pile.empty() && pile.back() == card) pile.pop_back();
  }

  void on(const cmd::GameStart& start) {
    bool keepsModest = modest;
    *this = TableMirror(own_);
    modest = keepsModest;
    for (Chair c = 0; c < cmd::PLAYER_COUNT; ++c) seats[c].count = c == start.wBankerUser ? 11 : 10;
    // 31 is the deal from the line above, 11 for the banker and 10 for each of two others, which
    // leaves 41.
    left = 72 - 31;
    GameLogic::SwitchToCardIndex({start.cbCardData.begin(), start.cbCardData.end()}, view.own.hand);
    view.banker = start.wBankerUser == own_;
    // Index 10 is the eleventh card, which only the banker has; for the others it is 0, as the
    // check at the end demands.
    view.drawn = start.cbCardData[10];
    view.offer = start.cbActionMask;
    view.mayReport = start.wCurrBaoUser == own_;
    view.ownTurn = start.wCurrBaoUser == cmd::INVALID_CHAIR && view.banker;
    ASSERT_TRUE(view.banker || !start.cbCardData[10]);
  }
  void on(const cmd::BaoHuNotify& notify) {
    view.mayReport = notify.wCurrentUser == own_;
    if (notify.wLastUser == own_) view.reported = notify.bBaoHuFlag;
    // With no chair left to ask, the banker's turn begins, except when he is this seat and has
    // just reported.
    if (notify.wCurrentUser == cmd::INVALID_CHAIR) view.ownTurn = view.banker && !(notify.wLastUser == own_ && notify.bBaoHuFlag);
  }
  void on(const cmd::NoGangInfo& info) { view.own.noGang = {info.cbNoGangCard.begin(), info.cbNoGangCard.end()}; }
  void on(const cmd::OutCardNotify& out) {
    // The own discard was played in sent() already, and playing the echo would count it twice. One
    // made by the trustee was not asked for here, so it is played now.
    if (out.wOutCardUser != own_ || out.bTrusteeOut) play(out.wOutCardUser, out.cbOutCardData);
  }
  void on(const cmd::SendCardNotify& send) {
    ++seats[send.wCurrentUser].count;
    --left;
    view.ownTurn = send.wCurrentUser == own_;
    view.offer = send.cbActionMask;
    view.drawn = send.cbCardData;
    ASSERT_EQ(view.ownTurn, send.cbCardData != 0) << "a card that others draw stays hidden";
    // Adds to the hand. Another chair's draw arrives as 0 and must leave it unchanged.
    GameLogic::SwitchToCardIndex({send.cbCardData}, view.own.hand);
  }
  void on(const cmd::OperateNotify& notify) {
    view.offer = notify.cbActionMask;
    view.offered = notify.cbActionCard;
  }
  void on(const cmd::OperateResult& result) {
    // Unpacked by position, so the names rely on the order of the record's fields.
    auto [by, provider, code, cards, offers, exclude] = result;
    auto& seat = seats[by];
    CardData card = cards[0];
    auto& held = view.own.hand[*GameLogic::SwitchToCardIndex(card)];
    view.drawn = 0;
    if (code == cmd::WIK_GANG) {
      // All four come from the hand if the chair provided the card itself; otherwise three do, and
      // the fourth is taken from the provider's pile below.
      seat.count -= by == provider ? 4 : 3;
      seat.melds.push_back(gangOf(card, provider, by == provider));
      if (by == own_) held = 0;
    } else if (code == cmd::WIK_JIA_GANG) {
      // Neither count nor hand changes here: when this seat asked for it, sent() has already
      // played the fourth card, so it only moves from the pile to the meld.
      auto pung = std::ranges::find_if(seat.melds, [=](auto& meld) { return meld.cbCenterCard == card; });
      ASSERT_NE(pung, seat.melds.end());
      addFourth(*pung);
      takeFromPile(by, card);
    } else if (code == cmd::WIK_PENG) {
      seat.count -= 2;
      seat.melds.push_back(pungOf(card, provider));
      if (by == own_) held = uint8_t(held - 2);
    } else {
      ASSERT_EQ(code, cmd::WIK_QING_HU);
      // The seat now owes this discard: mustAct() stays true until act() has asked for it and
      // sent() has cleared it. A trustee needs no such request from here.
      if (by == own_ && !trustee) requested_ = card;
    }
    if (by != provider) takeFromPile(provider, card);
    // After a pung the seat discards without drawing; after a gang its turn comes with the next
    // SendCardNotify.
    view.ownTurn = by == own_ && code == cmd::WIK_PENG;
    view.offer = by == own_ ? offers : cmd::WIK_NULL;
  }
  void on(const cmd::ChiHuResult& win) {
    auto& seat = seats[win.wOperateUser];
    seat.won = win.cbOperateCard;
    seat.count = win.cbCardCount;
    kinds.push_back(win.wUserHuKind);
    // A card won from another chair leaves that pile unless bMultplePao is set. With bQingHuFlag
    // it leaves the pile in either case, even the winner's own.
    if ((win.wOperateUser != win.wProvideUser && !win.bMultplePao) || win.bQingHuFlag)
      takeFromPile(win.wProvideUser, win.cbOperateCard);
    if (win.wOperateUser == own_) view.offer = cmd::WIK_NULL, view.ownTurn = false;
  }
  void on(const cmd::GameEnd& sheet) { end = sheet; }
  void on(const cmd::TrusteeNotify& notify) {
    if (notify.wChair == own_) trustee = notify.bTrustee;
  }
  void on(const cmd::GameActionNotify&) {}
  void on(const cmd::TransferNotify&) {}
  void on(const cmd::VoicePhrase&) {}

  Chair own_;
  // The card owed after WIK_QING_HU; 0 when there is none.
  CardData requested_ = 0;
};
