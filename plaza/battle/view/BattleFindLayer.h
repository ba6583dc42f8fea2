// Joins a private table by its number.
#pragma once
#include "plaza/kit/NumberPad.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"

class BattleFindLayer : public Page {
 public:
  enum { BT_BACK = 1 };
  BattleFindLayer(ClientScene&, BattleFindArgs);
  void onEnterTransitionFinish() override;
  bool onStartMapNum(const std::string& number) override;

 private:
  void onQueryTable(uint32_t number);
  ClientScene& scene_;
  std::string launchNumber_;
  Node& query_ = add<Node>();  // parent of the running request, so that clear() cancels it
  NumberPad* pad_;
};
