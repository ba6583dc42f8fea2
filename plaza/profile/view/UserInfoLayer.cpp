#include "plaza/profile/view/UserInfoLayer.h"

#include "client/Profile.h"
#include "client/Text.h"
#include "floor/widget/Toast.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/profile/view/BindPhoneLayer.h"
#include "plaza/profile/view/ModifyLayers.h"
#include "plaza/user/GlobalUserItem.h"

namespace {

constexpr Strip Badges{"ui/growth", {42, 42}, '1'};
constexpr int Lines = 8, MostBadges = 20;
struct Side {
  double caption, value;
};
constexpr Side First{384, 528}, Second{752, 836};

constexpr double lineY(int line) { return 573 - 70 * line; }

Place captioned(Node& page, int line, Side side, const std::string& caption) {  // where the value goes
  page.add<Sprite>(at(side.caption, lineY(line), Left), "profile/word_" + caption);
  return at(side.value, lineY(line), Left);
}

Label& addText(Node& page, Place place, const std::string& text) {
  return page.add<Label>(place, cutToWidth(text, 175, 26), 26, StrongInk).strong();
}

void addAmount(Node& page, Place place, const char* icon, Wealth kind) {
  page.add<Sprite>(place, icon);
  showWealth(page.add<Label>(at(place.pos + Point{52, 0}, Left), "", 26, StrongInk).strong(), kind);
}

const char* genderText(uint8_t gender) {
  return gender == df::GENDER_FEMALE ? "女" : gender == df::GENDER_MANKIND ? "男" : "保密";
}

}  // namespace

UserInfoLayer::UserInfoLayer(ClientScene& scene) : scene_(scene) {
  addPageHead(*this, "ui/title_user", BT_BACK, [this] { scene_.onKeyBack(); });
  add<Sprite>(at(667, 332), "profile/panel");
  head_ = &add<HeadImage>(at(200, 490), GlobalUserItem, 204);
  if (auto badge = HeadService::getMemberRes(GlobalUserItem.cbMemberOrder); !badge.empty()) add<Sprite>(at(288, 406), badge);
  addSheet();
  addShopButtons();
  if (appdf.HUAWEI_SDK)  // the market's build edits nothing, so the egret fills the buttons' column
    add<Sprite>(at(200, 206), "ui/egret_boat").scale = {.66, .66};
  else
    addEditButtons();
}

void UserInfoLayer::addSheet() {
  auto& user = GlobalUserItem;
  add<Sprite>(at(816, 329), "ui/well", Size{928, 570}, PlateCaps);
  for (int line = 1; line < Lines; ++line) add<Fill>(at(816, lineY(line) + 35), PaperRule, Size{872, 2}).opacity = 150;
  addText(*this, captioned(*this, 0, First, "id"), std::to_string(user.dwGameID));
  addText(*this, captioned(*this, 0, Second, "account"), user.szAccount);
  addText(*this, captioned(*this, 1, First, "nickname"), user.szNickName);
  gender_ = &addText(*this, captioned(*this, 1, Second, "gender"), genderText(user.cbGender));
  level_ = &addText(*this, captioned(*this, 2, First, "level"), df::getLevelDescribe(user.lUserScore));
  add<Digits>(captioned(*this, 2, Second, "experience"), Badges, df::getExpImgDescribe(user.dwExperience, MostBadges));
  addText(*this, captioned(*this, 3, First, "member"), df::getMemberDescribe(user.cbMemberOrder));
  addAmount(*this, captioned(*this, 4, First, "diamonds"), "profile/icon_diamond", Wealth::Diamonds);
  addAmount(*this, captioned(*this, 5, First, "medals"), "profile/icon_medal", Wealth::Medals);
  addAmount(*this, captioned(*this, 6, First, "coins"), "profile/icon_coin", Wealth::Coins);
  addAmount(*this, captioned(*this, 7, First, "bank"), "profile/icon_coin", Wealth::Bank);
}

void UserInfoLayer::addShopButtons() {
  auto toShop = [this](int line, int tag, const char* picture, ShopTab tab) {
    add<Button>(at(1168, lineY(line)).tagged(tag), picture, [this, tab] { scene_.onChangeView(SCENE_SHOP, {tab}); });
  };
  toShop(3, BT_BEVIP, "profile/bt_join", ShopTab::Diamonds);
  toShop(4, BT_RECHARGE, "profile/bt_recharge", ShopTab::Diamonds);
  toShop(7, BT_BANK, "profile/bt_bank", ShopTab::Bank);
}

void UserInfoLayer::addEditButtons() {
  add<Button>(at(200, 322).tagged(BT_MODIFY_FACE), "profile/bt_face",
              [this] { onPopLayer<ModifyFaceLayer>("暂不支持第三方登录修改头像！"); });
  add<Button>(at(200, 244).tagged(BT_MODIFY_PASS), "profile/bt_password",
              [this] { onPopLayer<ModifyPassLayer>("暂不支持第三方登录修改密码！"); });
  add<Button>(at(200, 166).tagged(BT_MODIFY_INFO), "profile/bt_info", [this] { onPopLayer<ModifyInfoLayer>(); });
  add<Button>(at(200, 88).tagged(BT_BIND_PHONE), "profile/bt_phone",
              [this] { add<BindPhoneLayer>().style.back = BackKey::ToPage; });
  add<Button>(at(984, lineY(3)).tagged(BT_VIPRIGHT), "profile/bt_rights", nullptr);  // no page lists the rights
}

template <class EditDialog>
void UserInfoLayer::onPopLayer(const char* refusalForOtherAccounts) {
  if (refusalForOtherAccounts && GlobalUserItem.nPlatform != df::ACCOUNT_TYPE_SELF)
    return showToast(this, refusalForOtherAccounts);
  add<EditDialog>().onUpdateUserInfo = bind([this] { onUpdateUserInfo(); });
}

void UserInfoLayer::onSocreUpdate() { level_->text = df::getLevelDescribe(GlobalUserItem.lUserScore); }

void UserInfoLayer::onUpdateUserInfo() {
  head_->show(GlobalUserItem);
  gender_->text = genderText(GlobalUserItem.cbGender);
}

static const bool known = ClientScene::registerPage<UserInfoLayer>(SCENE_USERINFO);
