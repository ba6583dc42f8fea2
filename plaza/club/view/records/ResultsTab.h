// The finished rooms of a period: the whole club's, or those of one member. Each period is asked for once.
#pragma once
#include "plaza/club/view/records/RecordsDialog.h"
#include "plaza/club/view/records/ResultList.h"

class ResultsTab : public PeriodTab {
 public:
  ResultsTab(CTeaHouse&, uint32_t user, double radiosFrom = RecordsLayout::Start);  // user 0: the whole club
  void show() override;
  void search(std::optional<uint64_t> room) override;

 protected:
  virtual void totalsCame(Period, const GroupBattleConsume&) {}

 private:
  void showFound(const std::optional<GroupBattlePage>&);
  CTeaHouse& club_;
  ByPeriod<ResultPages> pages_;
  ResultList& list_;
};
