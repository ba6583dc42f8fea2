#include "plaza/table/VideoPlayback.h"

#include "floor/base/Log.h"

// ---- Playing

void VideoPlayback::StartPlayVideo() {
  m_lGameStartCmdCount = game_.getGameStartCmdCount();
  m_lTotalGameStep = link_.getVideoGameCmdCount() - m_lGameStartCmdCount - game_.getGameEndCmdCount() + 1;
  game_.onStartVideoInit();
  m_bVideoStop = false;
  BeginNextStep();
  changed_();
}

const VideoStep* VideoPlayback::reachStep() {
  auto& actions = link_.getVideoAction();
  while (m_lDstStep < actions.size() && link_.StartVideoFrameAction(actions[m_lDstStep])) ++m_lDstStep;
  return m_lDstStep < actions.size() ? &std::get<VideoStep>(actions[m_lDstStep]) : nullptr;
}

void VideoPlayback::BeginNextStep(std::optional<double> delay) {
  while (!m_bVideoStop && reachStep()) {
    if (step() >= 0)
      return pending_.after(delay.value_or(m_lStepTime), [this] {
        if (!RunCurAction()) BeginNextStep();
      });
    if (RunCurAction()) return;
  }
}

bool VideoPlayback::RunCurAction() {
  auto* action = reachStep();
  ++m_lDstStep, ++played_;
  bool byItself = action && game_.BeginVideoAction(*action);
  if (ended()) stopAtEnd();
  changed_();
  return byItself;
}

void VideoPlayback::stopAtEnd() {
  m_bVideoStop = true;
  while (reachStep()) ++m_lDstStep;
}

void VideoPlayback::onVideoPause() {
  m_bVideoStop = true;
  pending_.stop();
  changed_();
}

void VideoPlayback::onVideoPlay() {
  if (ended()) return ReStartVideoPlay();
  m_bVideoStop = false;
  BeginNextStep();
  changed_();
}

// ---- Jumping

void VideoPlayback::UpdateViewByDstStep(int target) {
  pending_.stop();
  game_.ResetVideoGameView();
  link_.rewind();
  m_lDstStep = 0;
  played_ = std::max(target, 0) + m_lGameStartCmdCount;
  for (int left = played_; left > 0; --left, ++m_lDstStep)
    if (auto* action = reachStep()) game_.BeginVideoActionData(*action);
  game_.UpdateVideoView();
  ended() ? stopAtEnd() : BeginNextStep();
  changed_();
}

void VideoPlayback::ReStartVideoPlay() {
  m_bVideoStop = false;
  UpdateViewByDstStep(0);
}

void VideoPlayback::onVideoBack() {
  if (step() > 0) UpdateViewByDstStep(step() - m_lStepLen);
}

void VideoPlayback::onVideoForward() {
  if (!ended()) UpdateViewByDstStep(std::min(step() + m_lStepLen, steps()));
}

void VideoPlayback::changeSeat(int direction, int chairs) {
  if (ended()) return;
  for (int i = 1; i < chairs; ++i) {
    auto chair = uint16_t((link_.getVideoChair() + chairs + i * direction) % chairs);
    if (!link_.hasPlayerAt(chair)) continue;
    link_.setVideoChair(chair);
    return UpdateViewByDstStep(step());
  }
  say("GameModel", direction > 0 ? "can not onVideoUserLeft" : "can not onVideoUserRight");
}
