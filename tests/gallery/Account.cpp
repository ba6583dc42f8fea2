#include "client/Profile.h"
#include "plaza/benefit/view/RewardDialog.h"
#include "plaza/lobby/SceneTags.h"
#include "practice/world/Benefits.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleServers.h"

namespace {

using Prepare = std::function<void(SampleServers&)>;

template <class Args>
Exhibit page(const char* name, const std::string& file, SceneTag<Args> tag, std::vector<const char*> taps = {},
             Prepare prepare = {}) {
  return {name, "plaza/" + file + ".cpp", [=](Driver& run) {
            auto& scene = sampleLobby(run, Switches::Everything);
            auto& behind = scene.add<SampleServers>();
            if (prepare) prepare(behind);
            scene.onChangeView(tag);
            run.until([&] { return !scene.isWaiting(); });
            for (auto* words : taps) run.tap(words), run.pass(.5);
          }};
}

// ---- Profile

void oldHand(SampleServers&) {
  GlobalUserItem.szNickName = "一蓑烟雨任平生的老船夫";
  GlobalUserItem.cbGender = df::GENDER_MANKIND;
  GlobalUserItem.cbMemberOrder = 9;
  GlobalUserItem.dwExperience = 1026600;
  GlobalUserItem.lUserInsure = 12'800'000;
}

constexpr char Modify[] = "profile/view/ModifyLayers", Bind[] = "profile/view/BindPhoneLayer";
Exhibit profile = page("profile", "profile/view/UserInfoLayer", SCENE_USERINFO, {}, oldHand);
Exhibit ofTheMarket =
    page("profile-market", "profile/view/UserInfoLayer", SCENE_USERINFO, {}, [](auto&) { appdf.HUAWEI_SDK = "2.00"; });
Exhibit face = page("profile-face", Modify, SCENE_USERINFO, {"修改头像"});
Exhibit gender = page("profile-gender", Modify, SCENE_USERINFO, {"修改资料"}, oldHand);
Exhibit password = page("profile-password", Modify, SCENE_USERINFO, {"修改密码"});
Exhibit phone = page("phone-bind", Bind, SCENE_USERINFO, {"绑定手机"});
Exhibit phoneWithPassword =
    page("phone-bind-password", Bind, SCENE_USERINFO, {"绑定手机"}, [](auto&) { GlobalUserItem.szUserUin = "o1"; });
Exhibit phoneBound = page("phone-unbind", Bind, SCENE_USERINFO, {"绑定手机", "获取验证码"}, [](SampleServers& behind) {
  GlobalUserItem.szBindMobilePhone = behind.me().szMobilePhone = "13800138000";
});

// ---- Benefits

void broke(SampleServers& behind) { GlobalUserItem.lUserScore = behind.me().lUserScore = 350, behind.me().lUserInsure = 0; }
void regular(SampleServers& behind) {
  behind.servers.world.get<Benefits>().players[behind.me().dwUserID] = {World::now(), World::now() - 86400, 1, 3};
}

constexpr char Subsidy[] = "benefit/view/BaseEnsureLayer", Wheel[] = "benefit/view/LuckyRollLayer";
Exhibit hub = page("benefits", "benefit/view/BenefitLayer", SCENE_BENEFIT, {}, broke);
Exhibit hubOfTheEdition = page("benefits-edition", "benefit/view/BenefitLayer", SCENE_BENEFIT, {},
                               [](auto&) { df::ActiveSupport = df::LuckyRollSupport = df::RedeemCodeSupport = false; });
Exhibit subsidy = page("subsidy", Subsidy, SCENE_BASEENSURE, {}, broke);
Exhibit noSubsidy = page("subsidy-not-needed", Subsidy, SCENE_BASEENSURE);
Exhibit card = page("prepaid-card", "benefit/view/RedeemCodeLayer", SCENE_REDEEM_CODE);
Exhibit wheel = page("wheel", Wheel, SCENE_LUCKY_ROLL, {}, regular);
Exhibit checkedIn = page("wheel-checked-in", Wheel, SCENE_LUCKY_ROLL, {"签到", "确定"}, regular);

Exhibit reward(const char* name, benefit::Prize prize) {
  return {name, "plaza/benefit/view/RewardDialog.cpp", [=](Driver& run) {
            wheel.open(run);
            ClientScene::current()->getCurScene()->add<RewardDialog>(prize);
          }};
}
Exhibit coins = reward("wheel-prize", {.count = 20000});
Exhibit goods = reward("wheel-prize-physical", {.index = 10, .type = benefit::Prize::Physical, .count = 1});

// ---- Leaderboards

constexpr char Ranks[] = "rank/view/RankListLayer";
Exhibit overall = page("leaderboard", Ranks, SCENE_RANK, {}, [](SampleServers& behind) { behind.me().lUserMedal = 120; });
Exhibit ofTheGame = page("leaderboard-game", Ranks, SCENE_RANK, {"连环扣榜"});
Exhibit noRanks = page("leaderboard-empty", Ranks, SCENE_RANK, {}, [](SampleServers& behind) {
  behind.servers.web.on("GetChartsUserMedal", [](auto&) { return Web::yes(Value::Map{{"list", Value::List()}}); });
});

}  // namespace
