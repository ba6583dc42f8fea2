/*
 * Lists a club's tables and hands the chosen one to the caller. The constructor builds the
 * widgets, registers the dialog as the club frame's view and fills the list. From then on the
 * frame's events either rebuild the list or redraw a single row. A join button leads to
 * onJoinBattleRoom(), which closes the dialog and answers through chosen_.
 */
#include "plaza/club/view/FastDeskLayer.h"

#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

// The cells hold a reference to this look, so it needs static lifetime.
static constexpr ClubRoomLook OnLacquer{.width = 820,
                                        .ground = "fast_desk_item_bg",
                                        .roomIcon = "fast_desk_icon_room",
                                        .timeIcon = "fast_desk_icon_time",
                                        .badge = {"fast_desk_icon_gaming", "fast_desk_icon_full", "fast_desk_icon_canjoin"},
                                        .strong = GoldText,
                                        .plain = LightText,
                                        .divider = {111, 174, 158}};

struct FastDeskLayer::Cell : ClubRoomCell {
  Button& join = add<Button>(at(736, 52).tagged(BT_JOIN), "fast_desk_bt_jion",
                             [this] { above<FastDeskLayer>()->onJoinBattleRoom(row_.wKindID, row_.dwMappedNum); });
  Cell() : ClubRoomCell(OnLacquer) {}
  // This hides the base's fill() and does not override it: a call through a ClubRoomCell reference
  // would leave the join button as it was.
  void fill(const ClubRoomRow& row) {
    ClubRoomCell::fill(row);
    join.visible = row.wKindID == ServerManage.nCurGameKind;
  }
};

FastDeskLayer::FastDeskLayer(CTeaHouseFrame& club, uint32_t group, Reply<TH_TableInfo> chosen)
    : Dialog({.frame = "fast_desk_bg_1", .title = "fast_desk_title", .at = {667, 365}}),
      _frameEngine(club),
      m_CurTeaHouseID(group),
      chosen_(std::move(chosen)) {
  frame.add<Label>(at(56, 518, Left), "快速换桌仅支持相同游戏，不同游戏仅供查看。", 22, LightText);
  count_ = &frame.add<Label>(at(frame.width() - 64, 518, Right), "", 24, GoldText).strong();
  rooms_ =
      &frame.add<PagedList<Cell>>(at(frame.width() / 2, 490, Top), Size{OnLacquer.width, 446}, Cell::Height, "fast_desk_none");
  // The list and the count must exist before this line, because the view's events write to both.
  _frameEngine.setViewFrame(this);
  updateSelectRooms();
}

void FastDeskLayer::updateSelectRooms() {
  // Without a current table number fastDeskRows() gets a null list, so it has to accept one.
  auto* tables = ServerManage.dwCurMappedNum ? _frameEngine.getBattleTableList(m_CurTeaHouseID) : nullptr;
  rooms_->update(fastDeskRows(tables, ServerManage.nCurGameKind, GlobalUserItem.dwGameID));
  // Counts just the rows that show a join button: of seven rows with four of the current game, the
  // text says 4.
  count_->text = "可加入: " + std::to_string(std::ranges::count(rooms_->items, ServerManage.nCurGameKind, &ClubRoomRow::wKindID));
}

void FastDeskLayer::onEventBattleUserUpdate(uint32_t room, const TH_TableParam&) {
  auto* table = _frameEngine.findTable(m_CurTeaHouseID, room);
  // A player's coming or going can change whether the table belongs in the list. Then the list and
  // the count are made anew; otherwise one row is enough.
  if (table && entersOrLeaves(rooms_->items, ClubRoomRow(*table))) return updateSelectRooms();
  redrawRoom(*rooms_, table);
}

void FastDeskLayer::onEventBattleTableParam(uint32_t room, const TH_TableParamEX&) {
  redrawRoom(*rooms_, _frameEngine.findTable(m_CurTeaHouseID, room));
}

void FastDeskLayer::onJoinBattleRoom(uint16_t kind, uint32_t room) {
  // The row holds a copy, so the table is looked up again by number and game. If it is gone, or
  // close() returns false, chosen_ is not called.
  if (auto* table = _frameEngine.findTable(m_CurTeaHouseID, room, kind); table && close()) chosen_(*table);
}
