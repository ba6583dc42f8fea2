/*
 * Finds one club by a typed number and offers a button to apply to it. The number passes from the
 * field through onSeachTeaHouse() to club_, and the result is drawn by onUpdateCurTeaHouse(),
 * which fills the row and rewords the hint. A number that cannot be sent is answered on the spot
 * through that same function with an empty list, so both outcomes look alike to the player.
 */
#include "plaza/club/view/CTeaHouseJoinDlg.h"

#include "client/Text.h"
#include "floor/base/Number.h"
#include "floor/widget/Button.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/Fields.h"

static constexpr double Width = 760, HintAlone = 165, HintUnderRow = 112;
static constexpr Column Columns[] = {{"茶馆名字", 130}, {"茶馆ID", 340}, {"成员", 500}, {"", 670}};
static constexpr char EnterNumber[] = "请输入查找茶馆ID！";

struct CTeaHouseJoinDlg::Found : TableRow {
  Found(CTeaHouse& club, const tagIMGroupProperty& found) : TableRow(88) {
    size = {Width, 88};
    auto& name = cell(Columns[0], 24, StrongInk).strong();
    name.text = cutToWidth(found.szGroupName, 200, 24);
    cell(Columns[1]).text = std::to_string(found.dwGroupID);
    cell(Columns[2]).text = "-/-";
    // The number is copied into the handler because the found record is only borrowed from the
    // caller.
    add<Button>(in(Columns[3]).tagged(BT_JOIN), "club/bt_apply", [&club, id = found.dwGroupID] { club.onJoinTeaHouse(id); });
  }
};

static Label& addTips(LabelRow& hint) {
  hint.put<Sprite>("club/emblem");
  return hint.label(EnterNumber, 28, Ink);
}

CTeaHouseJoinDlg::CTeaHouseJoinDlg(CTeaHouse& club)
    : Dialog({.frame = "club/panel_join", .title = "club/title_join", .entrance = Entrance::Slide}),
      club_(club),
      number_(addInput(frame, at(440, 394).tagged(EDIT_ID), {.frame = {360, 64}, .limit = 10, .keys = TextField::Number})),
      row_(frame.add<Node>(at(430, 234))),
      hint_(frame.add<LabelRow>(at(430, HintAlone), 24)),
      tips_(addTips(hint_)) {
  frame.add<Label>(at(256, 394, Right), "茶馆ID：", 28, CaptionInk);
  frame.add<Button>(at(672, 394).tagged(BT_SEARCH), "ui/round_search", [this] { onSeachTeaHouse(); });
  number_.returned = [this] { onSeachTeaHouse(); };
  frame.add<ColumnHeads>(at(430, 312), Width, Columns);
}

void CTeaHouseJoinDlg::onSeachTeaHouse() {
  if (number_.text.empty()) return showToast(this, EnterNumber);
  // Ten digits fit the field but not always the type: 4294967295 is sent, 4294967296 is treated as
  // not found.
  auto group = asNumber<uint32_t>(number_.text);
  if (!group) return onUpdateCurTeaHouse({});  // no club has a number that large
  club_.onSeachTeaHouse(*group);
}

void CTeaHouseJoinDlg::onUpdateCurTeaHouse(const std::vector<tagIMGroupProperty>& found) {
  // The old row goes first, so that a failed search leaves no button for the club found before.
  row_.clear();
  if (!found.empty()) row_.add<Found>(at(0, 0), club_, found[0]);
  hint_.pos.y = found.empty() ? HintAlone : HintUnderRow;
  tips_.text = found.empty() ? "未找到匹配的茶馆！" : "当前已为您找到符合的茶馆！";
}
