// Reports at the beginning of a hand, and wins. A win does not end the hand: the others play on.
#include "game/sparrowkvmj/engine/TableEngine.h"
#include "game/sparrowkvmj/engine/WinStyle.h"

using namespace cmd;

// ---- Reports

Ending TableEngine::startBaoHuNotify(BaoHuNotify& notify) {
  // last is the player who has just answered, wCurrentUser the one asked next. Either can be
  // INVALID_CHAIR: nobody has answered yet, or nobody is left to ask and play begins with the
  // banker.
  Chair last = notify.wLastUser;
  bool reported = notify.bBaoHuFlag == 1;
  killGameClock();
  closeOffer();
  table_.m_wCurrBaoUser = notify.wCurrentUser;
  table_.m_wCurrentUser = table_.m_wBankerUser;
  if (last != INVALID_CHAIR) {
    table_.m_bBaoHuFlag[last] = reported;
    // Only after the flag is stored, because unlockHand() reads it and keeps a reported hand
    // locked.
    if (isMe(last)) unlockHand();
    drawBadge(last);
  }
  if (reported && last != INVALID_CHAIR) {
    view_->startOperateAni(switchViewChairID(last), GameClientView::ANI_BAOHU);
    playGameAction(last, WIK_BAO_HU);
  }
  if (notify.wCurrentUser != INVALID_CHAIR)
    askForReport(notify.wCurrentUser);
  else if (!reported || last != table_.m_wBankerUser)  // a banker who reports has named his discard already
    beginTurn(table_.m_wBankerUser);
  return {};
}

void TableEngine::askForReport(Chair c) {
  // The question is kept in m_wCurrBaoUser, not in m_cbActionMask, and restoreTurn() asks it again
  // from there.
  if (isMe(c)) view_->setOperateNotify(WIK_BAO_HU);
  setGameClock(c, IDI_BAO_JIAO, TIME_BAO_JIAO);
}

void TableEngine::drawBadge(Chair c) {
  uint16_t kind = table_.m_dwUserHuKind[c];
  int badge = GameClientView::CH_NONE;
  if (table_.m_cbChiHuCard[c])
    badge = kind ? winStyle(kind).badge : GameClientView::CH_NONE;
  else if (table_.m_bBaoHuFlag[c])
    badge = GameClientView::CH_BAOHU;
  view_->setChiHuFlag(switchViewChairID(c), badge);
}

// ---- Wins

Ending TableEngine::startChiHuResult(ChiHuResult& win) {
  Chair winner = win.wOperateUser, provider = win.wProvideUser;
  CardData card = win.cbOperateCard;
  int view = switchViewChairID(winner);
  if (isMe(winner))
    closeOwnPlay();
  else
    keepWinOffer();
  layWinner(win);

  if ((winner != provider && !win.bMultplePao) || win.bQingHuFlag) takeBack(provider, card);
  if (winner != provider) {
    returnRobbedCard(card);
    view_->userOutCard();
    view_->startOperateAni(switchViewChairID(provider), GameClientView::ANI_DIANPAO);
  } else if (!(win.wUserHuKind & WIK_EX_QING_HU)) {
    // A card won from the winner's own hand is counted as seen here; for a card from another
    // player, or a win of the WIK_EX_QING_HU kind, this step adds nothing.
    TableModel::add(table_.m_cbDisCard, card, 1);
  }
  auto& style = winStyle(win.wUserHuKind);
  view_->startOperateAni(view, style.picture);
  view_->setChiHuFlag(view, style.badge);
  playGameAction(winner, style.voice);

  table_.m_wQingHuUser = INVALID_CHAIR;
  view_->changeBackGround(Daylight::Dusk);
  playMusic("sound/game_playing_2.wav");
  return {};
}

void TableEngine::layWinner(const ChiHuResult& win) {
  Chair winner = win.wOperateUser;
  CardData card = win.cbOperateCard;
  table_.m_cbChiHuCard[winner] = card;
  table_.m_dwUserHuKind[winner] = win.wUserHuKind;
  table_.m_cbCardCount[winner] = win.cbCardCount;
  // The count sent includes the winning card, which is taken out and kept as the end card: 5 cards
  // become 4 and one apart. This must be stored before drawHand(), which shows the hand open only
  // if laid is set.
  table_.laid[winner] = LaidHand{withoutFirst({win.cbCardData.begin(), win.cbCardData.begin() + win.cbCardCount}, card), card};
  view_->setTableMask(switchViewChairID(winner), !isMe(winner));
  drawHand(winner);
}

void TableEngine::closeOwnPlay() {
  killGameClock();
  closeOffer();
  table_.noOffer();
  // The winner's cards lie in laid from now on; the playable hand is emptied.
  table_.m_cbCardIndex = {};
  view_->onSetTrusteeFlag(table::OwnSeat, false);
  view_->showTipsButton(false);
  onCloseFanTips();
}

// Somebody else has won: the own player may still win on the same card, and nothing else.
void TableEngine::keepWinOffer() {
  closeOffer();
  // The mask shrinks to the win alone, and the return leaves the clock running for the answer.
  if (table_.m_cbActionMask & WIK_CHI_HU) {
    table_.m_cbActionMask = WIK_CHI_HU;
    view_->setOperateNotify(WIK_CHI_HU);
    return;
  }
  killGameClock();
  // The offer is void and the hand is locked; without an offer its state is left alone.
  if (table_.m_cbActionMask) view_->m_HandCard->setPositively(false);
  table_.noOffer();
}

// The fourth card of a gang was won with: its pung lies there again.
void TableEngine::returnRobbedCard(CardData card) {
  for (Chair c = 0; c < PLAYER_COUNT; ++c)
    for (auto& meld : table_.m_WeaveItemArray[c])
      if (card && meld.isGang() && meld.cbCenterCard == card) {
        takeFourthBack(meld);
        return drawMelds(c);
      }
}
