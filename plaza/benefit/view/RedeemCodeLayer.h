// Credits a prepaid card to the account, by its number and password.
#pragma once
#include "floor/widget/TextField.h"
#include "plaza/lobby/view/ClientScene.h"

class RedeemCodeLayer : public Page {
 public:
  enum { BT_CONFIRM = 1, FIELD_CARD, FIELD_PASSWORD, BT_BACK = 200 };
  explicit RedeemCodeLayer(ClientScene&);

 private:
  void onHttpSendCard();
  void onAccepted(const std::string& message);

  ClientScene& _scene;
  TextField *edit_Card = nullptr, *edit_Password = nullptr;
};
