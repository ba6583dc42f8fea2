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

void switchOnAllBenefits(Evening& evening) {
  df::LuckyRollSupport = df::RedeemCodeSupport = df::RankSupport = true;
  if (openProfile(evening)) goBack(evening, df::SCENE_GAMELIST);  // the home page is made anew, with the leaderboards' button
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
         fill(evening, ModifyPassLayer::FIELD_AGAIN, after) && press(evening, "确定", ModifyLayer::BT_CONFIRM);
}

bool changePassword(Evening& evening, const std::string& before, const std::string& after) {
  return press(evening, "修改密码", UserInfoLayer::BT_MODIFY_PASS) && sendPassword(evening, before, after) &&
         evening.reachWords("new-password", "修改密码成功！") && press(evening, "the close button", Dialog::BT_CLOSE);
}

static bool enterCode(Evening& evening, const std::string& phone) {
  return press(evening, "获取验证码", BindPhoneLayer::BT_CODE) && evening.reachWords("phone-code", "119秒") &&
         fill(evening, FIELD_CODE, evening.servers.world.get<PhoneCodes>().sent[phone]);
}

bool bindPhone(Evening& evening, const std::string& phone) {
  return press(evening, "绑定手机", UserInfoLayer::BT_BIND_PHONE) && fill(evening, FIELD_PHONE, phone) &&
         enterCode(evening, phone) && press(evening, "绑定", BindPhoneLayer::BT_BIND) &&
         evening.reachWords("phone-bound", "绑定成功！");
}

bool unbindPhone(Evening& evening) {
  return press(evening, "绑定手机", UserInfoLayer::BT_BIND_PHONE) &&
         enterCode(evening, GlobalUserItem.szBindMobilePhone.value_or("")) &&
         press(evening, "解除绑定", BindPhoneLayer::BT_UNBIND) && evening.reachWords("phone-unbound", "尚未进行手机绑定") &&
         press(evening, "the close button", Dialog::BT_CLOSE);
}

// ---- Benefits

bool claimSubsidy(Evening& evening) {
  return press(evening, "领取补助", BaseEnsureLayer::BT_GET) && evening.reachWords("subsidy-claimed", "领取成功！");
}
bool spinWheel(Evening& evening) { return press(evening, "抽奖", LuckyRollLayer::BT_DRAW) && confirm(evening, "wheel-prize"); }
bool checkIn(Evening& evening) { return press(evening, "签到", CheckInPanel::BT_SIGNIN) && confirm(evening, "checked-in"); }

bool sendCard(Evening& evening, int number) {
  return fill(evening, RedeemCodeLayer::FIELD_CARD, std::to_string(number)) &&
         fill(evening, RedeemCodeLayer::FIELD_PASSWORD, Benefits::CardPassword) &&
         press(evening, "确定", RedeemCodeLayer::BT_CONFIRM);
}

bool redeemCard(Evening& evening, int number) {
  return sendCard(evening, number) && evening.reachWords("card-redeemed", "实卡充值成功。如遇网络延迟，请稍后重新查询！");
}
