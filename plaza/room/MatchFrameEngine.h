// The match part of the room link: signing up in a match's room, and what the room says while the match is played.
#pragma once
#include <memory>

#include "floor/stage/Timer.h"
#include "plaza/room/RoomPart.h"
#include "plaza/room/RunningMatch.h"
#include "plaza/user/MatchOption.h"

// Events for the waiting room, then for the table. Match is the link's own record, which later messages update.
class MatchEvents {
 public:
  using Match = std::shared_ptr<RunningMatch>;
  virtual ~MatchEvents() = default;

  virtual void UpdateMatchNumber() {}  // counts and status are in the chosen MatchOption
  virtual void UpdateUserMatchStatus() {}
  virtual void UpdateMatchStatus(uint8_t /*cbMatchStatus*/) {}
  virtual void onEventShareResult(const MS_ShareResult&) {}
  virtual void onEventSignupSuccess() {}

  virtual void onEventMatchRound(const Match&) {}
  virtual void onEventMatchWait(const Match&) {}
  virtual void onEventMatchData(const Match&) {}  // the scores of the next hand
  virtual void onEventMatchPromote(const Match&) {}
  virtual void onEventMatchEliminate(const Match&) {}  // already disconnected, unless more may follow
  virtual void onEventMatchResult(const Match&) {}     // already disconnected; the prize is not credited yet
  virtual void onEventMatchWaitUpdateRank() {}
};

class MatchFrameEngine : public RoomPart {
 public:
  explicit MatchFrameEngine(GameFrameEngine&);

  void begin(std::shared_ptr<MatchOption>, const MatchGroupID&);  // nothing of an earlier match is kept
  void sendLogonMatch(const RoomLogon& player);
  bool send(df::RoomMatchSub);           // a request about the entered group
  bool mustShare() const;                // true: the player must share before signing up
  bool ended() const { return ended_; }  // for this player: he has his place or is out, and needs the connection no more

 private:
  void onConnected() override { onCleanRoom(); }
  void listenToRoom();
  void listenToTable();
  template <class Record, class F>
  void inRoom(unsigned main, unsigned sub, F);
  template <class Record, class F>
  void inMatch(unsigned sub, F);
  void onCleanRoom() override {
    verdict_.stop();
    ended_ = false;
  }
  void onUserMatchStatus(uint8_t);
  void end();
  void onSocketMatchEliminate(const MS_MatchEliminate&);
  void onSocketMatchRank(const std::vector<tagMatchRankItem>&);
  void onSocketMatchResult(const MS_MatchResult&);

  std::shared_ptr<MatchOption> m_MatchInfo;
  MatchGroupID group_;
  MS_UserMatchShare m_MatchShare;
  std::shared_ptr<RunningMatch> m_MatchData;
  Timer verdict_;  // runs while only the player's status says that he is out
  bool ended_ = false;
};
