// For each game of the club, the least score that counts as a big win. The values are a preference of this device.
#pragma once
#include "client/Dialog.h"
#include "floor/widget/Label.h"
#include "floor/widget/List.h"
#include "plaza/club/ClubRules.h"
#include "plaza/club/view/CTeaHouse.h"

class CTeaHouseBigWinner : public Dialog {
 public:
  enum { BT_SAVE = 750 };
  static constexpr int64_t Highest = 10'000;
  CTeaHouseBigWinner(CTeaHouse&, Reply<bool> closed);  // `closed` gets true if anything was saved

 private:
  struct Row;
  void save(int kind, int64_t score);
  void showScores();
  void dismiss() override;

  uint32_t group_;
  WinnerScores scores_;  // of every listed game
  bool changed_ = false;
  Reply<bool> closed_;
  Label& count_;
  List<Row>& list_;
};
