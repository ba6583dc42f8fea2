// For fifteen seconds a player who is out may pay to stay in the match.
#pragma once
#include "floor/stage/Countdown.h"
#include "floor/widget/Sprite.h"
#include "plaza/room/RunningMatch.h"

class ReviveOffer : public Sprite {
 public:
  ReviveOffer(const RunningMatch&, std::function<void()> revive, std::function<void()> passed);

 private:
  Countdown clock_;
};
