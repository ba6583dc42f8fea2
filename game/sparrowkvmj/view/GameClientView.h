// The mahjong table as the player sees it. The engine says what happens; the table shows it and hands touches to the engine.
// Views are 2 right, 3 own, 4 left; anything else, INVALID_CHAIR too, is ignored.
#pragma once
#include <string>
#include <vector>

#include "game/sparrowkvmj/rules/GameLogic.h"
#include "game/sparrowkvmj/view/EndInfo.h"
#include "game/sparrowkvmj/view/TableLayout.h"
#include "game/sparrowkvmj/view/TableScene.h"
#include "stage/Node.h"
#include "stage/Timer.h"
#include "wire/RoomRecords.h"

struct Button;
struct ClockView;
struct DisCard;
struct FanTipsView;
struct GameTopInfoView;
struct HandCard;
struct NotifyView;
struct OperateView;
struct OpSelectView;
struct OutCard;
struct ScoreView;
struct SeatView;
struct SideHand;
struct Sprite;
struct TableCard;
struct TableStrips;
struct WaitBanners;
struct WeaveCard;
struct Digits;

struct SeatUser {  // what a seat shows of its player
  std::string szNickName;
  uint32_t dwGameID = 0;
  int64_t lScore = 0;
  bool ready = false, offline = false;
  std::string head = "Head/face_x_00";  // picture of the face
  std::string member;                   // picture of the badge; empty: none
};

struct MatchRoundInfo {  // of the round that is played
  enum Promote { OutGame, FixedGame, FixedTable };
  int game = 1, games = 1;  // this one, of how many
  int64_t lBaseScore = 0, lEliminateScore = 0;
  int wPromoteCount = 0;
  int cbPromoteMode = OutGame;
  bool last = false;
};

struct GameClientView : Node {
  enum { BT_START = 1, BT_TIPS, BT_TRUSTEE, BT_INVITED, BT_CHANGE_DESK };
  enum Ani {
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
  enum Badge {
    CH_NONE,
    CH_HU,
    CH_QINGHU,
    CH_TIANHU,
    CH_DIHU,
    CH_ZIMO,
    CH_GANGHUA,
    CH_GANGPAO,
    CH_BAOHU,
    CH_ZBAOHU,
    CH_ZQINGHU,
    CH_ZBAOQING
  };
  enum WaitMode {
    WaitNone,
    WaitReady,
    WaitSeats,
    WaitAnswer
  };  // others are not ready; seats are empty; others have not answered
  enum Notify { Wind = 1, Rain = 2 };

  explicit GameClientView(TableScene&);

  // ---- Seats
  void setUserInfo(int view, const SeatUser*, bool isOwner = false);  // nobody: an empty seat
  void moveToFree(bool animated = false);
  void moveToPlay(bool animated = false);
  bool playing() const { return m_bPlaying; }

  // ---- Strips along the top
  void setCellScore(int64_t);
  void setDeskNum(int table);  // from 0; below 0: none
  void setBattleInfo(int64_t cellScore, const TableParam&);
  void SetMatchFreeView();
  void setMatchInfo(const MatchRoundInfo*);
  void setLastCard(int left);

  // ---- Steps of a hand that others wait for: done is called once, and never after a reset
  void drawSice(int die1, int die2, Reply<> done);                                    // 1.4 s
  void dispathCard(int view, const std::vector<CardData>&, int count, Reply<> done);  // 0.2 s; only the own cards are read
  void drawCard(CardData, Reply<> done);                                              // the own drawn card slides in: 0.25 s
  void userOutCard(int view, CardData, int slot, int special, Reply<> done);          // 0.35 s; slot 0: none
  void userOutCard();                                                                 // the last discard is no longer marked

  // ---- Cards
  void setUserCard(int view, int count, bool hasDrawnCard);                    // backs of a side seat
  void setUserWeave(int view, const std::vector<CardData>& faces);             // the next meld
  void setUserWeave(int view, const std::vector<CardData>& faces, int index);  // meld 1 to 3 anew
  void setTableMask(int view, bool mask);
  void setTableCard(int view, const std::vector<CardData>&, CardData end = 0);  // a hand laid down
  void placeDiscardMarker(int view);                                            // over the last card of that pile
  void hideDiscardMarker();
  void setBankInfo(int view);

  // ---- Offers
  void setOperateNotify(uint8_t mask = 0);
  void onEventUserAction(std::vector<SelectCardInfo> = {});  // two or more: the player picks, the hand is dim meanwhile
  void showFanTips(int slot, const TipsItem&);
  void showFanTips();

  // ---- Signs
  void startOperateAni(int view, int ani);
  void setChiHuFlag(int view, int badge = CH_NONE);
  void showNotifyAni(int view, int code);  // Wind or Rain
  void changeBackGround(int mode = 0);     // 1: after the first win
  void showWait(int mode = WaitNone);
  void waitOtherUserAction(bool);
  void onSetTrusteeFlag(int view, bool on = false);  // INVALID_CHAIR: all off
  void onUpdataClockView(int view, int seconds);
  void showTableButtons(bool start, bool change = false, bool invite = false);
  void showTipsButton(bool);
  void showChatView(int view, int phrase);  // 1 to 8
  void showChatViewEx(int view, const std::vector<std::string>& lines);
  void showSpeakAni(int view, int seconds = 0);
  void stopSpeakAni(int view);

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
  TableScene& _scene;
  bool m_bPlaying = false;
  ScoreView* m_ScoreView = nullptr;
};
