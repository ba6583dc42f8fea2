// The help text about clubs.
#pragma once
#include "client/Dialog.h"

class CTeaHouseRule : public Dialog {
 public:
  CTeaHouseRule();

 private:
  void opened() override;
};
