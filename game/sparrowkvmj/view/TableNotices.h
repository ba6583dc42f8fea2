// What the table tells the player while he waits or thinks: who is missing, what a hand waits for, and phrases to send.
#pragma once
#include <functional>

#include "floor/stage/Timer.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "game/sparrowkvmj/rules/GameLogic.h"

struct ReadyBanner : Node {  // says whom GameClientView::WaitMode means
  ReadyBanner();
  void showWait(int mode);

 private:
  Sprite &words_, &dots_;
};

struct TrusteeBanner : Node {  // in a private room a robot takes over only after five minutes
  TrusteeBanner();
  void start();
  void stop();

 private:
  void tick();
  Label* time_;
  int left_ = 0;
  Timer second_;
};

struct FanTipsView : Node {
  FanTipsView() { visible = false; }
  enum Side { OverCard, LeftOf };
  void showFanTips(const TipsItem&, Point, Side);  // an empty item hides it

 private:
  bool touched(const Touch&) override;
};

struct QuickChatView : Node {  // a touch beside it closes it and goes on to the table
  explicit QuickChatView(std::function<void(int index)> chosen);

 private:
  bool touched(const Touch&) override;
  int phraseAt(Point onStage) const;
  std::function<void(int)> chosen_;
  Sprite& panel_;
  std::vector<Label*> phrases_;
};
