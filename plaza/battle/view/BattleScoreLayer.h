// The summary of a finished private table: a card for each player, to be copied as text or shared as a picture.
// It is a page of the lobby, and is also shown over the table after the last hand.
#pragma once
#include "plaza/lobby/BattleTags.h"
#include "plaza/lobby/view/ClientScene.h"

class BattleScoreLayer : public Page {
 public:
  enum { BT_BACK = 1, BT_SHARE, BT_COPY = 6 };
  explicit BattleScoreLayer(BattleScoreArgs);
  BattleScoreLayer(ClientScene&, BattleRecordItem);
  const BattleRecordItem& record() const { return record_; }

 private:
  bool touched(const Touch&) override { return true; }
  bool covers() const override { return true; }
  bool keyBack() override { return close_(), true; }  // no exit question: the table has ended
  void addCards();
  void addSettings();
  void copyBattleInfo();
  void onShare();
  void showShareFrame(bool shown);

  BattleRecordItem record_;
  Reply<> close_;
  Node& buttons_ = add<Node>();
  Node& shareFrame_ = add<Node>(at(0, 0).above(1));
  Node* cards_ = nullptr;
};
