// The daily subsidy: what it gives, how often it was taken, taking it.
#pragma once
#include "plaza/link/ServiceFrame.h"
#include "wire/AccountRecords.h"

class BaseEnsureFrame : public ServiceFrame {
 public:
  explicit BaseEnsureFrame(Reply<FrameResult>);  // code 1: done
  bool onFlushBaseEnsure();
  bool onGetBaseEnsure();

  int _cbTakedTimes = 0, _cbTakeTimesPerAccounts = 0;  // of the last answer, 0 before the first
  int64_t _lTakeGold = 0, _lTakeCondition = 0;         // coins of one claim; only players with fewer coins than this may claim

 private:
  const char* refused_ = "";  // what the player reads when the server refuses without a text
};
