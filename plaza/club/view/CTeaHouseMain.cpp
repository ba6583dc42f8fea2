/*
 * Draws two panels of club rows, one for the player's own clubs and one for those he joined, with
 * the buttons that open the club dialogs. setGroupInfo() copies both maps into the lists and then
 * recounts. updateGroupCount() can also run alone when only the limits have changed, since it
 * reads the lists as they stand. A tapped row leads to onEnterTeaHouse() with that club's number.
 */
#include "plaza/club/view/CTeaHouseMain.h"

#include "client/Dialog.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/List.h"
#include "floor/widget/ScrollThumb.h"
#include "plaza/club/view/CTeaHouse.h"

struct CTeaHouseMain::Row : Node {
  using Item = tagIMGroupProperty;
  // These members are created in the order of their declaration, so the paper is added before the
  // texts that lie on it.
  Sprite& paper = add<Sprite>(at(264, 45), Picture("ui/row"), Size{528, 88}, PlateCaps);
  Fill& divider = add<Fill>(at(241, 46), PaperRule, Size{2, 52});
  Label& name = value(26, "teahouse_word_name");
  Label& id = value(262, "teahouse_word_id");
  Label& members = value(396, "teahouse_word_members");

  // Runs inside the member initialisers above, when the labels below its caller do not exist yet.
  // It may therefore use the Node base but none of those labels.
  Label& value(double x, const char* caption) {
    add<Sprite>(at(x - 6, 63, Left), caption);
    return add<Label>(at(x, 31, Left), "", 26, StrongInk).strong();
  }
  void fill(const Item& club) {
    name.text = club.szGroupName;
    id.text = std::to_string(club.dwGroupID);
    members.text = memberCount(club);
    // Fitting comes after the texts are set, as it has to measure the new ones.
    fitWidth(name, 200);
    fitWidth(id, 124);
    fitWidth(members, 116);
  }
};

struct CTeaHouseMain::Panel : Sprite {
  List<Row>& list = add<List<Row>>(at(305, 462, Top), Size{528, 375}, 90);
  Sprite& none = add<Sprite>(at(305, 280));
  Fill& rule = add<Fill>(at(305, 79), PaperRule, Size{512, 2});
  Label& have = add<Label>(at(174, 51), "", 24, Ink);
  Label& left = add<Label>(at(436, 51), "", 24, Ink);

  Panel(CTeaHouse& club, const char* title, const char* nothing) : Sprite("teahouse_panel") {
    addDialogTitle(*this, title);
    list.add<ScrollThumb>(list);
    none.picture = nothing;
    list.tapped = [&club](const tagIMGroupProperty& tapped) { club.onEnterTeaHouse(tapped.dwGroupID); };
  }
  void show(const ClubMap& clubs) {
    list.items.clear();
    // The clubs are copied, so the rows do not depend on the map after this call.
    for (auto& [id, club] : clubs) list.items.push_back(club);
    list.refresh();
    none.visible = clubs.empty();
  }
  // Counts what show() last put in the list, so show() has to come first.
  void count(const std::string& haveCaption, const std::string& leftCaption, int limit) {
    int number = int(list.items.size());
    have.text = haveCaption + std::to_string(number) + "个";
    // Floored at zero for a player above the limit: 12 clubs with a limit of 10 leave 0, not -2.
    left.text = leftCaption + std::to_string(std::max(0, limit - number)) + "个";
  }
};

CTeaHouseMain::CTeaHouseMain(CTeaHouse& club) : club_(club) {
  m_MyHouseList = &add<Panel>(at(352, 362), club, "teahouse_title_own", "flg_teahouse_nocreate");
  m_JoinedHouseList = &add<Panel>(at(982, 362), club, "teahouse_title_joined", "flg_teahouse_nojoin");
  add<Button>(at(56, 56).tagged(BT_HELP), "bt_teahouse_help", [this] { club_.showRuleDlg(); });
  add<Button>(at(352, 56).tagged(BT_CREATE_HOUSE), "bt_teahouse_create", [this] { club_.showCreateDlg(); });
  add<Button>(at(982, 56).tagged(BT_JOIN_HOUSE), "bt_teahouse_join", [this] { club_.showJoinDlg(); });
  add<Button>(at(1278, 56).tagged(BT_MESSAGE), "bt_teahouse_mail", [this] { club_.showMessageDlg(); });
  tip_ = &add<Sprite>(at(1306, 85), "flg_teahouse_tip");
}

void CTeaHouseMain::setGroupInfo(const ClubMap& own, const ClubMap& joined) {
  m_MyHouseList->show(own);
  m_JoinedHouseList->show(joined);
  updateGroupCount();
}

void CTeaHouseMain::updateGroupCount() {
  auto* option = club_.getCurGroupOption();
  // Without an option from the service both limits fall back to the constants, so an empty list
  // reads 0 made and 10 left.
  m_MyHouseList->count("已建：", "可建：", option ? option->wMaxCreateGroupCount : MAX_CREAT_COUNT);
  m_JoinedHouseList->count("已加：", "可加：", option ? option->wMaxJoinGroupCount : MAX_JOIN_COUNT);
}
