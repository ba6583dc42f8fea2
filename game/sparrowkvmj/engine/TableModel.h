// The table as the engine knows it. A fresh one is a table between hands.
#pragma once
#include <algorithm>
#include <optional>

#include "game/sparrowkvmj/protocol/CMD_Game.h"
#include "game/sparrowkvmj/rules/GameLogic.h"

struct LaidHand {  // a hand that lies open: a winner's, or everybody's at the end
  std::vector<CardData> cards;
  CardData end = 0;  // apart: the card it was won with
  bool operator==(const LaidHand&) const = default;
  static LaidHand sorted(const CardIndex&, bool oneApart, CardData drawn);  // apart: the drawn card, else the highest
};

struct TableModel {
  int m_cbLeftCardCount = 0;
  uint16_t m_wBankerUser = cmd::INVALID_CHAIR;
  uint16_t m_wCurrentUser = cmd::INVALID_CHAIR;  // nobody while claims on a discard are open
  uint16_t m_wCurrBaoUser = cmd::INVALID_CHAIR;  // who decides on a report
  uint16_t m_wQingHuUser = cmd::INVALID_CHAIR;   // whose request to win was granted

  // Everybody's.
  cmd::PerChair<int> m_cbCardCount{};
  cmd::PerChair<Melds> m_WeaveItemArray;
  cmd::PerChair<std::vector<CardData>> m_cbDiscard;
  cmd::PerChair<CardData> m_cbChiHuCard{};  // 0: has not won
  cmd::PerChair<uint16_t> m_dwUserHuKind{};
  cmd::PerChair<bool> m_bBaoHuFlag{};  // has reported
  cmd::PerChair<std::optional<LaidHand>> laid;
  CardIndex m_cbDisCard;  // all that has been seen on the table: discards, melds, cards won with

  // The own player's.
  CardIndex m_cbCardIndex;
  CardData m_cbSendCardData = 0;  // the drawn card, while it is shown apart
  uint8_t m_cbActionMask = cmd::WIK_NULL;
  CardData m_cbActionCard = 0;
  bool m_bTrustee = false, m_bLockTrustee = false;  // the second: a request to change the first is pending
  std::vector<CardData> m_noGangCard;
  std::vector<TipsItem> m_FanTips;

  bool anyHandLaid() const {
    return std::ranges::any_of(laid, [](auto& hand) { return hand.has_value(); });
  }
  void noOffer() {
    m_cbActionMask = cmd::WIK_NULL;
    m_cbActionCard = 0;
  }
  // Counts stay within their limits whatever a server says.
  static void add(CardIndex&, CardData, int count);  // 0 to 4
  void hold(uint16_t chair, int more) { m_cbCardCount[chair] = std::clamp(m_cbCardCount[chair] + more, 0, cmd::MAX_COUNT); }
  void layDiscard(uint16_t chair, CardData card) { m_cbDiscard[chair].push_back(card); }
  void takeDiscard(uint16_t chair, CardData card) {  // another card stays where it is
    auto& pile = m_cbDiscard[chair];
    if (!pile.empty() && pile.back() == card) pile.pop_back();
  }
};
