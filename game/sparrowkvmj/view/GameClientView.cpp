/*
 * Builds the table screen, passes button taps on to the scene and returns the screen to an empty
 * state. The constructor creates the nodes in drawing order, and the members point at these nodes
 * for later calls. Clearing comes in steps that build on each other: cancelSteps ends what is
 * under way, clearTable also removes the hand that was played, and resetGameView also empties the
 * seats. The scene is held by reference and must outlive the view.
 */
#include "game/sparrowkvmj/view/GameClientView.h"

#include "floor/widget/Button.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "game/sparrowkvmj/view/OperateView.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "game/sparrowkvmj/view/SeatView.h"
#include "game/sparrowkvmj/view/TableNotices.h"

using namespace table;

// From the cloth up: what is added later lies over it.
GameClientView::GameClientView(TableScene& scene) : _scene(scene) {
  size = Screen;
  anchor = BottomLeft;
  steps_ = &add<Node>();
  background_ = &add<Sprite>(Middle, res("game_back_0"));
  add<Sprite>(at(667, END_Y - 165), res("game_back_logo"));
  m_PlayLayer = &add<Node>();
  m_GameTop = &add<GameTopInfoView>(
      scene.getRoomName(), [this](int tag) { onButtonClickedEvent(tag); }, [this] { return _scene.getBattery(); });
  diceView_ = &add<SiceView>();
  m_NotifyView = &add<NotifyView>(at(0, CY + 210, BottomLeft).above(2));
  layTable();
  // Needs the seats and bubbles that layTable has just made.
  stand(false, false);
  if (scene.isVideoMode()) fitReplay();
}

void GameClientView::fitReplay() {
  // The cast is unchecked, so both tags must belong to buttons that the top bar has already
  // created.
  for (int tag : {GameTopInfoView::Talk, GameTopInfoView::Auto}) static_cast<Button*>(m_GameTop->child(tag))->enabled = false;
  strips_->centreCellScore();
  m_OperateView->scale = {.7, .7};  // clear of the replay bar and of the open hand at the right
  m_OperateView->pos = {200, 126};
}

void GameClientView::layTable() {
  Node& table = *m_PlayLayer;
  for (int v : Views) {
    // Stays empty outside battle mode, so the seat receives no function to call there.
    std::function<void()> whereIsHe;  // asked in private rooms alone
    if (_scene.isBattleMode()) whereIsHe = [this, v] { _scene.onShowGameGps(v); };
    m_UserInfo[v] = &table.add<SeatView>(v, std::move(whereIsHe));
  }
  strips_ = &table.add<TableStrips>();
  layCards();
  layButtons();
  // The bubbles are children of the view and not of the table layer, and are raised by 1, so they
  // lie over the cards and buttons. The notices, raised by 2, lie over them in turn.
  for (int v : Views) m_ChatView[v] = &add<SeatBubbles>(at(0, 0).above(1), v);
  // Comes last in the table layer, so that cards on the move pass over everything laid before.
  m_MoveCardNode = &table.add<Node>();
}

void GameClientView::layCards() {
  Node& table = *m_PlayLayer;
  for (int v : {OwnSeat, LeftSeat}) m_WeaveCard[v] = &table.add<WeaveCard>(v);
  for (int v : {LeftSeat, RightSeat}) sideHands_[v] = &table.add<SideHand>(v);
  for (int v : Views) m_Tablecard[v] = &table.add<TableCard>(v);
  // The right seat's melds are added apart from the other two, after the side hands and the cards
  // on the table, so that they lie over these.
  m_WeaveCard[RightSeat] = &table.add<WeaveCard>(RightSeat);
  m_ClockView = &table.add<ClockView>();
  m_ClockView->visible = false;
  m_HandCard = &table.add<HandCard>(_scene);
  for (int v : {RightSeat, LeftSeat, OwnSeat}) m_Discard[v] = &table.add<DisCard>(v);
  m_DisFlag = &table.add<Sprite>(res("game_card_tip"));
  m_DisFlag->visible = false;
  m_OutCard = &table.add<OutCard>();
}

void GameClientView::layButtons() {
  Node& table = *m_PlayLayer;
  auto button = [&](double x, double y, int tag, const char* normal, const char* pressed) {
    // The tag is captured by value because the tap comes long after this call has returned. Each
    // button starts hidden and waits for a show call.
    auto& b = table.add<Button>(at(x, y).tagged(tag), Picture(res(normal)), Picture(res(pressed)),
                                [this, tag] { onButtonClickedEvent(tag); });
    b.visible = false;
    return &b;
  };
  m_btTrustee = button(667, 190, BT_TRUSTEE, "bt_cancel_trustee_0", "bt_cancel_trustee_1");
  m_btTips = button(END_X - 50, 245, BT_TIPS, "bt_chihucheck_0", "bt_chihucheck_1");
  // The place in this list decides what covers what: the operate view lies over the trustee and
  // tips buttons but under the start buttons, and the two panels at the end lie over all of them.
  m_OperateView = &table.add<OperateView>(_scene);
  m_FlgWait = &table.add<ReadyBanner>();
  waitBanner_ = &table.add<TrusteeBanner>();
  m_btStart = button(832, CY - 50, BT_START, "bt_startgame_0", "bt_startgame_1");
  m_btChangeDesk = button(502, CY - 50, BT_CHANGE_DESK, "bt_changedesk_3", "bt_changedesk_4");
  m_btInvited = button(667, CY - 50, BT_INVITED, "bt_gameshare_0", "bt_gameshare_1");
  m_FanTipsView = &table.add<FanTipsView>();
  m_OpSelectView = &table.add<OpSelectView>(_scene);
}

