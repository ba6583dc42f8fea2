// What happens between a discard and the next draw: offers, claims, the payments for a gang, and who plays by robot.
#include <algorithm>

#include "floor/base/Log.h"
#include "game/sparrowkvmj/engine/TableEngine.h"

using namespace cmd;

Ending TableEngine::startOperateNotify(OperateNotify& notify) {
  killGameClock();
  if (!notify.cbActionMask) return {};
  table_.m_cbActionMask = notify.cbActionMask;
  table_.m_cbActionCard = notify.cbActionCard;
  // The mask must be exactly WIK_CHI_HU: with a further bit set the player has a choice and gets
  // the offer.
  if (isMe(table_.m_wQingHuUser) && notify.cbActionMask == WIK_CHI_HU) {
    onUserAction(WIK_CHI_HU);  // nobody caught the card of the granted request
  } else {
    offer(notify.cbActionMask);
    operateClock(me());
  }
  return {};
}

// ---- Claims

Ending TableEngine::startOperateResult(cmd::OperateResult& result) {
  Chair by = result.wOperateUser, provider = result.wProvideUser;
  uint8_t code = result.cbOperateCode;
  killGameClock();
  closeOffer();
  table_.noOffer();
  table_.m_wCurrentUser = by;
  // Reset before the claim, because claimQingHu sets it anew and offerAfterClaim reads it.
  table_.m_wQingHuUser = INVALID_CHAIR;

  // A gang leaves m_wCurrentUser invalid, which keeps the clock below from starting; after a pung
  // it is still the claimer, whose clock then runs.
  if (code & WIK_GANG)
    claimGang(result);
  else if (code & WIK_JIA_GANG)
    claimFourth(result);
  else if (code & WIK_QING_HU)
    claimQingHu(result);
  else if (code & WIK_PENG)
    claimPung(result);
  else
    say("TableEngine", "unknown claim", int(code));

  // startOutCard laid the card among the provider's discards; a claim by somebody else takes it
  // off again.
  if (by != provider) takeBack(provider, result.cbOperateCard[0]);
  offerAfterClaim(result);
  if (table_.m_wCurrentUser != INVALID_CHAIR) operateClock(table_.m_wCurrentUser);
  return {};
}

// fromHand is how many cards leave the hand, seen how many are added to m_cbDisCard. The number of
// cards held shrinks for whoever claims, but only the own hand has known cards to remove. A pung
// passes 2 and 2: its third card was the discard, which startOutCard has counted already.
void TableEngine::layMeld(Chair by, const WeaveItem& meld, int fromHand, int seen) {
  CardData card = meld.cbCenterCard;
  auto& melds = table_.m_WeaveItemArray[by];
  if (melds.size() < MAX_WEAVE) melds.push_back(meld);
  table_.hold(by, -fromHand);
  if (isMe(by)) TableModel::add(table_.m_cbCardIndex, card, -fromHand);
  TableModel::add(table_.m_cbDisCard, card, seen);
  showClaim(by, meld.isGang() ? WIK_GANG : WIK_PENG);
}

void TableEngine::showClaim(Chair by, uint8_t code) {
  int picture = code == WIK_GANG   ? GameClientView::ANI_GANG
                : code == WIK_PENG ? GameClientView::ANI_PENG
                                   : GameClientView::ANI_QING;
  // WIK_QING_HU lays no meld, so melds and hand need no redraw.
  if (code != WIK_QING_HU) {
    table_.m_cbSendCardData = 0;
    drawMelds(by);
    drawHand(by);
  }
  playGameAction(by, code);
  view_->startOperateAni(switchViewChairID(by), picture);
}

void TableEngine::claimGang(const cmd::OperateResult& result) {
  Chair by = result.wOperateUser, provider = result.wProvideUser;
  bool concealed = by == provider;
  // A concealed gang gives up four cards of the hand, one on a discard three.
  layMeld(by, gangOf(result.cbOperateCard[0], provider, concealed), concealed ? 4 : 3, 4);
  table_.m_wCurrentUser = INVALID_CHAIR;  // until the replacement is drawn
}

void TableEngine::claimFourth(const cmd::OperateResult& result) {
  Chair by = result.wOperateUser;
  CardData card = result.cbOperateCard[0];
  auto& melds = table_.m_WeaveItemArray[by];
  // The fourth card joins the pung already laid. hold is left alone here: a card that came through
  // startOutCard was taken off the count there.
  auto pung = std::ranges::find_if(melds, [=](auto& meld) { return meld.wWeaveKind == WIK_PENG && meld.cbCenterCard == card; });
  if (pung != melds.end()) addFourth(*pung);
  TableModel::add(table_.m_cbDisCard, card, 4);
  if (isMe(by)) TableModel::add(table_.m_cbCardIndex, card, -4);
  takeBack(by, card);
  showClaim(by, WIK_GANG);
  table_.m_wCurrentUser = INVALID_CHAIR;
}

void TableEngine::claimQingHu(const cmd::OperateResult& result) {
  showClaim(result.wOperateUser, WIK_QING_HU);
  table_.m_wQingHuUser = result.wOperateUser;
  if (isVideoMode()) return;  // the discard is a step of the recording
  if (isMe(result.wOperateUser)) discard(result.cbOperateCard[0], table::Drawn, OUT_CARD_QING_HU);
}

void TableEngine::claimPung(const cmd::OperateResult& result) {
  layMeld(result.wOperateUser, pungOf(result.cbOperateCard[0], result.wProvideUser), 2, 2);
}

void TableEngine::offerAfterClaim(const cmd::OperateResult& result) {
  bool mine = isMe(result.wOperateUser), requested = isMe(table_.m_wQingHuUser);
  if (mine && result.cbUserAction) {
    table_.m_cbActionMask = result.cbUserAction;
    offer(result.cbUserAction);
  } else if (mine && !requested) {
    unlockHand();
  }
  // A claim of one's own changed the hand, so the tips are worked out anew; another's only changes
  // how many cards are left. After one's own request the tips are left alone here.
  if (!requested) onFanAnalysis(mine);
  onUpdateFanTips();
}

// ---- Wind, rain and robots

Ending TableEngine::startGameAction(GameActionNotify& notify) {
  auto& [type, code, by, provider] = notify.action;
  // With different seats the notice appears at the provider: by 2 and provider 0 give seat 0. With
  // by equal to provider it appears at the other seats whose fan count is not 0.
  if (code != GAME_ACTION_CHI_HU)
    for (Chair c = 0; c < PLAYER_COUNT; ++c)
      if (by != provider ? c == provider : c != by && notify.nPerUserFanCount[c])
        view_->showNotifyAni(switchViewChairID(c), code);
  if (code == GAME_ACTION_RAIN) playSound("sound/game_voice_rain.wav");
  if (code == GAME_ACTION_WIND) playSound("sound/game_voice_wind.wav");
  return {Ending::Ends, .5};
}

Ending TableEngine::startTransferNotify(TransferNotify&) { return {}; }  // the score sheet tells of it

Ending TableEngine::startTrustee(TrusteeNotify& notify) {
  bool on = notify.bTrustee == 1;
  if (isMe(notify.wChair)) {
    table_.m_bTrustee = on;
    table_.m_bLockTrustee = false;
  }
  // A player who has won gets no robot mark, though m_bTrustee keeps the setting.
  view_->onSetTrusteeFlag(switchViewChairID(notify.wChair), on && !table_.m_cbChiHuCard[notify.wChair]);
  return {};
}
