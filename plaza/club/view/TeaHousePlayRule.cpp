/*
 * Shows a club's presets as rows and gives the owner the buttons to change them. The constructor
 * builds the frame and then calls setBattleConfig() and updateAutoBtn() itself for the first
 * contents; both are also the ClubNews callbacks for later changes. The buttons pass their
 * requests to club_ and leave the list alone, which is refilled when setBattleConfig() runs.
 */
#include "plaza/club/view/TeaHousePlayRule.h"

#include "client/GameListInfo.h"
#include "floor/widget/Toast.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/club/view/ClubStyles.h"

static constexpr Size RowSize{1020, 124};

struct TeaHousePlayRule::Row : Node {
  using Item = PresetRow;
  Sprite& paper = add<Sprite>(at(RowSize.w / 2, RowSize.h / 2), Picture("ui/row"), RowSize, PlateCaps);
  Sprite& icon = add<Sprite>(at(64, 63), Picture(), Size{88, 88});
  Label& name = add<Label>(at(126, 88, Left), "", 28, StrongInk).strong();
  Label& type = add<Label>(at(330, 88, Left), "", 24, CaptionInk);
  Label& score = add<Label>(at(450, 88, Left), "", 24, CaptionInk);
  Label& special = add<Label>(at(126, 42, Left), "", 20, Ink).boxed({870, 60}, Left);
  PresetRow preset;

  void fill(const PresetRow& row) {
    // The owner's buttons read this copy when tapped, so they act on the preset that the row shows
    // at that moment.
    preset = row;
    icon.picture = GameListInfo.getIconPath(row.config.wKindID);
    name.text = row.name;
    fitWidth(name, 190);
    type.text = row.type;
    score.text = std::to_string(row.config.lBaseScore) + "底分";
    special.text = row.special;
  }
};

TeaHousePlayRule::TeaHousePlayRule(CTeaHouse& club, bool owner)
    : Dialog(clubDialog("title_teahouse_playrule")), club_(club), m_bOwner(owner) {
  double middle = frame.width() / 2;
  tip_ = &frame.add<Label>(at(middle, 574), "", 24, CaptionInk);
  presets_ = &frame.add<PagedList<Row>>(at(middle, 548, Top), Size{RowSize.w, 396}, RowSize.h, "flg_teahouse_norule");
  frame.add<Fill>(at(middle, 144), PaperRule, Size{1000, 2});
  set_ = &frame.add<Label>(at(84, 104, Left), "已设：0个", 24, Ink);
  left_ = &frame.add<Label>(at(84, 68, Left), "可设：0个", 24, Ink);
  // The empty argument means that no existing preset is meant; the modify button passes an id in
  // its place.
  add_ = &frame.add<Button>(at(middle, 82).tagged(BT_ADD), "bt_teahouse_addrule", [this] { club_.changePreset({}); });
  // A first state from ownership alone; setBattleConfig() narrows it once the club's limit is
  // known.
  add_->enabled = owner;
  if (owner) {
    // Set before setBattleConfig() fills the list below, so that the first rows get their buttons
    // too.
    presets_->made = [this](Row& row) { addOwnersButtons(row); };
    auto_ = &frame.add<CheckBox>(at(770, 86).tagged(CBT_AUTO), "ui/switch_off", "ui/switch_on",
                                 [this](bool on) { onAutoCreate(on); });
    frame.add<Label>(at(844, 86, Left), "开启自动开房后。如已\n设置玩法且无空房间时，\n将自动创建", 18, Ink)
        .boxed({220, 84}, Left);
  }
  setBattleConfig();
  updateAutoBtn();
}

void TeaHousePlayRule::addOwnersButtons(Row& row) {
  // The text starts at 126 and now ends at 736, which leaves room for the buttons centred at 812
  // and 940.
  row.special.boxed({610, 60}, Left);
  row.add<Button>(at(812, 62).tagged(BT_MODIFY), "bt_teahouse_modrule",
                  [this, &row] { club_.changePreset(row.preset.dwConfigID); });
  row.add<Button>(at(940, 62).tagged(BT_DELETE), "bt_teahouse_delrule",
                  [this, &row] { club_.deleteBattleConfig(row.preset.config.wKindID, row.preset.dwConfigID); });
}

void TeaHousePlayRule::setBattleConfig() {
  presets_->update(presetRows(club_.getBattleConfig()));
  int count = int(presets_->items.size());
  tip_->text = count ? "已设置玩法，茶馆中创建房间将默认仅当前玩法可选！" : "当前尚未设置茶馆玩法，创建约战房间的玩法不限制。";
  auto* option = club_.getCurGroupOption();
  // Without the club's options the limit is unknown, so both counts and the add button stay as
  // they were; the list and the tip are already up to date.
  if (!option) return;
  // With a limit of 5 and 3 presets, 2 more are possible. With a limit of 2 and 3 presets the
  // difference is -1, which becomes 0 and disables the button.
  int possible = std::max(0, option->wMaxBattleConfigCount - count);
  set_->text = "已设：" + std::to_string(count) + "个";
  left_->text = "可设：" + std::to_string(possible) + "个";
  add_->enabled = m_bOwner && possible;
}

void TeaHousePlayRule::updateAutoBtn() {
  // auto_ is null for anyone but the owner, as the constructor makes the switch for him alone.
  if (auto* club = club_.getCurTeaHouse(); club && auto_) auto_->on = club->GroupBattleRule.bAutoCreated;
}

void TeaHousePlayRule::onAutoCreate(bool on) {
  // Switching off is passed on in any case, switching on just when there is a preset to open
  // tables from.
  if (!on || !presets_->items.empty()) return club_.modifyTeaHouseInfoEx(on);
  // Nothing was sent to the club, so the switch goes back to off.
  auto_->on = false;
  showToast(this, "请您先设置茶馆玩法，才可操作自动开房", 2);
}
