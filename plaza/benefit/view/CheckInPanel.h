// The seven days of the check-in with their prizes, and the button for today's.
#pragma once
#include <array>

#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "plaza/benefit/Lottery.h"

class CheckInPanel : public Sprite {
 public:
  enum { BT_SIGNIN = 2, TIP_SIGNIN };
  explicit CheckInPanel(std::function<void()> checkIn);
  void onUpdateSignList(const std::vector<benefit::Prize>&, bool member);
  void showState(int64_t daysInARow, bool doneToday);

 private:
  struct Day {
    Node *prize, *mark;
    void show(const benefit::Prize&) const;
  };
  std::array<Day, benefit::Days> days_;
  Digits* daysInARow_ = nullptr;
};
