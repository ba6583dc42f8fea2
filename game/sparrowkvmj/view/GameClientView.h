// The mahjong table as the player sees it. The engine says what happens; the table shows it and hands touches to the engine.
// Views are 2 right, 3 own, 4 left; anything else, INVALID_CHAIR too, is ignored.
#pragma once
#include <string>
#include <vector>

#include "game/sparrowkvmj/rules/GameLogic.h"
#include "game/sparrowkvmj/view/ClockView.h"
#include "game/sparrowkvmj/view/EndInfo.h"
#include "game/sparrowkvmj/view/HandCard.h"
#include "game/sparrowkvmj/view/SeatUser.h"
#include "game/sparrowkvmj/view/TableCards.h"
#include "game/sparrowkvmj/view/TableStrips.h"
#include "game/sparrowkvmj/view/TableTop.h"

struct Button;
struct FanTipsView;
struct OperateView;
struct OpSelectView;
struct ReadyBanner;
struct ScoreView;
struct SeatBubbles;
struct SeatView;
struct TrusteeBanner;

struct GameClientView : Node {
  enum { BT_START = 1, BT_TIPS, BT_TRUSTEE, BT_INVITED, BT_CHANGE_DESK, PHRASES = 110 };
  enum Ani {  // large words
    ANI_BAOHU = 1,
    ANI_BAOQ,
    ANI_DIANPAO,
    ANI_DIHU,
    ANI_GANG,
    ANI_GANGHUA,
    ANI_GANGPAO,
    ANI_HU,
    ANI_LIUJU,
    ANI_PASS,
    ANI_PENG,
    ANI_QING,
    ANI_QINGHU,
    ANI_TIANHU,
    ANI_ZIMO,
    ANI_ZBAOHU,
    ANI_ZQINGHU,
    ANI_ZBAOQING
  };
  enum Badge {  // the same words, small, at the seat
    CH_NONE = 0,
    CH_HU = ANI_HU,
    CH_QINGHU = ANI_QINGHU,
    CH_TIANHU = ANI_TIANHU,
    CH_DIHU = ANI_DIHU,
    CH_ZIMO = ANI_ZIMO,
    CH_GANGHUA = ANI_GANGHUA,
    CH_GANGPAO = ANI_GANGPAO,
    CH_BAOHU = ANI_BAOHU,
    CH_ZBAOHU = ANI_ZBAOHU,
    CH_ZQINGHU = ANI_ZQINGHU,
    CH_ZBAOQING = ANI_ZBAOQING
  };
  // Nobody is waited for; others are not ready; seats are empty; others have not answered.
  enum WaitMode { WaitNone, WaitReady, WaitSeats, WaitAnswer };

  explicit GameClientView(TableScene&);

  // ---- Seats
  void setUserInfo(int view, const SeatUser*, bool isOwner = false);  // nobody: an empty seat
  void moveToFree(bool animated = false) { stand(false, animated); }
  void moveToPlay(bool animated = false) { stand(true, animated); }
  bool playing() const { return m_bPlaying; }

  // ---- Strips along the top
  void setCellScore(int64_t);
  void setDeskNum(int table);  // from 0; below 0: none
  void setBattleInfo(int64_t cellScore, const TableParam&);
  void SetMatchFreeView();
  void setMatchInfo(const MatchRoundInfo*);
  void setLastCard(int left);

  // ---- Steps of a hand that others wait for: done is called once, and never after a reset
  void drawSice(int die1, int die2, Reply<> done);                                    // 1.4 s; at once when that is no throw
  void dispathCard(int view, const std::vector<CardData>&, int count, Reply<> done);  // 0.2 s; only the own cards are read
  void drawCard(CardData, Reply<> done);                                              // the own drawn card slides in: 0.25 s
  void userOutCard(int view, CardData, int slot, int special, Reply<> done);          // 0.35 s; slot 0: none
  void userOutCard();                                                                 // the last discard is no longer marked
  void cancelSteps();

  // ---- Cards
  void setUserCard(int view, int count, bool hasDrawnCard);  // backs of a side seat
  void setTableMask(int view, bool mask);
  void setTableCard(int view, const std::vector<CardData>&, CardData end = 0);  // a hand laid down
  void placeDiscardMarker(int view);                                            // over the last card of that pile
  void hideDiscardMarker();
  void setBankInfo(int view);

  // ---- Offers
  void setOperateNotify(uint8_t mask = 0);
  void onEventUserAction(std::vector<SelectCardInfo> = {});  // two or more: the player picks, the hand is dim meanwhile
  void showFanTips(int slot, const TipsItem&);               // slot 12: at the tips button
  void showFanTips();

  // ---- Signs
  void startOperateAni(int view, int ani);
  void setChiHuFlag(int view, int badge = CH_NONE);
  void showNotifyAni(int view, int code);  // GAME_ACTION_WIND or GAME_ACTION_RAIN
  void changeBackGround(Daylight = Daylight::Day);
  void showWait(int mode = WaitNone);
  void waitOtherUserAction(bool);
  void onSetTrusteeFlag(int view, bool on = false);  // INVALID_CHAIR: all off
  void onUpdataClockView(int view, int seconds);
  void showTableButtons(bool start, bool change = false, bool invite = false);
  void showTipsButton(bool);
  void showChatView(int view, int phrase);  // 1 to 8
  void showChatViewEx(int view, const std::vector<std::string>& lines);
  void showSpeakAni(int view, int seconds = 0);

  // ---- The end of a hand
  void showScoreView(const EndInfo&);
  void showScoreView();  // closes it
  bool scoreSheetOpen() const { return m_ScoreView != nullptr; }

  void clearTable();     // all that a hand leaves behind: before the next one, a restore, a replay
  void resetGameView();  // the same, and the seats are free
  void exitClean();      // no clock and no step goes on
  void onButtonClickedEvent(int tag);

  // ---- Widgets that the engine uses by themselves
  HandCard* m_HandCard = nullptr;
  PerView<DisCard*> m_Discard{};
  PerView<WeaveCard*> m_WeaveCard{};
  PerView<TableCard*> m_Tablecard{};
  OutCard* m_OutCard = nullptr;
  ClockView* m_ClockView = nullptr;
  NotifyView* m_NotifyView = nullptr;

 private:
  void layTable();
  void layCards();
  void layButtons();
  void fitReplay();
  Point clearOfBar(Point) const;
  void stand(bool playing, bool animated);
  void land(int view, CardData, int special);
  void closeSheet();
  void closePhrases();

  TableScene& _scene;
  bool m_bPlaying = false;
  Sprite* background_ = nullptr;
  Node *m_PlayLayer = nullptr, *m_MoveCardNode = nullptr;
  Node* steps_ = nullptr;  // its actions end the steps that others wait for: no picture can stop them
  GameTopInfoView* m_GameTop = nullptr;
  TableStrips* strips_ = nullptr;
  PerView<SeatView*> m_UserInfo{};
  PerView<SeatBubbles*> m_ChatView{};
  PerView<SideHand*> sideHands_{};  // the own entry is empty
  Sprite* m_DisFlag = nullptr;
  SiceView* diceView_ = nullptr;
  OperateView* m_OperateView = nullptr;
  OpSelectView* m_OpSelectView = nullptr;
  FanTipsView* m_FanTipsView = nullptr;
  ReadyBanner* m_FlgWait = nullptr;
  TrusteeBanner* waitBanner_ = nullptr;
  Button *m_btStart = nullptr, *m_btChangeDesk = nullptr, *m_btInvited = nullptr, *m_btTips = nullptr, *m_btTrustee = nullptr;
  ScoreView* m_ScoreView = nullptr;
};
