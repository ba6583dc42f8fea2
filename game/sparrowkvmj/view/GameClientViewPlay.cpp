// The course of a hand: cards that move, words, wins, and whose turn it is.
#include <algorithm>

#include "floor/base/Log.h"
#include "floor/widget/Button.h"
#include "game/sparrowkvmj/protocol/CMD_Game.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "game/sparrowkvmj/view/GameClientView.h"
#include "game/sparrowkvmj/view/OperateView.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "game/sparrowkvmj/view/SeatView.h"
#include "game/sparrowkvmj/view/TableNotices.h"

using namespace table;

// Makes the reply the last link of a chain run on steps_. If that chain is stopped first, the
// reply is dropped and the waiting side hears nothing.
static Action tell(Reply<> done) {
  return call([done = std::move(done)] { done(); });
}

// ---- Steps that others wait for

void GameClientView::drawSice(int die1, int die2, Reply<> done) {
  // Numbers that are no throw are logged and shown as nothing, but the reply still goes out, or
  // the hand would stop here.
  if (!SiceView::isThrow(die1, die2)) {
    say("GameClientView", "sice error", die1, die2);
    steps_->run(tell(std::move(done)));
    return;
  }
  // The dice play by themselves. The pause on steps_ takes its length from the same
  // SiceView::Time, so the next step follows when they are done.
  diceView_->startSice(die1, die2);
  steps_->run(wait(SiceView::Time), tell(std::move(done)));
}

// For the own seat the cards count and count is ignored; for a side seat it is the other way
// round. An unknown view lays nothing, yet takes its 0.2 s and answers, so the deal goes on.
void GameClientView::dispathCard(int view, const std::vector<CardData>& cards, int count, Reply<> done) {
  if (view == OwnSeat)
    m_HandCard->addCardData(cards);
  else if (isView(view))
    sideHands_[view]->deal(count);
  // Longer than the 0.1 s in which addCardData fades and slides the cards in, so these are at rest
  // before the next step.
  steps_->run(wait(.2), tell(std::move(done)));
}

// The wait equals the slide in HandCard::setCurCard; change both together. Card 0 empties the
// drawn place and has nothing to wait for.
void GameClientView::drawCard(CardData card, Reply<> done) {
  m_HandCard->setCurCard(card);
  steps_->run(wait(card ? .25 : 0), tell(std::move(done)));
}

void GameClientView::userOutCard(int view, CardData card, int slot, int special, Reply<> done) {
  // With no such seat nothing flies, but the old discard loses its marks and the reply is still
  // given.
  if (!isView(view)) {
    userOutCard();
    steps_->run(tell(std::move(done)));
    return;
  }
  // An own card sets out from above its place in the hand. Without a slot, and for the side seats,
  // it starts from the fixed point of the seat.
  Point from = view == OwnSeat && slot ? Point{handX(slot), 150} : OUT_START_POS[view];
  auto& flying = m_MoveCardNode->add<Sprite>(at(from), CardStrip::cell(CardStrip::discarded(view), card));
  // The target is asked before the card joins the pile: it is the next free place, where addCard
  // will then put it.
  flying.run(moveTo(m_Discard[view]->getNextCardPos(), .25), removeSelf());
  // The landing hangs on steps_ and not on the flying sprite, which removes itself after the same
  // 0.25 s. The pile thus has the card 0.1 s before done is called, and a chain stopped in flight
  // neither lands the card nor answers.
  steps_->run(wait(.25), call([=, this] { land(view, card, special); }), wait(.1), tell(std::move(done)));
}

void GameClientView::land(int view, CardData card, int special) {
  _scene.playSound("sound/ak_out_card.wav");
  if (special == cmd::OUT_CARD_JIA_GANG) return;  // it goes on to a meld
  m_Discard[view]->addCard(card);
  // Only after addCard, since the marker stands over the last card of the pile.
  placeDiscardMarker(view);
  m_OutCard->setOutCard(view == OwnSeat ? 0 : view, card);
}

void GameClientView::userOutCard() {
  m_OutCard->setOutCard();
  hideDiscardMarker();
}

void GameClientView::placeDiscardMarker(int view) {
  if (!isView(view)) return;
  // The bobbing is relative and may have been stopped halfway up. The old one must end and the
  // place be set anew, or two movements would add up and the marker would drift.
  m_DisFlag->stopActions();
  m_DisFlag->pos = m_Discard[view]->getLastPos() + Point{0, 19};
  m_DisFlag->visible = true;
  m_DisFlag->run(forever(moveBy({0, 15}, .5), moveBy({0, -15}, .5)));
}
void GameClientView::hideDiscardMarker() {
  m_DisFlag->visible = false;
  m_DisFlag->stopActions();
}

