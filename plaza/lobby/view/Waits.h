// The holds on the scene's one wait layer. It shows the newest message, and a close button once any hold may be cancelled.
#pragma once
#include <list>

#include "plaza/lobby/Wait.h"
#include "plaza/lobby/view/PopWaitEx.h"

class ClientScene;

class Waits {
 public:
  explicit Waits(ClientScene& scene) : scene_(scene) {}
  WaitHold hold(Wait);
  bool any() const { return layer_ != nullptr; }
  void changeMessage(const std::string&);

 private:
  struct Held {
    Reply<> cancel;
    double cancelFrom = 0;  // on the stage's clock
    Life life = {};
  };
  void show();
  void cancelDue();

  ClientScene& scene_;
  std::list<Held> held_;
  PopWaitEx* layer_ = nullptr;
};
