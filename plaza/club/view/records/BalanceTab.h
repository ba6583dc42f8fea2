// The owner's statistics: for each member who played in a period, his rooms and his big wins.
#pragma once
#include "floor/widget/LabelRow.h"
#include "plaza/club/view/CTeaHouseTableView.h"
#include "plaza/club/view/records/MemberRows.h"
#include "plaza/club/view/records/RecordsDialog.h"

// The totals of each period, from whichever of the owner's two tabs fetched them last.
struct ClubTotals : ByPeriod<std::optional<GroupBattleConsume>> {
  void take(Period period, const GroupBattleConsume& totals) {
    if (totals.tPageCount) (*this)[period] = totals;
  }
};
std::vector<std::string> consumptionTexts(const CTeaHouse&,
                                          const GroupBattleConsume&);  // both currencies when its own is unknown

class BalanceTab : public PeriodTab {
 public:
  BalanceTab(CTeaHouse&, ClubTotals&);
  void show() override;
  void search(std::optional<uint64_t> gameID) override;
  void upDateUserBalance(uint32_t dwDateID, uint32_t member, int count);

 private:
  void ask();
  void updateSortBalance(int balanceType);
  void updateWinCount();

  CTeaHouse& club_;
  ClubTotals& totals_;
  ByPeriod<std::optional<std::vector<GroupBalanceItem>>> members_;
  int m_BalanceRank;
  CTeaHouseTableView<BalanceRow>& table_;
  LabelRow& foot_;
  Label &wins_, &consumed_;
};
