/*
 * Keeps the room list of the entered club in step with the tables in the model. A table that comes
 * or goes, or another filter, rebuilds all rows, while a change within one table redraws its row
 * unless the room enters or leaves the filtered list. Table events also refresh the open room
 * detail dialog. The player's role, set by setTeaHouseInfo(), decides which buttons the page and
 * its cells offer.
 */
#include "plaza/club/view/CTeaHouseInfo.h"

#include "floor/widget/ScrollThumb.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/CTeaHouseRoomMember.h"
#include "plaza/kit/TopTabs.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

// The warning text in warnOfLowWealth() spells out the same 100, so the two must change together.
static constexpr int64_t LowWealth = 100;
// The height shared by the whole bottom row of buttons; the tip sits 28 above it, at 70.
static constexpr double Foot = 42;
static constexpr ClubRoomLook OnPaper{.width = 918,
                                      .ground = "ui/row",
                                      .roomIcon = "teahouse2_icon_room",
                                      .timeIcon = "teahouse2_icon_time",
                                      .badge = {"teahouse2_flg_gaming", "teahouse2_flg_full", "teahouse2_flg_canjoin"},
                                      .strong = StrongInk,
                                      .plain = Ink,
                                      .divider = PaperRule};

struct CTeaHouseInfo::Cell : ClubRoomCell {
  // Both sets of buttons lie on the same two places, so exactly one of them may be visible.
  Node& forOwner = add<Node>(at(0, 0, BottomLeft));
  Node& forMember = add<Node>(at(0, 0, BottomLeft));

  Cell() : ClubRoomCell(OnPaper, [this] { join(); }) {
    constexpr Place First = at(726, 52), Second = at(846, 52);
    forOwner.add<Button>(First, "teahouse2_bt_detail_2", [this] { club().showRoomMemberDlg(row_); });
    forOwner.add<Button>(Second, "teahouse2_bt_dissroom", [this] { askToDismiss(); });
    forMember.add<Button>(First, "teahouse2_bt_joinroom", [this] { join(); });
    forMember.add<Button>(Second, "teahouse2_bt_detail", [this] { club().showRoomMemberDlg(row_); });
  }
  void fill(const ClubRoomRow& row) {
    ClubRoomCell::fill(row);
    // Decided at each fill and not in the constructor, because a cell can be filled again after
    // the role has changed.
    forOwner.visible = above<CTeaHouseInfo>()->m_bOwner;
    forMember.visible = !forOwner.visible;
  }
  CTeaHouse& club() const { return above<CTeaHouseInfo>()->club_; }
  // Hands over the kind and number and not a table, so the page looks the table up afresh and a
  // tap on a vanished one starts nothing.
  void join() { club().onJoinBattle(row_.wKindID, row_.dwMappedNum); }
  void askToDismiss() {  // by the time of the answer this cell may show another table
    auto dismiss = [&page = club(), kind = row_.wKindID, room = row_.dwMappedNum] { page.onDismissBattle(kind, room); };
    club().showAlertDlgCall(club().bind(dismiss), "是否确定解散房间？");
  }
};

CTeaHouseInfo::CTeaHouseInfo(CTeaHouse& club) : club_(club) {
  panel_ = &add<ClubPanel>(at(206, 364), club);
  add<TopTabs>(at(420, 630, Left), "teahouse2_cbt_", std::vector{0, 1, 2}, 0, [this](int filter) {
    // The tab's number is cast straight to the filter, so the tabs 0, 1 and 2 must keep the order
    // of RoomFilter.
    m_nSelectedIndex = RoomFilter(filter);
    updateSelectRooms();
    // Another filter gives another list, in which the old scroll position has no meaning.
    scrollToTop();
  }).scale = {.72, .72};
  count_ = &add<Label>(at(1310, 630, Right), "", 26, LightText).strong().outlined();
  rooms_ = &add<List<Cell>>(at(412, 603, TopLeft), Size{OnPaper.width, 524}, Cell::Height);
  rooms_->add<ScrollThumb>(*rooms_, GoldText);
  none_ = &add<Node>(at(872, 340));
  none_->add<Sprite>(at(0, 50), "girl_teahouse");
  none_->add<Sprite>(at(0, -112), "flg_teahouse_nogame");

  score_ = &add<Button>(at(112, Foot).tagged(BT_HOUSE_SCORE), "bt_teahouse_score", [this] { club_.showMemberDlg(); });
  messages_ = &add<Button>(at(310, Foot).tagged(BT_HOUSE_MSG), "bt_teahouse_apply", [this] { club_.showApplyMessageDlg(); });
  tip_ = &add<Sprite>(at(374, Foot + 28), "flg_teahouse_tip");
  add<Button>(at(640, Foot).tagged(BT_TH_PLAYRULE), "bt_teahouse_playrule", [this] { club_.showPlayRuleDlg(m_bOwner); });
  create_ = &add<Button>(at(872, Foot).tagged(BT_INFO_CREATE), "bt_teahouse_room", [this] { club_.onChangeToBattleCreate(); });
  // The own room is read at the tap and not when the button is built, as it may change in between.
  return_ = &add<Button>(at(1200, Foot).tagged(BT_TH_RETURN_ROOM), "bt_teahouse_return",
                         [this] { club_.onReturnBattle(ServerManage.ownBattleMap()); });
}

