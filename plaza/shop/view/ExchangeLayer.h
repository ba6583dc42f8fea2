// Diamonds into coins, at the web host's fixed offers.
#pragma once
#include "plaza/shop/view/ShopTabLayer.h"
#include "plaza/shop/view/WareGrid.h"

// Coins are bought in two steps, confirm and then exchange, from a list that onLoadList fetches
// while it is empty.
class ExchangeLayer : public ShopTabLayer {
 public:
  explicit ExchangeLayer(Node& host);
  void onLoadList() override;

 private:
  virtual bool tellsOfEmptyList(const funex::WebResult&) const { return true; }
  void confirm(std::size_t index);
  void exchange(const Offer&);

  std::vector<Offer> _tableList;
  WareGrid& grid_;
};

// Differs only in when an empty list is mentioned to the player: here just when bringsList accepts
// the answer.
class PopupExchangeLayer : public ExchangeLayer {
  using ExchangeLayer::ExchangeLayer;
  bool tellsOfEmptyList(const funex::WebResult& answer) const override { return bringsList(answer); }
};
