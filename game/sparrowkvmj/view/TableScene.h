// What the table asks of the engine behind it. Touches arrive here; the table itself knows no rule and no server.
#pragma once
#include <string>
#include <string_view>

#include "game/sparrowkvmj/rules/Choices.h"

struct ScoreView;

enum class NextHand { ClearOnly, Ready };  // the table is cleared for the next hand; Ready also tells the room
enum class Daylight { Day, Dusk };         // dusk falls with the first win of a hand

class TableScene {
 public:
  virtual ~TableScene() = default;

  // The own hand.
  virtual void onOutCard(CardData, int slot) = 0;      // slot 1 to 11; 11 is the drawn card
  virtual void onShowFanTips(int slot, CardData) = 0;  // 12 with CARD_BACK: what the hand waits for already
  virtual void onCloseFanTips() = 0;

  // Offers.
  virtual void onUserAction(uint8_t code) = 0;                // of the touched button; WIK_NULL passes
  virtual void onOperateSelected(const SelectCardInfo&) = 0;  // of the choice picker

  // The table's buttons.
  virtual void onStartGame(NextHand mode) = 0;
  virtual void changeDesk() = 0;
  virtual void onInvited() = 0;
  virtual void onTrustee(bool on) = 0;
  virtual void onQuickChat(int index) = 0;  // 0 to 7
  virtual void onShowOptions() = 0;
  virtual void onShowGameGps(int view) = 0;
  virtual void onQueryExitGame() = 0;
  virtual void onExitGame() = 0;
  virtual void beginGameAction() = 0;  // a match step that waited for the score sheet may go on

  virtual bool isMatchMode() const = 0;
  virtual bool isBattleMode() const = 0;  // a private room
  virtual bool isVideoMode() const = 0;   // a replay
  virtual std::string getRoomName() const = 0;
  virtual int getBattery() const = 0;                   // percent
  virtual void playSound(std::string_view file) = 0;    // "sound/ak_out_card.wav"
  virtual bool canShareScore() const { return false; }  // is there a way to share a picture of the score sheet?
  virtual void onShareScore(ScoreView&) {}
};
