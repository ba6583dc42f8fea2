// Plays a hand of mahjong on the player's table: the server's messages become steps that the table shows one after the other,
// and what the player touches becomes requests. It knows no page and no connection; the room around it is a TableRoom.
#pragma once
#include <map>

#include "game/sparrowkvmj/engine/ActionQueue.h"
#include "game/sparrowkvmj/engine/GameSounds.h"
#include "game/sparrowkvmj/engine/TableModel.h"
#include "game/sparrowkvmj/engine/TableRoom.h"
#include "game/sparrowkvmj/view/GameClientView.h"

class TableEngine : public TableScene, protected TableRoom {
 public:
  enum Clock { IDI_GAME_START = 1, IDI_OPERATE_CARD, IDI_BAO_JIAO, IDI_DLEAY_MATCH };
  static constexpr int TIME_GAME_START = 20, TIME_OPERATE_CARD = 15, TIME_BAO_JIAO = 10, TIME_DLEAY_MATCH = 3;

  TableEngine();
  const TableModel& table() const { return table_; }
  bool idle() const { return queue_.empty(); }  // every received message has been shown
  int switchViewChairID(uint16_t chair) const;

  // From the room.
  void openTable(Node& page);  // puts the table up
  void onScene(uint16_t status, const std::string& body);
  void onMessage(uint16_t sub, const std::string& body);
  void resetGameEngine();
  void onUpdateUser();
  void onRefused();  // a request of the player was refused; he may still have to send "ready"
  bool onEventGameClockInfo(uint16_t chair, int seconds, int id);  // true: the clock stops
  void onSubMatchResult(bool onlyRank);

  // From the table.
  void onOutCard(CardData, int slot) override;
  void onShowFanTips(int slot, CardData) override;
  void onCloseFanTips() override;
  void onUserAction(uint8_t code) override;
  void onOperateSelected(const SelectCardInfo&) override;
  void onStartGame(NextHand mode) override;
  void onTrustee(bool on) override;
  void onQuickChat(int index) override;
  void beginGameAction() override { queue_.begin(); }

 protected:
  using Chair = uint16_t;
  GameClientView* view_ = nullptr;
  int64_t m_lCellScore = 0;

  // Start and finish of each kind of item.
  virtual Ending startWait(PlainAction&);
  virtual Ending startGameStart(StartAction&);
  virtual void finishGameStart(StartAction&);
  virtual Ending startNoGangCard(cmd::NoGangInfo&);
  virtual Ending startOutCard(DiscardAction&);
  virtual void finishOutCard(DiscardAction&);
  virtual Ending startSendCard(cmd::SendCardNotify&);
  virtual void finishSendCard(cmd::SendCardNotify&);
  virtual Ending startOperateNotify(cmd::OperateNotify&);
  virtual Ending startOperateResult(cmd::OperateResult&);
  virtual Ending startGameAction(cmd::GameActionNotify&);
  virtual Ending startTransferNotify(cmd::TransferNotify&);
  virtual Ending startTrustee(cmd::TrusteeNotify&);
  virtual Ending startBaoHuNotify(cmd::BaoHuNotify&);
  virtual Ending startChiHuResult(cmd::ChiHuResult&);
  virtual Ending startGameEnd(cmd::GameEnd&);
  virtual void finishGameEnd(cmd::GameEnd&);
  virtual Ending startStatusPlay(cmd::PlayScene&);
  virtual Ending startMatchSetting(PlainAction&);
  virtual Ending updateMatchSettingRank(PlainAction&);

  struct Step {
    ActionQueue::Start start;
    ActionQueue::Finish finish;
  };
  std::map<ActionKind, Step> steps();
  using Parser = std::function<bool(const std::string& body)>;  // false: the record is not what it should be
  std::map<uint16_t, Parser> parsers();

  void show(ActionItem);  // when its turn comes

  // Messages that do not wait.
  void onSubGameStart(const cmd::GameStart&);
  void onSubOutCard(const cmd::OutCardNotify&);
  void onSubGameEnd(const cmd::GameEnd&);
  void onSubVoicephrase(const cmd::VoicePhrase&);
  void onSubGameRuleSetting(const cmd::GameRuleSetting&);
  void onSubGameRuleNotify(const cmd::GameRuleNotify&);
  void showFreeTable(const cmd::FreeScene&);
  void offerStart();
  void followOwnStatus();
  bool isFreeTable() const;  // no hand, and no score sheet
  uint8_t ownStatus() const;
  GameClientView::WaitMode waitForOthers() const {
    return isBattleMode() ? GameClientView::WaitAnswer : GameClientView::WaitReady;
  }
  void restoreSeat(const cmd::PlayScene&, uint16_t chair);
  void restoreOwn(const cmd::PlayScene&);
  void restoreSeen();
  void restoreTurn();

  // The beginning of a hand.
  enum class Seats { Missing, Complete, Wrong };
  Seats onCheckUser();
  Ending throwDice(StartAction&);
  Ending openWall(StartAction&);
  Ending startStartCard(StartAction&);
  Ending takeHand(StartAction&);

  // Claims and wins.
  void layMeld(Chair, const WeaveItem&, int fromHand, int seen);
  void showClaim(Chair, uint8_t code);
  void claimGang(const cmd::OperateResult&);
  void claimFourth(const cmd::OperateResult&);
  void claimQingHu(const cmd::OperateResult&);
  void claimPung(const cmd::OperateResult&);
  void offerAfterClaim(const cmd::OperateResult&);
  void layWinner(const cmd::ChiHuResult&);
  void closeOwnPlay();
  void keepWinOffer();
  void returnRobbedCard(CardData);
  void askForReport(Chair);

  // Drawing the table from the model.
  virtual void drawHand(Chair);
  void drawMelds(Chair);
  void drawPile(Chair);
  void drawBadge(Chair);
  void drawTable();
  void takeBack(Chair, CardData discard);  // it was claimed or won: off its pile
  void closeOffer();                       // buttons, picker and dimmed hand
  void offer(uint8_t mask);                // buttons; the hand waits for the answer
  void unlockHand();                       // a reported hand plays itself
  void operateClock(Chair);
  void beginTurn(Chair);
  void clearForNextHand();

  // What the player does.
  OwnCards own() const { return {table_.m_cbCardIndex, table_.m_WeaveItemArray[me()], table_.m_noGangCard}; }
  Chair me() const;  // the chair that the hand is shown from: it is kept after standing up or a disconnect
  bool takeSeat();
  bool isMe(Chair c) const { return c == me(); }
  bool mayDiscard() const;
  void discard(CardData, int slot, uint8_t special);
  void autoDiscard();
  void passOffer();
  void onBaoHuAction(bool report);
  void decide(SelectCardInfo);
  void choose(std::vector<SelectCardInfo>);

  void onFanAnalysis(bool anew);
  void onUpdateFanTips();

  void playGameAction(Chair, uint16_t code);
  void playCardSound(Chair, CardData);
  void playVoicephrase(Chair, int index);
  Speaker speaker(Chair) const;
  void speak(const std::string& file);
  virtual void playMusic(std::string_view file);

  Chair chair_ = cmd::INVALID_CHAIR;
  std::optional<uint8_t> ownStatus_;  // as the table last saw it; none before the scene
  TableModel table_;
  ActionQueue queue_;
  cmd::PerChair<std::pair<uint32_t, std::string>> m_UserRecord;  // the players of the hand: id and name
  bool inviting_ = false;                                        // a private room before its first hand
  const std::map<ActionKind, Step> steps_;
  const std::map<uint16_t, Parser> parsers_;
};
