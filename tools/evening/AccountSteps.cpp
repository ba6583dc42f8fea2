#include "tools/evening/AccountSteps.h"

#include "plaza/benefit/view/BaseEnsureLayer.h"
#include "plaza/benefit/view/BenefitLayer.h"
#include "plaza/benefit/view/LuckyRollLayer.h"
#include "plaza/benefit/view/RedeemCodeLayer.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/profile/view/BindPhoneLayer.h"
#include "plaza/profile/view/ModifyLayers.h"
#include "plaza/profile/view/UserInfoLayer.h"
#include "practice/world/Benefits.h"
#include "practice/world/PhoneCodes.h"

static bool tap(Evening& evening, const std::string& what, int tag) {
  bool there = evening.touch(what, evening.run.tap(tag));
  evening.run.pass(.5);  // a dialog may slide
  return there;
}

static bool fill(Evening& evening, int tag, const std::string& text) {
  return evening.touch("a field", fillField(evening.run, tag, text));
}

static bool reads(Evening& evening, const std::string& place, std::string_view words) {
  return evening.reach(place, [&] { return evening.run.sees(words); });
}

static bool confirms(Evening& evening, const std::string& place) {
  bool done = reads(evening, place, "确定") && evening.run.tap("确定");
  evening.run.pass(.5);
  return done;
}

void switchOnAllBenefits(Evening& evening) {
  df::LuckyRollSupport = df::RedeemCodeSupport = df::RankSupport = true;
  if (openProfile(evening)) goBack(evening, df::SCENE_GAMELIST);  // the home page is made anew, with the leaderboards' button
}

bool goBack(Evening& evening, int page) {
  evening.run.stage.keyBack();
  return evening.touch("the way back", evening.run.until([&] { return evening.shows(page); }));
}

bool openProfile(Evening& evening) { return openPage(evening, GameListLayer::BT_USER, "profile", df::SCENE_USERINFO); }
bool openBenefits(Evening& evening) { return openPage(evening, GameListLayer::BT_FULI, "benefits", df::SCENE_BENEFIT); }
bool openLeaderboards(Evening& evening) { return openPage(evening, GameListLayer::BT_RANK, "leaderboards", df::SCENE_RANK); }
bool openSubsidy(Evening& evening) { return openPage(evening, BenefitLayer::BT_DIBAO, "subsidy", df::SCENE_BASEENSURE); }
bool openWheel(Evening& evening) { return openPage(evening, BenefitLayer::BT_LUCKYROLL, "wheel", df::SCENE_LUCKY_ROLL); }
bool openCardPage(Evening& evening) { return openPage(evening, BenefitLayer::BT_CARD, "card", df::SCENE_REDEEM_CODE); }

// ---- Profile

bool sendPassword(Evening& evening, const std::string& before, const std::string& after) {
  return fill(evening, ModifyPassLayer::FIELD_OLD, before) && fill(evening, ModifyPassLayer::FIELD_NEW, after) &&
         fill(evening, ModifyPassLayer::FIELD_AGAIN, after) && tap(evening, "确定", ModifyLayer::BT_CONFIRM);
}

bool changePassword(Evening& evening, const std::string& before, const std::string& after) {
  return tap(evening, "修改密码", UserInfoLayer::BT_MODIFY_PASS) && sendPassword(evening, before, after) &&
         reads(evening, "new-password", "修改密码成功！") && tap(evening, "the close button", Dialog::BT_CLOSE);
}

static bool enterCode(Evening& evening, const std::string& phone) {
  return tap(evening, "获取验证码", BindPhoneLayer::BT_CODE) && reads(evening, "phone-code", "119秒") &&
         fill(evening, FIELD_CODE, evening.servers.world.get<PhoneCodes>().sent[phone]);
}

bool bindPhone(Evening& evening, const std::string& phone) {
  return tap(evening, "绑定手机", UserInfoLayer::BT_BIND_PHONE) && fill(evening, FIELD_PHONE, phone) &&
         enterCode(evening, phone) && tap(evening, "绑定", BindPhoneLayer::BT_BIND) &&
         reads(evening, "phone-bound", "绑定成功！");
}

bool unbindPhone(Evening& evening) {
  return tap(evening, "绑定手机", UserInfoLayer::BT_BIND_PHONE) &&
         enterCode(evening, GlobalUserItem.szBindMobilePhone.value_or("")) &&
         tap(evening, "解除绑定", BindPhoneLayer::BT_UNBIND) && reads(evening, "phone-unbound", "尚未进行手机绑定") &&
         tap(evening, "the close button", Dialog::BT_CLOSE);
}

// ---- Benefits

bool claimSubsidy(Evening& evening) {
  return tap(evening, "领取补助", BaseEnsureLayer::BT_GET) && reads(evening, "subsidy-claimed", "领取成功！");
}
bool spinWheel(Evening& evening) { return tap(evening, "抽奖", LuckyRollLayer::BT_DRAW) && confirms(evening, "wheel-prize"); }
bool checkIn(Evening& evening) { return tap(evening, "签到", CheckInPanel::BT_SIGNIN) && confirms(evening, "checked-in"); }

bool sendCard(Evening& evening, int number) {
  return fill(evening, RedeemCodeLayer::FIELD_CARD, std::to_string(number)) &&
         fill(evening, RedeemCodeLayer::FIELD_PASSWORD, Benefits::CardPassword) &&
         tap(evening, "确定", RedeemCodeLayer::BT_CONFIRM);
}

bool redeemCard(Evening& evening, int number) {
  return sendCard(evening, number) && reads(evening, "card-redeemed", "实卡充值成功。如遇网络延迟，请稍后重新查询！");
}
