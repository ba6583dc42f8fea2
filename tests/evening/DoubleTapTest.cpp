// Pages where a second tap at the same place would do harm: something else has come under the finger by then.
#include "plaza/match/view/MatchRow.h"
#include "plaza/table/view/TableControl.h"
#include "plaza/talk/view/NewChatView.h"
#include "tests/support/Wanderer.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/MatchSteps.h"

namespace {

// Taps a control twice at one place and fails if the servers are then asked the question that
// belongs to whatever the second tap hit. Each case pairs a walk to a page with the control to tap
// there and the question that must stay out of the evening's log.
struct DoubleTap : Wanderer {
  DoubleTap() : Wanderer(Editions[0], 1) {}
};

bool faces(Evening& e) {
  return deepStart("public table").go(e) && press(e, "the chat", TableControl::buttonTag(TableControl::Chat)) &&
         press(e, "the faces", NewChatView::TAB_IMAGES);
}
bool detail(Evening& e) { return openMatchHall(e) && touchMatchRow(e, TimedMatch, MatchRow::BT_MATCH_DETAIL); }
bool ownApplications(Evening& e) { return deepStart("applications").go(e) && pressNamed(e, "CTeaHouse/Button 4"); }

}  // namespace

TEST_F(DoubleTap, AsksTheServersForNothingMore) {
  struct Case {
    std::function<bool(Evening&)> go;
    const char *control, *unwanted;  // what the second tap would ask for
  };
  for (auto& one : {Case{faces, "NewChatView/Button 2119", "room1:ready"}, Case{deepStart("sent away").go, "确定", "room2:enter"},
                    Case{detail, "报名", "room10:signup"}, Case{openProfile, "开通会员", "web:RequestLuaWXOrder"},
                    Case{ownApplications, "撤销", "gateway:club-forget"}}) {
    SCOPED_TRACE(one.control);
    // Going home first keeps one case's page and dialogs out of the next.
    ASSERT_TRUE(comeHome() && one.go(evening)) << evening.trouble();
    run.pass(1);
    auto control = controlInReach(scene(), one.control);
    ASSERT_TRUE(control);
    auto before = evening.log.size();
    // The place was read before the first tap, so the second lands on the same spot even if the
    // control has gone by then.
    run.doubleTap(control->place, .3);
    run.pass(2);
    auto asked = questionsSince(before);
    EXPECT_TRUE(!asked.contains(one.unwanted)) << testing::PrintToString(asked);
  }
}
