// Announces a prize of the wheel, and offers to share a picture of the screen.
#pragma once
#include <optional>

#include "client/Dialog.h"
#include "plaza/benefit/Lottery.h"

class RewardDialog : public Dialog {
 public:
  enum { BT_CONFIRM = 9330, BT_SHARE };
  explicit RewardDialog(const std::optional<benefit::Prize>&, Reply<> endCall = {});

 private:
  void addGoods(const benefit::Prize&), addPhysical(const benefit::Prize&);
  void onShare();
  void pose(bool forPicture);
  Node *buttons_ = nullptr, *marks_ = nullptr;  // the marks are only seen on the shared picture
};
