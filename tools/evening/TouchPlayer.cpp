/*
 * Plays one chair through the screen. eyes() gathers the engine's table state into the form that
 * decide() takes, mustAct() tells from it whether a move is due, and act() turns the decision into
 * taps on words and cards. The engine is held const and only read, so a move reaches the game
 * through the stage alone. act() does not repeat the checks of mustAct(), so those belong before
 * it.
 */
#include "tools/evening/TouchPlayer.h"

#include "game/sparrowkvmj/view/OperateView.h"

using namespace cmd;

// The page must already hold a GameClientView, because the search result is dereferenced at once.
TouchPlayer::TouchPlayer(Driver& driver, const TableEngine& table, Node& page, uint16_t chair, uint32_t seed)
    : run(driver), engine(table), view(*findNode<GameClientView>(page)), own(chair), dice(seed) {}

PlayerView TouchPlayer::eyes() const {
  auto& t = engine.table();
  PlayerView eyes{{t.m_cbCardIndex, t.m_WeaveItemArray[own], t.m_noGangCard},
                  t.m_cbDisCard,
                  t.m_cbSendCardData,
                  t.m_cbActionCard,
                  t.m_cbActionMask};
  eyes.mayReport = t.m_wCurrBaoUser == own;
  // While m_wCurrBaoUser names a chair, this is not an own turn, even if m_wCurrentUser is already
  // this chair.
  eyes.ownTurn = t.m_wCurrentUser == own && t.m_wCurrBaoUser == INVALID_CHAIR;
  eyes.reported = t.m_bBaoHuFlag[own];
  eyes.banker = t.m_wBankerUser == own;
  return eyes;
}

bool TouchPlayer::mustAct() const {
  auto& t = engine.table();
  auto seen = eyes();
  if (t.laid[own] || t.m_bTrustee || !engine.idle()) return false;
  if (GameLogic::SwitchToCardData(seen.own.hand).empty()) return false;                      // the deal came garbled
  if (seen.reported && !(seen.offer & (WIK_GANG | WIK_QING_HU | WIK_CHI_HU))) return false;  // it plays itself
  return seen.mayReport || seen.ownTurn || (seen.offer && t.m_wCurrBaoUser == INVALID_CHAIR);
}

static const char* wordOf(uint8_t code) {
  return code == WIK_CHI_HU ? "胡" : code == WIK_PENG ? "碰" : code == WIK_BAO_HU ? "报" : code == WIK_QING_HU ? "请" : "杠";
}

// Searches depth first and skips hidden branches whole. The parent's type tells a card in the hand
// from the same card among the choices.
template <class Where>
static const CardFace* face(const Node& from, CardData card) {
  if (!from.visible) return nullptr;
  auto* found = dynamic_cast<const CardFace*>(&from);
  if (found && found->card == card && dynamic_cast<const Where*>(from.parent())) return found;
  for (auto& child : from.children())
    if (auto* below = face<Where>(*child, card)) return below;
  return nullptr;
}

bool TouchPlayer::act() {
  auto seen = eyes();
  auto [code, card] = decide(seen, dice);
  if (code == WIK_NULL) {
    // The pass button must be there exactly when something was asked. On an own turn without an
    // offer the tap has to miss, and then the card is discarded.
    bool asked = seen.offer || seen.mayReport;
    return run.tap("过") == asked && (!seen.ownTurn || seen.reported || letGo(card));
  }
  // A second tap is needed only when the word has opened a selection that shows the decided card.
  return run.tap(wordOf(code)) && (!face<OpSelectView>(*run.stage.scene(), card) || pick(card));
}

bool TouchPlayer::pick(CardData card) {
  auto* choice = face<OpSelectView>(*run.stage.scene(), card);
  return choice && run.tap(choice->toStage(choice->middle()));
}

bool TouchPlayer::letGo(CardData card) {
  auto* wanted = face<HandCard>(*run.stage.scene(), card);
  if (!wanted) return false;
  return run.doubleTap(wanted->toStage(wanted->middle()), .1);
}
