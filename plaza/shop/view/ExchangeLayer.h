// Diamonds into coins, at the web host's fixed offers.
#pragma once
#include "plaza/shop/view/ShopTabLayer.h"
#include "plaza/shop/view/WareGrid.h"

class ExchangeLayer : public ShopTabLayer {
 public:
  enum Where { InShop, InPopup };
  explicit ExchangeLayer(Node& host, Where = InShop);
  void onLoadList() override;

 private:
  void confirm(std::size_t index);
  void exchange(const Offer&);

  Where where_;
  std::vector<Offer> _tableList;
  WareGrid& grid_;
};
