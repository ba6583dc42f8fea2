// The rows of the club's tables of people.
#pragma once
#include "floor/widget/Button.h"
#include "plaza/kit/Columns.h"
#include "plaza/link/club/ClubQueries.h"
#include "plaza/media/view/HeadImage.h"
#include "wire/ClubRecords.h"

class CTeaHouse;

struct PersonRow : TableRow {
  static constexpr double Height = 74;  // the sixth row shows by half, so that one sees there is more
  PersonRow() : TableRow(Height) {}
  CTeaHouse* club = nullptr;  // set by the list

 protected:
  bool isOwner(uint32_t user) const;
  std::string nameOf(const tagIMUserInfo&, double width) const;  // marks the club's owner
  HeadImage& head_ = add<HeadImage>(at(70, Height / 2), HeadOwner(), 56, HeadImage::Round);
};

struct MemberRow : PersonRow {  // as a member sees the others
  using Item = tagIMGroupMemberUser;
  static constexpr Column Columns[] = {{"玩家", 70}, {"昵称", 150, Left}, {"ID", 560}, {"约战次数", 750}, {"加入时间", 1000}};
  MemberRow() { cell(Columns[3]).text = "-"; }  // only the owner sees how often they play
  void fill(const Item&);

 private:
  Label &name_ = cell(Columns[1], 24, StrongInk).strong(), &id_ = cell(Columns[2]), &joined_ = cell(Columns[4]);
};

struct MemberExRow : PersonRow {  // as the owner sees them
  using Item = tagIMGroupMemberUser;
  enum { BT_KICK = 790 };
  static constexpr Column Columns[] = {{"玩家", 120, Left}, {"创建", 404},     {"约战", 520},
                                       {"最近约战", 672},   {"加入时间", 890}, {"操作", 1088}};
  void fill(const Item&);

 private:
  void onDeletMember();
  Label& name_ = add<Label>(in(Columns[0], 14), "", 24, StrongInk).strong();
  Label& id_ = add<Label>(in(Columns[0], -16), "", 20, CaptionInk);
  Label &created_ = cell(Columns[1]), &played_ = cell(Columns[2]), &last_ = cell(Columns[3], 22), &joined_ = cell(Columns[4], 22);
  Button& kick_ = add<Button>(in(Columns[5], -1).tagged(BT_KICK), "club/bt_kick", [this] { onDeletMember(); });
  uint32_t member_ = 0;
};

struct BalanceRow : PersonRow {  // one member's counts in a period
  using Item = GroupBalanceItem;
  enum { BT_STATISTICS = 791 };
  static constexpr Column Columns[] = {{"玩家", 70},      {"昵称", 150, Left}, {"ID", 450},
                                       {"约战次数", 650}, {"大赢家次数", 870}, {"操作", 1088}};
  BalanceRow();
  void fill(const Item&);
  std::function<void(const Item&)> opened;

 private:
  Label &name_ = cell(Columns[1], 24, StrongInk).strong(), &id_ = cell(Columns[2]);
  Label &rooms_ = cell(Columns[3], 28, StrongInk).strong(), &wins_ = cell(Columns[4], 28, StrongInk).strong();
  Item member_;
};