// ---- Cards

void GameClientView::setUserCard(int view, int count, bool hasDrawnCard) {
  // Only side seats have backs to set; the entry of the own seat is null. In a replay the call
  // does nothing.
  if ((view == LeftSeat || view == RightSeat) && !_scene.isVideoMode()) sideHands_[view]->setUserCard(count, hasDrawnCard);
}
void GameClientView::setTableMask(int view, bool mask) {
  if (isView(view)) m_Tablecard[view]->mask = mask;
}
void GameClientView::setTableCard(int view, const std::vector<CardData>& cards, CardData end) {
  if (isView(view)) m_Tablecard[view]->setCardData(cards, end);
}
void GameClientView::setBankInfo(int view) { m_ClockView->setEastDirection(view); }

// ---- Offers

void GameClientView::setOperateNotify(uint8_t mask) {
  if (mask) showFanTips();  // the bubble would hide the offer
  m_OperateView->setOperateNotify(mask);
}

void GameClientView::onEventUserAction(std::vector<SelectCardInfo> choices) {
  // The picker goes first, because it decides whether it is shown, and the hand follows that. A
  // list of none or one hides the picker and brings the hand back from opacity 50 to 255, so the
  // empty call also ends a choice.
  m_OpSelectView->onEventUserAction(std::move(choices));
  m_HandCard->setAllCardGray(m_OpSelectView->visible);
}

void GameClientView::showFanTips(int slot, const TipsItem& item) {
  // Slot 12 is past the drawn card and stands for the tips button. The bubble lies beside it at y
  // 225, lifted to 320 in a replay. Any other slot has it over its card.
  if (slot > Drawn)
    m_FanTipsView->showFanTips(item, clearOfBar({1250, 225}), FanTipsView::LeftOf);
  else
    m_FanTipsView->showFanTips(item, {handX(slot), 225}, FanTipsView::OverCard);
}
void GameClientView::showFanTips() { m_FanTipsView->visible = false; }

// ---- Words, badges, wind and rain

static Picture wordOf(int ani) {
  // Indexed by Ani, so the order must be that of the enum: 1 is baohu, 18 is zbq. Badges have the
  // same values and share the table.
  static constexpr const char* Words[] = {"",    "baohu", "baoqing", "dianpao", "dihu", "gang",   "gangshanghua", "gangshangpao",
                                          "hu",  "liuju", "pass",    "peng",    "qing", "qinghu", "tianhu",       "zimo",
                                          "zbh", "zqh",   "zbq"};
  // Keeps the index inside the table. Anything else, CH_NONE too, gives an empty picture:
  // startOperateAni then shows nothing, and setChiHuFlag passes it on as no badge.
  bool known = ani >= GameClientView::ANI_BAOHU && ani <= GameClientView::ANI_ZBAOQING;
  return known ? Picture(res(std::string("operate/notify_ani_") + Words[ani])) : Picture();
}

// In a replay the bar lies where the own seat's words, weather and tips would be.
Point GameClientView::clearOfBar(Point at) const { return _scene.isVideoMode() ? Point{at.x, std::max(at.y, 320.)} : at; }

void GameClientView::startOperateAni(int view, int ani) {
  Picture word = wordOf(ani);
  if (!isView(view) || !word) return;
  m_MoveCardNode->add<Sprite>(at(clearOfBar(ANI_OP_POS[view])), word).run(fadeOut(1), removeSelf());
  // Three echoes start at 0.1, 0.3 and 0.5 s and swell for 0.3 s each. The last is gone at 0.8 s,
  // before the word itself has faded at 1 s. All four sprites remove themselves.
  for (int echo = 0; echo < 3; ++echo) {
    auto& e = m_MoveCardNode->add<Sprite>(at(clearOfBar(ANI_OP_POS[view])), word);
    e.opacity = 180;
    e.run(wait(.1 + echo * .2), together(scaleTo(1.5, .3), fadeOut(.3)), removeSelf());
  }
}

void GameClientView::setChiHuFlag(int view, int badge) {
  if (isView(view)) m_UserInfo[view]->setBadge(wordOf(badge));
}

