// Where the second tap of a double tap would do the most harm, it does nothing.
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/match/view/MatchRow.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/Wanderer.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/MatchSteps.h"

namespace {

struct DoubleTap : Wanderer {
  DoubleTap() : Wanderer(Editions[0], 1) {}
  std::set<std::string> asked;  // since the tap
  bool opensTables() { return evening.servers.world.get<Clubs>().byID(OwnClub)->item.GroupBattleRule.bAutoCreated; }
};

struct Case {
  std::function<bool(Evening&)> go;
  const char* control;
  double apart;
  bool (*oneTap)(DoubleTap&);  // all that one tap does
};

bool detailOfMatch(Evening& e) { return openMatchHall(e) && touchMatchRow(e, TimedMatch, MatchRow::BT_MATCH_DETAIL); }
bool presets(Evening& e) { return deepStart("own club").go(e) && press(e, "玩法预设"); }
bool ownApplications(Evening& e) { return deepStart("applications").go(e) && pressNamed(e, "CTeaHouse/Button 4"); }

const Case Cases[] = {
    {deepStart("public hand").go, "GameClientEngine/Button 104", .1,
     [](DoubleTap& t) { return t.evening.table() && t.run.sees("是否确定退出游戏"); }},
    {deepStart("sent away").go, "确定", .3, [](DoubleTap& t) { return t.evening.shows(df::SCENE_ROOMLIST); }},
    {detailOfMatch, "CMatchDetail/Button 8", .4,
     [](DoubleTap& t) { return t.evening.shows(df::SCENE_MATCHWAIT) && !t.asked.contains("room10:signup"); }},
    {openProfile, "开通会员", .3, [](DoubleTap& t) { return t.evening.shows(df::SCENE_SHOP) && !device().last("IAPurchase"); }},
    {presets, "CheckBox 44", .2, [](DoubleTap& t) { return t.opensTables() && t.asked.size() == 1; }},
    {ownApplications, "撤销", .3, [](DoubleTap& t) { return !t.asked.contains("gateway:club-forget"); }},
};

}  // namespace

TEST_F(DoubleTap, ActsOnce) {
  for (auto& one : Cases) {
    SCOPED_TRACE(one.control);
    ASSERT_TRUE(comeHome() && one.go(evening)) << evening.trouble();
    run.pass(1);
    auto control = controlInReach(scene(), one.control);
    ASSERT_TRUE(control);
    auto before = evening.log.size();
    run.doubleTap(control->place, one.apart);
    run.pass(2);
    asked = questionsSince(before);
    EXPECT_TRUE(one.oneTap(*this)) << testing::PrintToString(asked) << testing::PrintToString(run.texts());
  }
}
