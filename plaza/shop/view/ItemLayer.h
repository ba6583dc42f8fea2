// Prizes for medals.
#pragma once
#include "plaza/shop/view/ShopTabLayer.h"
#include "plaza/shop/view/WareGrid.h"

// Keeps the prizes together with the saved delivery details that each new order form starts from.
class ItemLayer : public ShopTabLayer {
 public:
  explicit ItemLayer(Node& host);
  void onLoadList() override;

 private:
  void openForm(const Prize&);

  std::vector<Prize> _tableList;
  Delivery _userInfo;
  WareGrid& grid_;
};
