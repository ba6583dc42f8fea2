// The mahjong table in a replay. The steps are those of play; the replay bar runs them in place of the queue, all three hands lie
// open, and no touch changes the hand.
#pragma once
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/room/VideoGame.h"

class GameClientEngineVideo : public GameClientEngine, public VideoGame {
 public:
  using GameClientEngine::GameClientEngine;

 private:
  struct OpenHand {
    CardIndex cards;
    CardData drawn = 0;
  };

  // What the lobby and the replay bar call.
  void onSceneAniFinish() override;
  std::any onGameVideoMessage(uint16_t sub, const std::string& body, uint16_t chair) override;
  int getGameStartCmdCount() const override { return m_lGameStartCmdCount; }
  int getGameEndCmdCount() const override { return m_lGameEndCmdCount; }
  void onStartVideoInit() override { InitVideoData(); }
  bool BeginVideoAction(const VideoStep&) override;
  void ResetVideoGameView() override;
  void BeginVideoActionData(const VideoStep& step) override { BeginVideoAction(step); }
  void UpdateVideoView() override;
  bool onVideoExit() override { return onQueryExitGame(), true; }

  // The steps that differ from play.
  Ending startGameStart(StartAction&) override;
  Ending startOutCard(DiscardAction&) override;
  Ending startSendCard(cmd::SendCardNotify&) override;
  Ending startOperateNotify(cmd::OperateNotify&) override;
  Ending startOperateResult(cmd::OperateResult&) override;
  Ending startGameAction(cmd::GameActionNotify&) override;
  Ending startChiHuResult(cmd::ChiHuResult&) override;
  Ending startGameEnd(cmd::GameEnd&) override;
  void finishGameEnd(cmd::GameEnd&) override;
  void drawHand(Chair) override;
  void playSound(std::string_view file) override;
  void playMusic(std::string_view file) override;
  void setGameClock(uint16_t chair, int id, int seconds) override;

  // The viewer only watches.
  bool onEventGameClockInfo(uint16_t, int, int) override { return false; }
  void onUserAction(uint8_t) override {}

  bool isStep(const ActionItem&, Chair sentTo) const;
  void keepCellScore(int64_t);
  void InitVideoData();
  void openAllHands();

  int m_lGameStartCmdCount = 0, m_lGameEndCmdCount = 0;
  bool m_bOnlyCatchData = false;  // a jump is under way: nothing sounds, and no clock starts
  cmd::PerChair<OpenHand> m_cbVideoHandData;
  Chair sentTo_ = cmd::INVALID_CHAIR;  // to whom the running step was sent
  std::optional<cmd::GameEnd> end_;
  Timer sheet_;
};
