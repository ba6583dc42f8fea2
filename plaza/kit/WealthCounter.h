// Shows the player's amount of one currency, and updates itself when that changes.
//
//   add<WealthCounter>(at(956, 705), Wealth::Diamonds).leadsToShop(BT_INGOT_ADD);
#pragma once
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/user/GlobalUserItem.h"

enum class ShopTab : int;

class WealthCounter : public Sprite {
 public:
  explicit WealthCounter(Wealth);
  void leadsToShop(int tag, std::optional<ShopTab> = {});  // adds a "+" that opens the currency's shop tab, or the given one
  Wealth kind() const { return kind_; }

 private:
  void show();
  Wealth kind_;
  Digits& count_;
  double room_ = 150;  // width available for the digits
};

void showWealth(Label&, Wealth);  // the same in a plain label
