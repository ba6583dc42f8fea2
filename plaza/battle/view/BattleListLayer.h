// The player's own private tables, a card for each.
#pragma once
#include <set>

#include "floor/widget/List.h"
#include "plaza/battle/BattleCreateFrame.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/view/ClientScene.h"

class BattleListLayer : public Page {
 public:
  enum { BT_CREATE = 1, BT_RECHARGE = 5, BT_BANK, BT_RECORD = 10, BT_BACK = 12, BT_GOLD_ADD = 39, BT_INGOT_ADD };
  explicit BattleListLayer(ClientScene&);
  void onEnterTransitionFinish() override;
  void showTables();  // those that ServerManage holds

 private:
  struct Card;
  void request(const std::function<void(BattleCreateFrame&)>&, Answered<FrameResult> done);
  void showDetail(std::size_t place);
  void onStart(std::size_t place);
  void onShare(std::size_t place);
  void onDismiss(std::size_t place);
  void onDismissResult(std::size_t place);

  ClientScene& scene_;
  List<Card>* cards_;
  Node *none_, *left_, *right_;
  std::set<uint32_t> usersAsked_;  // rooms whose empty user list is known to be empty
};