void GameClientView::showNotifyAni(int view, int code) {
  if (!isView(view) || (code != cmd::GAME_ACTION_WIND && code != cmd::GAME_ACTION_RAIN)) return;
  std::vector<Picture> all;
  for (int i = 1; i <= 18; ++i) {
    auto frame = Picture::framed(res("ani_gang"),
                                 (code == cmd::GAME_ACTION_WIND ? "ani_wind_" : "ani_rain_") + std::to_string(i) + ".png");
    // Missing frames are left out; with none at all there is no animation, and all[0] is not
    // touched.
    if (frame) all.push_back(frame);
  }
  if (!all.empty()) m_MoveCardNode->add<Sprite>(at(clearOfBar(NotifyAniPos[view])), all[0]).run(frames(all, .1), removeSelf());
}

// ---- Who plays, who is waited for

void GameClientView::changeBackGround(Daylight light) {
  background_->picture = res(light == Daylight::Dusk ? "game_back_1" : "game_back_0");
}
void GameClientView::showWait(int mode) { m_FlgWait->showWait(mode); }

void GameClientView::waitOtherUserAction(bool show) {
  // Outside battle mode even a request to show the banner stops it.
  if (show && _scene.isBattleMode())
    waitBanner_->start();
  else
    waitBanner_->stop();
}

void GameClientView::onSetTrusteeFlag(int view, bool on) {
  if (view == cmd::INVALID_CHAIR)
    for (int v : Views) m_UserInfo[v]->setTrustee(false);
  // The button belongs to the own seat: news of another seat leaves it as it is, INVALID_CHAIR
  // hides it.
  if (view == cmd::INVALID_CHAIR || view == OwnSeat) m_btTrustee->visible = on && view == OwnSeat;
  // In a match the sign of another player is not switched on, but switching off still goes
  // through, so none is left behind.
  if (isView(view) && !(on && view != OwnSeat && _scene.isMatchMode())) m_UserInfo[view]->setTrustee(on);
}

void GameClientView::onUpdataClockView(int view, int seconds) {
  // Zero seconds with a real view is still a running clock; only a bad view or a negative number
  // puts it out.
  if (!isView(view) || seconds < 0) {
    m_ClockView->setCurDirection(cmd::INVALID_CHAIR);
    m_ClockView->setClockNum(0);
    if (m_ScoreView) m_ScoreView->setClockNum(0);  // at a private table the sheet outlasts its clock
    return;
  }
  m_ClockView->setCurDirection(view);
  m_ClockView->setClockNum(seconds);
  m_ClockView->visible = true;
  if (m_ScoreView) m_ScoreView->setClockNum(seconds);
}

// ---- What players say

void GameClientView::showChatView(int view, int phrase) {
  // Phrases count from 1 and the array from 0: phrase 1 is entry 0. Numbers outside the array are
  // dropped.
  if (isView(view) && phrase >= 1 && phrase <= int(std::size(QuickPhrases)))
    m_ChatView[view]->say(std::string(QuickPhrases[phrase - 1]));
}
void GameClientView::showChatViewEx(int view, const std::vector<std::string>& lines) {
  if (isView(view)) m_ChatView[view]->say(lines);
}
void GameClientView::showSpeakAni(int view, int seconds) {
  if (isView(view)) m_ChatView[view]->speak(seconds);
}

// ---- The score sheet

void GameClientView::showScoreView(const EndInfo& info) {
  closePhrases();
  changeBackGround(Daylight::Dusk);
  m_PlayLayer->visible = m_GameTop->visible = false;
  // While the sheet is up each bubble carries the face of its speaker; closeSheet takes the faces
  // away again.
  for (int v : Views) m_ChatView[v]->speaker = m_UserInfo[v]->face();
  // A sheet that is still open is filled anew, not stacked.
  if (!m_ScoreView) m_ScoreView = &add<ScoreView>(_scene);
  m_ScoreView->setEndInfo(info);
}

void GameClientView::showScoreView() {
  changeBackGround();
  closeSheet();
  // Comes last, so that whatever the scene starts finds the sheet gone and scoreSheetOpen false.
  if (_scene.isMatchMode()) _scene.beginGameAction();
}

void GameClientView::closeSheet() {
  if (m_ScoreView) m_ScoreView->remove();
  // The clock, scoreSheetOpen and the next showScoreView go by this pointer, so it is emptied
  // together with the removal. Without a sheet the rest still runs and does no harm to a visible
  // table.
  m_ScoreView = nullptr;
  m_PlayLayer->visible = m_GameTop->visible = true;
  for (auto* bubbles : m_ChatView) bubbles->speaker = {};
}
