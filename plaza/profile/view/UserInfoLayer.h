// The player's own record and wealth, and the ways to change them.
#pragma once
#include "floor/widget/Label.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/media/view/HeadImage.h"

class UserInfoLayer : public Page {
 public:
  enum {
    BT_MODIFY_FACE = 1,
    BT_MODIFY_PASS,
    BT_MODIFY_INFO,
    BT_VIPRIGHT = 5,
    BT_BEVIP,
    BT_RECHARGE = 8,
    BT_BANK = 10,
    BT_BIND_PHONE = 41,
    BT_BACK = 200,
  };
  explicit UserInfoLayer(ClientScene&);
  void onSocreUpdate() override;

 private:
  void addSheet();
  void addShopButtons();
  void addEditButtons();
  template <class EditDialog>
  void onPopLayer(const char* refusalForOtherAccounts = nullptr);
  void onUpdateUserInfo();

  ClientScene& scene_;
  HeadImage* head_ = nullptr;
  Label *gender_ = nullptr, *level_ = nullptr;
};
