// The waiting room of a match: the player signs up or withdraws here, and stays until the room seats him.
#pragma once
#include "floor/stage/Countdown.h"
#include "floor/widget/Button.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/room/MatchFrameEngine.h"
#include "plaza/room/ViewFrame.h"

struct LabelRow;
struct MatchAnswers;

class CMatchWaiting : public Page, public ViewFrame, public MatchEvents {
 public:
  enum { BT_REWARD = 10, BT_RULE, BT_SIGNUP = 99, BT_UNSIGNUP, BT_EXIT };
  CMatchWaiting(ClientScene&, MatchWaitArgs);

  void onEnterTransitionFinish() override;
  bool onKeyBack() override;
  void onDownloadInfo(uint32_t match) override;

  // The room's events.
  void onEnterRoom() override { endWaits(); }
  void onReConnectEvent(int, int) override;
  bool onExitRoom(const std::string& reason) override;
  bool onSystemMessage(bool close, uint16_t type, const std::string& text) override;
  void UpdateMatchNumber() override { UpdateFree(); }
  void UpdateUserMatchStatus() override;
  void UpdateMatchStatus(uint8_t) override;
  void onEventShareResult(const MS_ShareResult&) override;
  void onEventSignupSuccess() override;
  void onEventMatchEliminate(const Match&) override;
  void onEventMatchResult(const Match&) override;

 private:
  void leaving() override;
  void UpdateFree();
  void showStart();
  void showFixedStart(LabelRow&);
  void enableButtons(bool);

  void onSignup();
  void onUnSignup();
  void onReturn();
  void request(df::RoomMatchSub);
  void ShowDetail(int tab);
  void showSYSMessageDlg(const std::string& message, MatchAnswers);
  void refused(const std::string& reason);
  void endWaits();
  void sendAway(const std::string& reason);
  Reply<> leave();

  ClientScene& scene_;
  GameFrameEngine& link_;
  MatchWaitArgs room_;
  std::shared_ptr<MatchOption> match_;
  Sprite* status_;
  Node* start_;
  Node* terms_;  // shown until the player has signed up
  Button *signup_, *unSignup_;
  Countdown clock_;
  Timer answerTimeout_;
  bool requestCut_ = false;  // the connection was lost before the answer came
  WaitHold reconnecting_;
};
