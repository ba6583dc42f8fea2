// Walks through a replay's actions, one step of the game a second. The start records end at step 0, and the first end record is
// the last step. Frame actions take no time.
#pragma once
#include <algorithm>
#include <functional>

#include "floor/stage/Timer.h"
#include "plaza/room/VideoLink.h"

class VideoPlayback {
 public:
  VideoPlayback(VideoLink& link, VideoGame& game, std::function<void()> changed)
      : link_(link), game_(game), changed_(std::move(changed)) {}

  void StartPlayVideo();
  void ReStartVideoPlay();
  void BeginNextStep(std::optional<double> delay = {});  // does nothing while stopped
  void onVideoPause();
  void onVideoPlay();  // after the end: from the beginning

  // These leave it playing or paused, as it was.
  void onVideoBack();
  void onVideoForward();
  void changeSeat(int direction, int chairs);  // to the next player: 1 at the left, -1 at the right

  int step() const { return std::min(played_ - m_lGameStartCmdCount, m_lTotalGameStep); }
  int steps() const { return m_lTotalGameStep; }
  bool ended() const { return step() >= steps(); }
  bool stopped() const { return m_bVideoStop; }

  // For replays of other games.
  void SetStepLength(int steps) { m_lStepLen = steps; }  // of a jump
  void SetStepTime(double seconds) { m_lStepTime = seconds; }

 private:
  const VideoStep* reachStep();  // applies the frame actions before the next step; nullptr: the list has run out
  bool RunCurAction();           // true: the game goes on by itself
  void UpdateViewByDstStep(int target);
  void stopAtEnd();

  VideoLink& link_;
  VideoGame& game_;
  std::function<void()> changed_;
  std::size_t m_lDstStep = 0;  // in the list of actions
  int played_ = 0;             // game steps before m_lDstStep
  int m_lGameStartCmdCount = 0, m_lTotalGameStep = 0, m_lStepLen = 4;
  double m_lStepTime = 1;  // before each step
  bool m_bVideoStop = true;
  Timer pending_;
};
