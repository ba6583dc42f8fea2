/*
 * Collects a club's settings for founding a club or changing one. chosen_ is the shared state: a
 * subclass fills it, showChoices() builds radio rows that write back into it, and checked() adds
 * the introduction and returns a copy. The confirm button calls the subclass's onOperateConfirm(),
 * which hands that copy to CTeaHouse.
 */
#include "plaza/club/view/ClubForm.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Toast.h"
#include "plaza/account/FormRules.h"
#include "plaza/club/view/ClubStyles.h"
#include "plaza/kit/Fields.h"
#include "plaza/kit/Tints.h"

static constexpr double CaptionsEnd = 224, FieldWidth = 560;
static constexpr int LongestName = 31, LongestIntroduction = 128;  // as the servers count: a Chinese character is 2

static void addCaption(Node& parent, double y, const char* caption) {
  parent.add<Label>(at(CaptionsEnd, y, Right), caption, 28, CaptionInk);
}

ClubForm::ClubForm(const char* title)
    : Dialog(clubDialog(title, "club/panel_form")),
      introduction_(addTextArea(frame, at(NamePlace.x, 468, TopLeft).tagged(EDIT_DESC),
                                {.frame = {FieldWidth, 128}, .limit = 50, .points = 24})),
      choices_(frame.add<Node>(at(0, 0))) {
  addCaption(frame, NamePlace.y, "茶馆名字");
  addCaption(frame, 440, "茶馆介绍");
  frame.add<Button>(at(frame.width() / 2, 76).tagged(BT_CONFIRM), "bt_query_confirm", [this] { onOperateConfirm(); });
}

void ClubForm::showChoices(const TeaHouseOption& option) {
  constexpr int MembersMay = df::GROUP_BATTLE_MASK_GYKF;
  // The choices have a node of their own, so they can be rebuilt for new options without touching
  // the text fields.
  choices_.clear();
  // Any mask other than MembersMay is shown as the second choice, yet chosen_ keeps the original
  // mask until the player taps one. Merely opening and confirming the form does not alter it.
  addChoices(298, "创建房间", {{"馆员可创建", MembersMay}, {"馆员不可创建", 0}},
             chosen_.battleMask == MembersMay ? MembersMay : 0, chosen_.battleMask);
  addChoices(232, "支付类型", {{"馆主支付", df::PAY_TYPE_OWNER, option.byOwner}, {"AA支付", df::PAY_TYPE_USER, option.byUser}},
             chosen_.payType, chosen_.payType);
  addChoices(
      166, "支付房费",
      {{"钻石支付", df::CURRENCY_KIND_INGOT, option.byDiamond}, {"房卡支付", df::CURRENCY_KIND_ROOMCARD, option.byRoomCard}},
      chosen_.currencyKind, chosen_.currencyKind);
}

// `shown` picks the radio to mark and `value` receives later taps. `value` is held by reference,
// so it must live as long as the radios; the callers pass fields of chosen_.
void ClubForm::addChoices(double y, const char* caption, std::vector<Offer> offers, int shown, int& value) {
  // Must precede both the captions and the copy in the handler, because a radio's number indexes
  // the filtered list. If payment by the owner is not allowed, number 0 is the shared payment.
  std::erase_if(offers, [](auto& offer) { return !offer.allowed; });
  std::vector<std::string> captions;
  for (auto& offer : offers) captions.push_back(offer.caption);
  addCaption(choices_, y, caption);
  auto& radios =
      addRadios(choices_, {NamePlace.x, y}, captions, 280, [offers, &value](int n) { value = offers[std::size_t(n)].value; });
  radios.chosen = int(std::ranges::find(offers, shown, &Offer::value) - offers.begin());  // past the last: none is marked
}

std::optional<ClubSettings> ClubForm::checked() {
  // chosen_ takes the stripped text even when it proves too long; the next attempt overwrites it.
  chosen_.introduction = withoutSpaces(introduction_.text);
  if (funex::gbkTextLen(chosen_.introduction) <= LongestIntroduction) return chosen_;
  showToast(this, "描述最多50个字符！");
  return std::nullopt;
}

// ---- Founding

CTeaHouseCreateDlg::CTeaHouseCreateDlg(CTeaHouse& club)
    : ClubForm("club/title_create"),
      club_(club),
      name_(addInput(frame, at(NamePlace, Left).tagged(EDIT_NAME),
                     {.frame = {FieldWidth, 64}, .hint = "请输入茶馆名字，7个字内，创建后无法修改", .limit = 7, .points = 24})) {
  name_.returned = [this] { introduction_.focus(); };
  setCreateOption(club_.m_TeaHouseOption);
}

void CTeaHouseCreateDlg::setCreateOption(const TeaHouseOption& option) {
  chosen_.battleMask = df::GROUP_BATTLE_MASK_GYKF;
  // Payment by the owner is preferred, and diamonds likewise below. If neither offer of a pair is
  // allowed, chosen_ keeps its default and that row has no radios.
  if (option.byOwner || option.byUser) chosen_.payType = option.byOwner ? df::PAY_TYPE_OWNER : df::PAY_TYPE_USER;
  if (option.byDiamond || option.byRoomCard)
    chosen_.currencyKind = option.byDiamond ? df::CURRENCY_KIND_INGOT : df::CURRENCY_KIND_ROOMCARD;
  showChoices(option);
}

void CTeaHouseCreateDlg::onOperateConfirm() {
  // The introduction is checked before the name, so if both are wrong only its toast appears.
  auto settings = checked();
  if (!settings) return;
  auto name = withoutSpaces(name_.text);
  int length = funex::gbkTextLen(name);
  // The length is taken after stripping, so a name of nothing but spaces counts as 0 and is
  // refused.
  if (length < 1 || length > LongestName) return showToast(this, "馆名为1~7个字符！");
  club_.onCreateTeaHouse(name, *settings);
}

// ---- Changing

CTeaHouseModifyDlg::CTeaHouseModifyDlg(CTeaHouse& club) : ClubForm("club/title_modify"), club_(club) {
  frame.add<Button>(at(132, 76).tagged(BT_DISSOLVE), "club/bt_dissolve", [this] { club_.showDeleteGroupDlg(); });
  // With no club entered, the form has neither a name nor choices.
  if (auto* entered = club_.getCurTeaHouse()) setCurInfo(*entered);
}

// Adds new labels at each call, so a second call on the same dialog would lay them over the first.
void CTeaHouseModifyDlg::setCurInfo(const tagIMGroupItem& now) {
  fitWidth(frame.add<Label>(at(NamePlace + Point{6, 0}, Left), now.GroupProperty.szGroupName, 28, StrongInk).strong(),
           FieldWidth);
  frame.add<Label>(at(NamePlace + Point{6, -36}, Left), "注：茶馆名字创建后无法修改", 20, Tint::Cinnabar);
  introduction_.text = now.GroupProperty.szGroupIntroduce;
  auto& rule = now.GroupBattleRule;
  // The introduction stays empty here because checked() reads it from the field set above.
  chosen_ = {{}, rule.cbPayType, rule.cbCurrencyKind, rule.cbBattleMask};
  showChoices(club_.m_TeaHouseOption);
}

void CTeaHouseModifyDlg::onOperateConfirm() {
  if (auto settings = checked()) club_.modifyTeaHouseInfo(*settings);
}
