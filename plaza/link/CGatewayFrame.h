// The lobby's one lasting link to the gateway. It handles notices itself and passes all other messages to its current agent.
#pragma once
#include <set>

#include "plaza/link/BaseFrame.h"
#include "plaza/link/MessageTable.h"
#include "wire/GatewayRecords.h"

class SocketAgent {
 public:
  virtual ~SocketAgent() = default;
  virtual void onConnectCompeleted() {}  // the link is connected, already was, or has returned after a loss
  virtual void onSocketEvent(const CCmd_Data&) {}
  virtual void onSocketEventCallBack(const FrameResult&) {}  // code -1: the link is lost, or the requested one has failed

 private:
  friend class CGatewayFrame;
  Life agentLife_;
};

class CGatewayFrame : public BaseFrame {
 public:
  CGatewayFrame();
  void setSocketAgent(SocketAgent&);
  void clearSocketAgent();
  int session() const { return session_; }  // changes with every new connection and every other agent
  void onConnectGateway();
  bool isService() const { return working_; }
  Reply<MatchRemind> notifyMatchRemind;

 private:
  void onConnectCompeleted() override;
  void onSocketEvent(const CCmd_Data&) override;
  bool onReConnect(LinkState) override { return false; }  // onFailure connects again, after a pause
  void onLinkClosed() override;
  void onFailure(const FrameResult&);
  SocketAgent* agent() const { return agentLife_.expired() ? nullptr : agent_; }
  void enterMessageService();
  void onSocketMessageList(const std::vector<tagScrollMessageItem>&);
  void tellAgent();

  SocketAgent* agent_ = nullptr;
  std::weak_ptr<void> agentLife_;
  MessageTable messages_;
  bool working_ = false;
  bool returning_ = false;  // no page has asked for the current attempt, and none hears of its failure
  static constexpr double FirstPause = 3, LongestPause = 20;
  double pause_ = FirstPause;  // before the next return
  Timer return_, lasts_;
  int session_ = 0;
  Timer listDue_;                                    // runs while the answer to entering the message service may come
  std::set<std::pair<uint32_t, std::string>> told_;  // each player's notices so far
  Life life_;
};
