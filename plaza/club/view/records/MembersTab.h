// The club's members as a table, searched by game ID. The owner's and the member's dialogs each have their own kind of row.
#pragma once
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/CTeaHouseTableView.h"
#include "plaza/club/view/records/RecordsDialog.h"

template <class Row>
class MembersTab : public RecordsTab {
 public:
  explicit MembersTab(CTeaHouse& club)
      : club_(club), table_(add<CTeaHouseTableView<Row>>(RecordsLayout::Table, 465., "club/no_member")) {
    searchHint = "ID搜索";
    table_.list.made = [this](Row& row) { row.club = &club_; };
  }
  void show() override { table_.list.show(rows()); }
  void setMemberInfo() {
    if (visible) table_.list.update(rows());
  }
  void search(std::optional<uint64_t> gameID) override {
    auto found = rows();
    std::erase_if(found, [&](auto& member) { return gameID && member.UserInfo.dwGameID != *gameID; });
    table_.list.show(std::move(found));
  }

 protected:
  virtual std::vector<tagIMGroupMemberUser> rows() const {
    std::vector<tagIMGroupMemberUser> all;
    if (auto* members = club_.getMemberList())
      for (auto& [id, member] : *members) all.push_back(member);
    return all;
  }
  CTeaHouse& club_;
  CTeaHouseTableView<Row>& table_;
};
