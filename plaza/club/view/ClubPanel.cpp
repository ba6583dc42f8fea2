/*
 * Shows the facts of a club as captioned lines, with three buttons for its owner. The constructor
 * places the labels with placeholders, and show() may then be called again and again to refill
 * them. share() takes the entered club from club_ afresh and does not rely on what show() last
 * displayed.
 */
#include "plaza/club/view/ClubPanel.h"

#include "client/Profile.h"
#include "client/Text.h"
#include "client/df.h"
#include "floor/widget/Button.h"
#include "floor/widget/Toast.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/share/ShareHelp.h"

// Listed in the order of the LB_INDEX_HOUSE constants, by which captions and values are addressed;
// a new line must be added to both at the same position.
static constexpr std::array Captions{"馆名：", "ID：", "馆主：", "成员：", "房卡：", "支付：", "房间：", "介绍："};
static constexpr double lineY(std::size_t line) { return 506 - 45. * double(line); }

ClubPanel::ClubPanel(CTeaHouse& club) : Sprite("teahouse_panel_info"), club_(club) {
  for (std::size_t line = 0; line < Lines; ++line)
    captions_[line] = &add<Label>(at(46, lineY(line), Left), Captions[line], 24, CaptionInk);
  // Stops short of the introduction, which gets a wrapped box of its own below. This relies on its
  // being the last line.
  for (std::size_t line = 0; line < LB_INDEX_HOUSE_DESC; ++line)
    values_[line] = &add<Label>(at(0, lineY(line), Left), "--", LB_SIZE, StrongInk).strong();
  add<Sprite>(at(202, 106), Picture("bg_teahouse_def_3"), Size{340, 128}, PlateCaps);
  values_[LB_INDEX_HOUSE_DESC] = &add<Label>(at(202, 103), "--", 19, Ink).boxed({306, 108}, TopLeft);

  // The owner's buttons share one parent, so a single flag in show() hides or reveals them
  // together.
  tools_ = &add<Node>(at(0, 0, BottomLeft));
  tools_->add<Button>(at(344, lineY(LB_INDEX_HOUSE_NAME)).tagged(BT_SHARE), "bt_teahouse_share", [this] { share(); });
  tools_->add<Button>(at(344, lineY(LB_INDEX_HOUSE_WEALTH)).tagged(BT_ADD), "bt_teahouse_add",
                      [this] { club_.showCalculateDlg(); });
  tools_->add<Button>(at(344, lineY(LB_INDEX_HOUSE_DESC) + 4).tagged(BT_DESC_EDIT), "bt_teahouse_edit",
                      [this] { club_.showModifyDlg(); });
}

void ClubPanel::show(const tagIMGroupItem& club, bool owner) {
  auto& property = club.GroupProperty;
  auto& rule = club.GroupBattleRule;
  auto wealth = clubWealth(club);
  tools_->visible = owner;
  // A club without a wealth value gets a neutral caption, as no currency can be named for it.
  captions_[LB_INDEX_HOUSE_WEALTH]->text = !wealth                                          ? "财富："
                                           : rule.cbCurrencyKind == df::CURRENCY_KIND_INGOT ? "钻石："
                                                                                            : "房卡：";
  values_[LB_INDEX_HOUSE_NAME]->text = textOr(property.szGroupName, "--");
  values_[LB_INDEX_HOUSE_ID]->text = std::to_string(property.dwGroupID);
  values_[LB_INDEX_HOUSE_ORDER]->text = cutToWidth(property.szCreaterNickName, owner ? 160 : 220, LB_SIZE);
  values_[LB_INDEX_HOUSE_USERCOUNT]->text = memberCount(property);
  // The amount is for the owner only; a member sees dashes. Testing `wealth` also guards the
  // dereference.
  values_[LB_INDEX_HOUSE_WEALTH]->text = owner && wealth ? std::to_string(*wealth) : "--";
  values_[LB_INDEX_HOUSE_PAYMODE]->text = rule.cbPayType == df::PAY_TYPE_OWNER  ? "馆主支付"
                                          : rule.cbPayType == df::PAY_TYPE_USER ? "AA支付"
                                                                                : "未知";
  values_[LB_INDEX_HOUSE_ROOMRULE]->text = rule.cbBattleMask == df::GROUP_BATTLE_MASK_GYKF ? "馆员可创建" : "馆员不可创建";
  values_[LB_INDEX_HOUSE_DESC]->text = textOr(property.szGroupIntroduce, "--");
  // Comes after the texts are set, because fitting depends on them. An owner's values start at 120
  // and end by 314, short of the buttons at 344; a member has no buttons, so his may run to 364.
  for (std::size_t line = 0; line < LB_INDEX_HOUSE_DESC; ++line) {
    values_[line]->pos.x = owner ? 120 : 132;
    fitWidth(*values_[line], owner ? 194 : 232);
  }
}

void ClubPanel::share() {
  auto* club = club_.getCurTeaHouse();
  // Without an entered club or a link to share, the tap does nothing, and the Windows notice below
  // does not appear either.
  if (!club || df::URL_TEAHOUSE_SHARE.empty()) return;
  if (appdf.platform == Platform::Windows) return showToast(&club_, "windows不支持分享", 2);
  auto& property = club->GroupProperty;
  auto id = std::to_string(property.dwGroupID);
  // The link carries both the club and the station: club 1234 on station 5 ends in
  // "?GroupID=1234&StationID=5".
  ShareHelp::shareUrlByWeChat(
      {"茶馆招募令", "馆名：" + property.szGroupName + "\nID：" + id + "\n馆主：" + property.szCreaterNickName,
       df::URL_TEAHOUSE_SHARE + "?GroupID=" + id + "&StationID=" + std::to_string(appdf.STATION_ID), "General/tea_share_icon"});
}
