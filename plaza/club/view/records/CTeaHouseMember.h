// A member's records: his own results, his own statistics, and the club's members, from where he may leave the club.
#pragma once
#include "plaza/club/view/records/MemberRows.h"
#include "plaza/club/view/records/MembersTab.h"

class CTeaHouseMember : public RecordsDialog {
 public:
  enum { BT_EXIT = 795 };
  explicit CTeaHouseMember(CTeaHouse&);
  void setMemberInfo() override { members_->setMemberInfo(); }

 private:
  class OwnStatistics;
  MembersTab<MemberRow>* members_;
};