// ---- Seats

void GameClientView::setUserInfo(int view, const SeatUser* user, bool isOwner) {
  // The view is used as an index below, so anything that is not a seat is dropped here.
  if (!isView(view)) return;
  m_UserInfo[view]->setUserInfo(user, isOwner);
  // An emptied seat must not keep the bubble of the player who left.
  if (!user) m_ChatView[view]->hush();
}

// Seats and bubbles get the same call, so that a bubble stays with its seat when the layout
// changes between waiting and playing.
void GameClientView::stand(bool playing, bool animated) {
  m_bPlaying = playing;
  for (int v : Views) {
    m_UserInfo[v]->stand(playing, animated);
    m_ChatView[v]->stand(playing, animated);
  }
}

// ---- Buttons

void GameClientView::onButtonClickedEvent(int tag) {
  // The top bar and the table buttons share this switch, so their tags must all differ. An unknown
  // tag does nothing.
  switch (tag) {
    case GameTopInfoView::Talk:
      // The tag PHRASES is how closePhrases finds the panel again; no pointer to it is kept.
      add<QuickChatView>(at(0, 0).tagged(PHRASES).above(1), [this](int phrase) { _scene.onQuickChat(phrase); });
      break;
    case GameTopInfoView::Auto:
      _scene.onTrustee(true);
      break;
    case GameTopInfoView::Menu:
      _scene.onShowOptions();
      break;
    case GameTopInfoView::Back:
      _scene.onQueryExitGame();
      break;
    case BT_START:
      _scene.onStartGame(NextHand::Ready);
      break;
    case BT_TIPS:
      _scene.onShowFanTips(Drawn + 1, cmd::CARD_BACK);
      break;
    case BT_TRUSTEE:
      _scene.onTrustee(false);
      break;
    case BT_INVITED:
      _scene.onInvited();
      break;
    case BT_CHANGE_DESK:
      if (!_scene.isMatchMode()) _scene.changeDesk();
      break;
  }
}

void GameClientView::showTableButtons(bool start, bool change, bool invite) {
  m_btStart->visible = start;
  m_btChangeDesk->visible = change;
  m_btInvited->visible = invite;
  // With a neighbour the start button stands at 832, opposite 502; alone it moves to the middle at
  // 667.
  m_btStart->pos.x = change || invite ? 832 : 667;
  // Both buttons share one place, so change and invite should not be asked for together.
  m_btChangeDesk->pos = m_btInvited->pos = start ? Point{502, CY - 50} : Point{667, CY + 25};  // alone: above the waiting banner
}
void GameClientView::showTipsButton(bool on) { m_btTips->visible = on; }

// ---- Strips

void GameClientView::setCellScore(int64_t score) {
  if (_scene.isMatchMode()) return strips_->hideDesk();
  strips_->setCellScore(score);
}
// In a match -1 takes the place of the table number.
void GameClientView::setDeskNum(int table) { strips_->setDeskNum(_scene.isMatchMode() ? -1 : table); }
void GameClientView::setBattleInfo(int64_t cellScore, const TableParam& param) { strips_->setBattleInfo(cellScore, param); }
void GameClientView::setMatchInfo(const MatchRoundInfo* round) { strips_->setMatchInfo(round); }
void GameClientView::setLastCard(int left) { strips_->setLastCard(left); }
void GameClientView::SetMatchFreeView() {
  strips_->hideForMatch();
  showTableButtons(false);
}

// ---- Ends

void GameClientView::cancelSteps() {
  steps_->stopActions();
  m_MoveCardNode->clear();
  diceView_->clear();
}

void GameClientView::clearTable() {
  // Has to come first: a step still under way could otherwise put cards on the table after it was
  // emptied.
  cancelSteps();
  for (int v : Views) {
    m_Discard[v]->cards.clear();
    m_WeaveCard[v]->melds.clear();
    m_Tablecard[v]->setCardData();
    setUserCard(v, 0, false);
    setChiHuFlag(v);
  }
  m_HandCard->setCardData({});
  m_HandCard->SetTingCardFlag();
  m_HandCard->setTouchEnabled(true);  // a drawn card may have been on its way
  userOutCard();
  setOperateNotify();
  onEventUserAction();
  showFanTips();
  showTipsButton(false);
  waitOtherUserAction(false);
  // Puts the compass back to its starting look, so the next hand does not begin with an old glow.
  m_ClockView->setCurDirection();
  m_ClockView->setClockNum(0);
  m_ClockView->visible = false;  // until somebody's clock runs
  setLastCard(0);
  changeBackGround();
  closeSheet();
  closePhrases();
}

void GameClientView::closePhrases() {
  // The panel is often not open; then there is nothing to remove.
  if (auto* panel = child(PHRASES)) panel->remove();
}

void GameClientView::resetGameView() {
  // The cards go first, then the players, and the buttons and banners are set for an empty table.
  clearTable();
  for (int v : Views) {
    m_UserInfo[v]->setUserInfo(nullptr, false);
    m_ChatView[v]->hush();
  }
  onSetTrusteeFlag(cmd::INVALID_CHAIR);
  showTableButtons(false);
  showWait();
  moveToFree();
  // Left until last, so that the scene starts its match action on a view that is already empty.
  if (_scene.isMatchMode()) _scene.beginGameAction();
}

// Ends only what runs by itself, such as steps, banner, clock and speech; cards and players stay
// as they are.
void GameClientView::exitClean() {
  cancelSteps();
  strips_->exitClean();
  waitBanner_->stop();
  m_GameTop->stopClock();
  for (int v : Views) m_ChatView[v]->stopSpeakAni();
}
