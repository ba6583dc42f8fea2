// The rooms of the club that have just ended. The owner ticks them off by hiding them.
#pragma once
#include "client/Dialog.h"
#include "floor/widget/LabelRow.h"
#include "plaza/club/HiddenResults.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/kit/PagedList.h"

class CActualTimeInfo : public Dialog {
 public:
  enum { CBT_RANGE = 800, BT_SHOW_ALL = CBT_RANGE + HiddenResults::Ranges };
  explicit CActualTimeInfo(CTeaHouse&);

 private:
  struct CTH_ActualTimeItem;
  void onGetData(int range);
  void onHttpDataResult(std::vector<GroupBattleRecord>);
  void onHideData(const std::string& RecordID);
  void flushView();

  uint32_t group_;
  HiddenResults hidden_;
  int range_ = HiddenResults::rememberedRange();
  std::vector<GroupBattleRecord> all_;  // of the last answer, the earliest first
  Life asked_;
  PagedList<CTH_ActualTimeItem>& list_;
  LabelRow& foot_;
  Label &total_, &hiddenCount_;
};
