// The page of the mahjong table: the room's link and clock for the engine, and the engine for the room.
#pragma once
#include "game/sparrowkvmj/engine/TableEngine.h"
#include "plaza/match/MatchGame.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/table/view/GradeControl.h"
#include "plaza/talk/view/TalkHooks.h"

class GameClientEngine : public GameModel,
                         public TableEngine,
                         public TalkHooks,
                         public MatchGame,
                         public GradeHooks,
                         public PrivateTableEvents,
                         private TableView {
 public:
  static constexpr int BATTLE_RESULT = 1001;  // tag of a private table's summary
  using GameModel::GameModel;

  // What the table asks of its page.
  void changeDesk() override { GameModel::changeDesk(); }
  void onInvited() override;
  void onShowOptions() override;
  void onShowGameGps(int view) override;
  void onQueryExitGame() override;
  void onExitGame() override { GameModel::onExitGame(); }
  bool isMatchMode() const override { return GameModel::isMatchMode(); }
  bool isBattleMode() const override { return GameModel::isBattleMode(); }
  bool isVideoMode() const override { return GameModel::isVideoMode(); }
  std::string getRoomName() const override { return GameModel::getRoomName(); }
  int getBattery() const override;
  void playSound(std::string_view file) override;
  bool canShareScore() const override;
  void onShareScore(ScoreView&) override;

  // What the engine needs of the room.
  uint16_t getMeChairID() const override { return GameModel::getMeChairID(); }
  uint16_t getTableID() const override { return GameModel::getTableID(); }
  const ClientUserItem* getUserItem(uint16_t chair) const override { return GameModel::getUserItem(chair); }
  void queryUserInfo() override { GameModel::queryUserInfo(); }
  uint16_t getGameStatus() const override { return GameModel::getGameStatus(); }
  void setGameStatus(uint16_t status) override { GameModel::setGameStatus(status); }
  bool userReady() override { return GameModel::userReady(); }
  void leaveGame(const std::string& reason) override { GameModel::onExitGame(reason); }
  void setGameClock(uint16_t chair, int id, int seconds) override { GameModel::setGameClock(chair, id, seconds); }
  void killGameClock() override { GameModel::killGameClock(); }
  int switchViewChairID(uint16_t chair) const override { return TableEngine::switchViewChairID(chair); }

 protected:
  // What the room and the lobby call.
  TableView* onCreateView() override;
  std::optional<ControlButton> getControlButton(TableControl::Slot) const override;
  int getPlayCount() const override { return cmd::PLAYER_COUNT; }
  void resetGameEngine() override { TableEngine::resetGameEngine(); }
  void onUpdateUser() override { TableEngine::onUpdateUser(); }
  bool onEventGameClockInfo(uint16_t chair, int seconds, int id) override {
    return TableEngine::onEventGameClockInfo(chair, seconds, id);
  }
  void onEventSceneMessage(uint16_t status, const CCmd_Data& scene) override { onScene(status, scene.body); }
  void onEventGameMessage(const CCmd_Data& message) override { onMessage(message.sub, message.body); }
  void onEventQuestFailure(const std::string& text) override {
    GameModel::onEventQuestFailure(text);
    onRefused();
  }

  void sendGame(uint16_t sub, std::string body) override;

 private:
  // In a match.
  void setMatchInfo(const RunningMatch&) override;
  void onSubMatchResult(bool onlyRank) override { TableEngine::onSubMatchResult(onlyRank); }
  void showMatchSetting(bool onlyRank) override;
  void cleanMatchSetting() override;

  // The table, as the room sees it.
  void exitClean() override { view_->exitClean(); }
  void resetGameView() override { view_->resetGameView(); }
  void onUpdataClockView(int view, int seconds) override { view_->onUpdataClockView(view, seconds); }
  bool notifyMessage(const std::string&) override;
  void onEventUserChat(int view, const std::vector<std::string>& lines) override;
  std::optional<Point> getChatImagePos(int view) const override;
  void showSpeakAni(int view, int seconds) override;

  // A private table.
  const BattleParam* getBattleParam() const;
  uint32_t getOwnerID() const override;
  void onEventTableParam(const TableParam&) override;
  void onEventBattleResult(const BattleRecordItem&) override;
  void showBattleInfo() override;
  void onQueueEmpty() override;
  bool showBattleResult() override;
  std::optional<BattleRecordItem> m_BattleResult;
};