void CTeaHouseInfo::setTeaHouseInfo(const tagIMGroupItem& club) {
  m_bOwner = club.GroupProperty.dwCreaterID == GlobalUserItem.dwUserID;
  panel_->show(club, m_bOwner);
  messages_->visible = m_bOwner;
  // Without the applications button beside it, the score button moves to 206, the x of the panel
  // above.
  score_->pos.x = m_bOwner ? 112 : 206;
  // The owner may create a room under any mask, a member only when the mask equals this one value.
  create_->enabled = m_bOwner || club.GroupBattleRule.cbBattleMask == df::GROUP_BATTLE_MASK_GYKF;
  if (m_bOwner) warnOfLowWealth(club);
}

void CTeaHouseInfo::warnOfLowWealth(const tagIMGroupItem& club) {
  // The order matters: the notice flag is used up only if the wealth is really low. Unknown wealth
  // counts as 0. With 100 nothing happens and the flag stays set; with 99 the warning appears and
  // the flag is cleared.
  if (clubWealth(club).value_or(0) >= LowWealth || !std::exchange(ServerManage.bTeahouseNotice, false)) return;  // once a log-on
  std::string currency = club.GroupBattleRule.cbCurrencyKind == df::CURRENCY_KIND_INGOT ? "钻石" : "房卡";
  club_.showAlertDlg('"' + club.GroupProperty.szGroupName + '"' + "茶馆内" + currency + "数量低于100，请您及时补充" + currency +
                     "！");
}

void CTeaHouseInfo::scrollToTop() { rooms_->scrollTo(0); }
// A reference to the live rows, whose content the next updateSelectRooms() replaces.
const ClubRoomRows& CTeaHouseInfo::shownRooms() const { return rooms_->items; }

void CTeaHouseInfo::updateBattleInfo() {
  updateSelectRooms();
  updateRoomMember();
}

void CTeaHouseInfo::updateSelectRooms() {
  rooms_->items = roomRows(club_.getBattleTableList(), m_nSelectedIndex);
  rooms_->refresh();  // tables come and go all the time: the list stays where the player has scrolled to
  count_->text = "房间：" + std::to_string(rooms_->items.size());
  none_->visible = rooms_->items.empty();
  // Tests the same number that the button later passes to onReturnBattle(), where 0 stands for no
  // room.
  return_->visible = !rooms_->items.empty() && ServerManage.ownBattleMap();
}

void CTeaHouseInfo::updateTableUserInfo(uint32_t room) {
  auto* table = club_.findTable(room);
  // Only the Joinable filter is checked for a change of players. If the last free seat is taken
  // there, the row has to vanish and the list is rebuilt; under the other filters the row is
  // redrawn in place.
  if (m_nSelectedIndex == RoomFilter::Joinable && table && entersOrLeaves(rooms_->items, ClubRoomRow(*table)))
    updateBattleInfo();
  else
    updateTableUserInfoEX(room);
}

void CTeaHouseInfo::updateTableUserInfoEX(uint32_t room) {
  redrawRoom(*rooms_, club_.findTable(room));
  updateRoomMember();
}

void CTeaHouseInfo::updateRoomMember() {
  // The detail dialog is a child of the club page and not of this view, and the cast gives null
  // while it is closed.
  auto* detail = dynamic_cast<CTeaHouseRoomMember*>(club_.child(CTeaHouse::DLG_ROOMMEMBER));
  if (!detail) return;
  auto* table = club_.findTable(detail->room());
  // A room that is no longer in the model has nothing left to show, so its detail dialog goes with
  // it.
  if (!table) return detail->remove();
  detail->updateBattleInfo(ClubRoomRow(*table));
}
