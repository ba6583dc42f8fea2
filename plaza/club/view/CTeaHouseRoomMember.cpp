/*
 * Shows one club table with its seated players and lets the viewer invite friends or join. The
 * constructor writes the terms that stay fixed, while updateBattleInfo() fills in what changes:
 * players, head count and state. It also stores the row in m_MemberList, from which both buttons
 * read, so a newer row must belong to the same table.
 */
#include "plaza/club/view/CTeaHouseRoomMember.h"

#include "client/Text.h"
#include "floor/widget/Button.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/media/view/HeadImage.h"
#include "plaza/share/view/InviteChatLayer.h"

static constexpr double PlayerWidth = 188;
static constexpr Size Players{755, 210};
// Indexed directly by ClubRoomRow::state(), so the order and number of these texts must match its
// values.
static constexpr std::array Tips{"房间已开始，正在游戏中。", "房间已满员，无法加入。", "游戏尚未开始，可以加入。"};  // by state

struct CTeaHouseRoomMember::Player : Node {
  using Item = tagTableUserItem;
  HeadImage& head = add<HeadImage>(at(PlayerWidth / 2, 140), HeadOwner{}, 80);
  Label& name = add<Label>(at(PlayerWidth / 2, 68), "", 24, StrongInk).strong();
  Label& id = add<Label>(at(PlayerWidth / 2, 36), "", 20, CaptionInk);

  void fill(const Item& user) {
    head.show(user);
    name.text = cutToWidth(user.szNickName, 180, 24);
    fitWidth(name, 180);
    id.text = std::to_string(user.dwGameID);
  }
};

CTeaHouseRoomMember::CTeaHouseRoomMember(CTeaHouse& club, const ClubRoomRow& row)
    : Dialog({.frame = "teahouse2_panel_room", .title = "teahouse2_title_roomdetail", .entrance = Entrance::Grow}) {
  double middle = frame.width() / 2;
  frame.add<Label>(at(56, 466, Left), "房号:" + std::to_string(row.dwMappedNum), 26, StrongInk).strong();
  frame.add<Label>(at(252, 466, Left), "类型:" + row.type(), 26, Ink);
  fitWidth(frame.add<Label>(at(444, 466, Left), "底分:" + std::to_string(row.lBaseScore), 26, Ink), 200);
  count_ = &frame.add<Label>(at(frame.width() - 56, 466, Right), "", 26, Ink);
  frame.add<Sprite>(at(middle, 322), Picture("bg_teahouse_def_3"), Size{Players.w + 8, Players.h + 8}, PlateCaps);
  nobody_ = &frame.add<Label>(at(middle, 322), "还没有人入座", 26, HintInk);
  players_ = &frame.add<List<Player>>(at(middle, 322), Players, PlayerWidth, Scroller::Across);
  tip_ = &frame.add<Label>(at(middle, 178), "", 26, Ink);
  frame.add<Button>(at(middle - 190, 92).tagged(BT_SHARE), "teahouse2_bt_invite", [this] { share(); });
  frame.add<Button>(at(middle + 190, 92).tagged(BT_JOIN), "teahouse2_bt_join", [this, &club] {
    // The join goes out only if close() succeeds, and it uses the kind and room of the latest row.
    if (close()) club.onJoinBattle(m_MemberList.wKindID, room());
  });
  // Has to come last: it writes through players_, nobody_, count_ and tip_, which are set only by
  // the lines above.
  updateBattleInfo(row);
}

void CTeaHouseRoomMember::updateBattleInfo(const ClubRoomRow& row) {
  m_MemberList = row;
  double needed = PlayerWidth * double(row.tableUserList.size());
  // Two players need 376 and get it, so they sit in the middle. Four need 752 and still fit; five
  // need 940, are held to 755 and have to be scrolled. An empty table keeps the width of one
  // player.
  players_->size.w = std::clamp(needed, PlayerWidth, Players.w);  // a list no wider than its players stays centred
  players_->update(row.tableUserList);
  nobody_->visible = row.tableUserList.empty();
  count_->text = "人数:" + std::to_string(row.tableUserList.size()) + "/" + std::to_string(row.wPlayerCount);
  tip_->text = Tips[row.state()];
}

void CTeaHouseRoomMember::share() {
  auto& row = m_MemberList;
  inviteFriends(*this, Invitation::to(row), ShareMessage(row.wKindID));
}
