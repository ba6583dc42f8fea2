// The match part of the room link: signing up in a match's room, and what the room says while the match is played.
#pragma once
#include <memory>

#include "plaza/room/RoomPart.h"
#include "plaza/room/RunningMatch.h"
#include "plaza/user/MatchOption.h"

// The waiting room, then the table. Both are handed the link's own record of the match, which later messages keep current.
class MatchEvents {
 public:
  using Match = std::shared_ptr<RunningMatch>;
  virtual ~MatchEvents() = default;

  virtual void UpdateMatchNumber() {}  // the counts and the player's status stand in the chosen option
  virtual void UpdateUserMatchStatus() {}
  virtual void UpdateMatchStatus(uint8_t /*cbMatchStatus*/) {}
  virtual void onEventShareResult(const MS_ShareResult&) {}
  virtual void onEventSignupSuccess() {}

  virtual void onEventMatchRound(const Match&) {}
  virtual void onEventMatchWait(const Match&) {}
  virtual void onEventMatchData(const Match&) {}  // the scores of the next hand
  virtual void onEventMatchPromote(const Match&) {}
  virtual void onEventMatchEliminate(const Match&) {}  // unless he may revive, the line is closed already
  virtual void onEventMatchResult(const Match&) {}     // the line is closed already; the prize is not yet in the purse
  virtual void onEventMatchWaitUpdateRank() {}
};

class MatchFrameEngine : public RoomPart {
 public:
  explicit MatchFrameEngine(GameFrameEngine&);

  void begin(std::shared_ptr<MatchOption>, const MatchGroupID&);  // nothing of an earlier match is kept
  void sendLogonMatch(const RoomLogon& player);
  bool send(df::RoomMatchSub);  // about the group that was entered
  bool mustShare() const;       // before the player may sign up

 private:
  void listenToRoom();
  void listenToTable();
  template <class Record, class F>
  void inRoom(unsigned main, unsigned sub, F);
  template <class Record, class F>
  void inMatch(unsigned sub, F);
  void onSocketMatchEliminate(const MS_MatchEliminate&);
  void onSocketMatchRank(const std::vector<tagMatchRankItem>&);
  void onSocketMatchResult(const MS_MatchResult&);

  std::shared_ptr<MatchOption> m_MatchInfo;
  MatchGroupID group_;
  MS_UserMatchShare m_MatchShare;
  std::shared_ptr<RunningMatch> m_MatchData;
};
