// The shop's tab for depositing and withdrawing coins.
#pragma once
#include "floor/widget/TextField.h"
#include "plaza/shop/view/ShopTabLayer.h"
#include "plaza/user/GlobalUserItem.h"

// Both button handlers are one operation, move, told apart by the purse the coins leave: Coins for
// a deposit, Bank for a withdrawal.
class BankLayer : public ShopTabLayer {
 public:
  enum { BT_TAKE = 22, BT_SAVE, EDIT_SCORE };
  explicit BankLayer(Node& host);

 private:
  Digits& addPurse(double x, const char* picture, const char* caption);
  void onUpdateInfo();
  void onSaveScore() { move(Wealth::Coins); }
  void onTakeScore() { move(Wealth::Bank); }
  void move(Wealth from);

  Digits &_txtScore, &_txtInsure;
  TextField& edit_Score;
};
