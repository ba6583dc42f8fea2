// A player who sees the table as the engine does and plays it with a finger.
#pragma once
#include <gtest/gtest.h>

#include "drive/Driver.h"
#include "game/sparrowkvmj/engine/TableEngine.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "game/sparrowkvmj/view/OperateView.h"
#include "practice/table/ComputerPlayer.h"

// Searches depth first, the node itself before its children, and gives the first match or null.
template <class Wanted>
Wanted* findNode(Node& from) {
  if (auto* found = dynamic_cast<Wanted*>(&from)) return found;
  for (const auto& child : from.children())
    if (auto* found = findNode<Wanted>(*child)) return found;
  return nullptr;
}

// The engine's table tells what the player may do, decide() chooses, and the choice is carried out
// by taps alone. act() is meant for moments when mustAct() is true. The page must already hold a
// GameClientView, since the constructor dereferences the search result.
struct TouchPlayer {
  TouchPlayer(Driver& run, const TableEngine& engine, Node& page, uint16_t chair, uint32_t seed)
      : run(run), engine(engine), view(*findNode<GameClientView>(page)), own(chair), dice(seed) {}

  PlayerView eyes() const {
    const auto& t = engine.table();
    PlayerView eyes{{t.m_cbCardIndex, t.m_WeaveItemArray[own], t.m_noGangCard},
                    t.m_cbDisCard,
                    t.m_cbSendCardData,
                    t.m_cbActionCard,
                    t.m_cbActionMask};
    eyes.mayReport = t.m_wCurrBaoUser == own;
    eyes.ownTurn = t.m_wCurrentUser == own && t.m_wCurrBaoUser == cmd::INVALID_CHAIR;
    eyes.reported = t.reported[own];
    eyes.banker = t.m_wBankerUser == own;
    return eyes;
  }
  // A reported hand needs the finger only for WIK_GANG, WIK_QING_HU or WIK_CHI_HU. An offer counts
  // only while nobody is being asked to report, that is, while m_wCurrBaoUser is INVALID_CHAIR.
  bool mustAct() const {
    const auto& t = engine.table();
    const auto seen = eyes();
    if (t.laid[own] || t.m_bTrustee || !engine.idle()) return false;
    if (seen.reported && !(seen.offer & (cmd::WIK_GANG | cmd::WIK_QING_HU | cmd::WIK_CHI_HU))) return false;  // it plays itself
    return seen.mayReport || seen.ownTurn || (seen.offer && t.m_wCurrBaoUser == cmd::INVALID_CHAIR);
  }
  void act() {
    const auto seen = eyes();
    const auto [code, card] = decide(seen, dice);
    if (code == cmd::WIK_NULL) {
      const bool asked = seen.offer || seen.mayReport;
      // The pass button must be there exactly when something was asked; on a plain own turn the
      // tap has to miss, and only the discard follows.
      EXPECT_EQ(run.tap("过"), asked);
      if (seen.ownTurn && !seen.reported) letGo(card);
      return;
    }
    ASSERT_TRUE(run.tap(wordOf(code))) << int(code);
    if (face<OpSelectView>(card)) pick(card);
  }
  static const char* wordOf(uint8_t code) {
    using namespace cmd;
    return code == WIK_CHI_HU ? "胡" : code == WIK_PENG ? "碰" : code == WIK_BAO_HU ? "报" : code == WIK_QING_HU ? "请" : "杠";
  }
  void pick(CardData card) {
    const auto* choice = face<OpSelectView>(card);
    ASSERT_TRUE(choice) << int(card);
    run.tap(choice->toStage(choice->middle()));
  }
  void letGo(CardData card) {
    const auto* wanted = face<HandCard>(card);
    ASSERT_TRUE(wanted) << int(card);
    // The spot is computed once, before the first tap, so both taps land there even if the card
    // moves in between.
    const Point spot = wanted->toStage(wanted->middle());
    run.tap(spot);
    run.tap(spot);
  }
  // Hidden nodes are skipped with everything below them. A card matches by value and by the type
  // of its parent, which tells a card in the hand from the same card among the choices.
  template <class Where>
  const CardFace* face(CardData card, const Node* from = nullptr) const {
    if (!from) from = &view;
    if (!from->visible) return nullptr;
    const auto* found = dynamic_cast<const CardFace*>(from);
    if (found && found->card == card && dynamic_cast<const Where*>(from->parent())) return found;
    for (const auto& child : from->children())
      if (const auto* below = face<Where>(card, child.get())) return below;
    return nullptr;
  }

  Driver& run;
  const TableEngine& engine;
  GameClientView& view;
  const uint16_t own;
  std::mt19937 dice;
};
