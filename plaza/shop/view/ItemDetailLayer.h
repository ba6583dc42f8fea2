// How many of a prize, and where to send them. It covers the shop.
#pragma once
#include "client/Dialog.h"
#include "floor/widget/Label.h"
#include "floor/widget/TextField.h"
#include "plaza/shop/Wares.h"

class ItemDetailLayer : public Dialog {
 public:
  enum { BT_BACK = 1, BT_MIN, BT_PLUS, BT_EDIT, BT_CONFIRM, BT_DETAIL_CONFIRM = 10, BT_DETAIL_CANCEL };
  enum { EDIT_NAME = 40, EDIT_MOBILE, EDIT_QQ, EDIT_ADDRESS };
  ItemDetailLayer(const Prize&, const Delivery& saved, Reply<> answered);  // the web host has answered, and the form has closed

 private:
  void addPrize(Node& panel);
  void addFields(Node& panel);
  void setCount(int64_t);
  void write(const Delivery&);
  Delivery written() const;
  void check();
  void showSheet(const Delivery&);
  void send();

  Prize prize_;
  Reply<> _alertCallBack;
  int64_t _exNum = 1;
  Digits* count_ = nullptr;
  Label* needed_ = nullptr;
  TextField *name_ = nullptr, *mobile_ = nullptr, *qq_ = nullptr, *address_ = nullptr;
};
