#include "plaza/kit/WealthCounter.h"

#include "client/Text.h"
#include "floor/widget/Button.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"

static constexpr Strip WealthDigits{"ui/num_wealth", {15, 32}, '/'};  // "/" draws the comma
static constexpr struct {
  const char* capsule;
  ShopTab tab;
} Kinds[] = {{"ui/capsule_coin", ShopTab::Coins},
             {"ui/capsule_diamond", ShopTab::Diamonds},
             {"ui/capsule_medal-gold", ShopTab::Prizes},
             {"ui/capsule_roomcard", ShopTab::RoomCards},
             {"ui/capsule_coin", ShopTab::Bank}};

void showWealth(Label& label, Wealth kind) {
  auto show = [&label, kind] { label.text = funex::formatNumberThousands(GlobalUserItem.wealth(kind)); };
  WealthChanged.listen(label.bind(show));
  show();
}

WealthCounter::WealthCounter(Wealth kind)
    : Sprite(Kinds[int(kind)].capsule), kind_(kind), count_(add<Digits>(at(58, 30, Left), WealthDigits)) {
  WealthChanged.listen(bind([this] { show(); }));
  show();
}

void WealthCounter::leadsToShop(int tag, std::optional<ShopTab> tab) {
  add<Button>(at(200, 31).tagged(tag), "ui/round_plus",
              [this, tab] { above<ClientScene>()->onChangeView(SCENE_SHOP, {tab.value_or(Kinds[int(kind_)].tab)}); });
  room_ = 112;
  show();
}

void WealthCounter::show() {
  count_.text = stripNumber(GlobalUserItem.wealth(kind_));
  fitWidth(count_, room_);
}
