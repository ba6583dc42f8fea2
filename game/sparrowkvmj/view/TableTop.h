// Around the playing area: the dice, the bar along the top edge and the strip on which messages cross the table.
#pragma once
#include <deque>
#include <functional>
#include <string>

#include "floor/stage/Timer.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

struct SiceView : Node {
  void startSice(int die1, int die2);  // they lie there for a moment, then go
  static constexpr double Time = 1.4;
  static bool isThrow(int die1, int die2);
};

struct GameTopInfoView : Node {
  enum { Talk = 101, Auto, Menu, Back };
  GameTopInfoView(std::string roomName, std::function<void(int tag)> tapped, std::function<int()> battery);
  void onUpdateTopInfo();
  void stopClock() { minute_.stop(); }
  static int batteryPicture(int percent);

 private:
  Label* clock_;
  Sprite* battery_;
  std::function<int()> percent_;
  Timer minute_;
};

struct NotifyView : Fill {
  NotifyView();
  void notifyMessage(std::string);  // crosses at once, or after those before it

 private:
  void next();
  std::deque<std::string> waiting_;
  bool running_ = false;
};
