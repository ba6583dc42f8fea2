// The list of matches, kept current by the gateway. It has no connection of its own: it is the gateway link's agent.
#pragma once
#include <optional>

#include "plaza/link/CGatewayFrame.h"
#include "plaza/user/MatchOption.h"

class MatchListView {
 public:
  virtual ~MatchListView() = default;
  virtual void onSocketCallBack(const FrameResult&) = 0;  // the gateway link has failed; the service is off
  virtual void onEventConnected() = 0;
  virtual void onEventMatchOptionList(std::optional<uint32_t> dwMatchID) = 0;  // that match has changed; none: any may have
  virtual void onEventMatchOptionStatus() = 0;
  virtual void onEventMatchGroupList() = 0;
  virtual void onEventMatchGroupItem() = 0;                       // a group arrived that was not requested
  virtual void onEventMatchSignup(const MS_MatchGroupItem&) = 0;  // the room to sign up or go on in
  virtual void onEventMatchEnterFinish() = 0;
  virtual void onEventOperateFailure(const std::string& text) = 0;
  virtual void onEventOperateSuccess() = 0;
};

class CMatchFrame : public SocketAgent {
 public:
  explicit CMatchFrame(CGatewayFrame&);
  void setViewFrame(MatchListView* view) { view_ = view; }
  MatchListView* getViewFrame() const { return view_; }

  bool startService();  // true: it was on already, and the lists are current
  void stopService();
  bool isService() const { return m_bService; }

  void onEnterMatch(uint16_t wKindID = 0);
  void onLeaveMatch(uint16_t wKindID = 0);
  void onSignupMatch(uint16_t wKindID, uint32_t dwMatchID);
  void onContinueMatch(uint16_t wKindID, uint32_t dwMatchID);  // with a known room the view is called at once

  const MatchOptions& getMatchOptionList() const { return m_MatchOptionList; }

 private:
  void onConnectCompeleted() override;
  void onSocketEvent(const CCmd_Data&) override;
  void onSocketEventCallBack(const FrameResult&) override;

  void listen();
  void onOptionList(const std::vector<MS_tagMatchViewOption>&);
  void onOptionStatus(const std::vector<MS_MatchOptionStatus>&);
  void onGroupItem(const MS_MatchGroupItem&);
  void onGroupList(const std::vector<MS_MatchGroupItem>&);
  void onGroupDetail(const MS_MatchGroupDetail&);
  void onGroupSignup(const MS_MatchOptionSignup&);
  void onGroupStatus(const MS_MatchGroupStatus&);
  void change(uint32_t dwMatchID, const std::function<void(MatchOption&)>&);
  const MS_MatchGroupItem* ownGroup(uint32_t dwMatchID) const;

  CGatewayFrame& m_pSocketFrame;
  MatchListView* view_ = nullptr;
  MessageTable messages_;
  bool m_bService = false;
  int session_ = 0;     // the gateway link's session when the service started
  bool asked_ = false;  // a group has been requested at least once
  MatchOptions m_MatchOptionList;
  std::vector<MS_MatchGroupItem> m_MatchGroupList;  // the player's own
};
