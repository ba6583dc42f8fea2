// Moves coins to and from the bank, and fetches the player's wealth. Results are stored in GlobalUserItem.
#pragma once
#include "plaza/link/ServiceFrame.h"
#include "wire/AccountRecords.h"

class BankFrame : public ServiceFrame {
 public:
  explicit BankFrame(Reply<FrameResult>);  // code 1: done
  bool onFlushBank();
  bool onSaveScore(int64_t lScore);
  bool onTakeScore(int64_t lScore);
  bool onFlushWealth();
  bool onFlushWealthStation();  // after a change of station

 private:
  bool move(unsigned sub, int64_t lScore);
};
