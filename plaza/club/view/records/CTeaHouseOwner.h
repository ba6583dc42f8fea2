// The owner's records: the club's results, every member's statistics, and the members, whom he may remove.
#pragma once
#include "plaza/club/view/records/BalanceTab.h"

class CTeaHouseOwner : public RecordsDialog {
 public:
  enum { BT_LATEST = 792 };
  explicit CTeaHouseOwner(CTeaHouse&);
  void setMemberInfo() override;
  void upDateUserBalance(uint32_t dwDateID, uint32_t member, int count) override;

 private:
  class ClubResults;
  class SortedMembers;
  ClubTotals m_Consume;
  BalanceTab* statistics_;
  SortedMembers* members_;
};
