// What a club is, in words for the player.
#pragma once
#include "client/Dialog.h"

class CTeaHouseRule : public Dialog {
 public:
  CTeaHouseRule();

 private:
  void opened() override;
};
