// What every dialog and every question can rely on.
#include <gtest/gtest.h>

#include "client/Dialog.h"
#include "floor/widget/Button.h"
#include "floor/widget/TextField.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/user/GlobalUserItem.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/Site.h"

namespace {
struct DialogTest : testing::Test {
  Driver run;
  ClientScene& scene = sampleLobby(run);
  Page& page = open();

  Page& open() {
    scene.onChangeView(SCENE_GAMELIST);
    scene.onChangeView(SCENE_ROOMLIST);
    run.pass(.1);
    return *scene.getCurScene();
  }
  Reply<int> asks(Node& asker, const AskOptions<int>& options = {}) {
    Reply<int> answer;
    waitFor<int>(
        asker, [&](Reply<int> done) { answer = done; }, [this](int number) { heard += std::to_string(number); }, options);
    return answer;
  }
  std::string heard;
};
}  // namespace

TEST_F(DialogTest, TheBackKeyGoesToTheTopmostDialogAlone) {
  auto& lower = page.add<Dialog>(DialogStyle{.frame = "ui/panel"});
  lower.add<Dialog>(DialogStyle{.frame = "ui/panel_small"});
  auto& firm = scene.add<Dialog>(DialogStyle{.back = BackKey::Swallowed});
  run.stage.keyBack();
  EXPECT_TRUE(lower.child<Dialog>());
  firm.visible = false;
  run.stage.keyBack();
  ASSERT_TRUE(page.child<Dialog>());
  EXPECT_FALSE(lower.child<Dialog>());
  run.stage.keyBack();
  EXPECT_FALSE(page.child<Dialog>());
  EXPECT_TRUE(scene.shows(df::SCENE_ROOMLIST));
  page.add<Dialog>(DialogStyle{.back = BackKey::ToPage});
  run.stage.keyBack();
  EXPECT_TRUE(scene.shows(df::SCENE_GAMELIST));
}

TEST_F(DialogTest, ClosesOnceAndIsDeafWhileItLeaves) {
  auto& dialog = page.add<Dialog>(DialogStyle{.frame = "ui/panel", .entrance = Entrance::Fade, .exit = Exit::Slide, .dim = 150});
  dialog.frame.add<Button>(at(0, 0, BottomLeft), dialog.frame.box(), [this] { heard += "pressed "; });
  dialog.setCloseListener(page.bind([this] { heard += "closed "; }));
  EXPECT_EQ(dialog.dim, 0);
  run.pass(.15);
  EXPECT_EQ(dialog.dim, 150);
  run.tap(Dialog::BT_CLOSE);
  run.tap(Middle.pos + Point{0, 150});
  run.stage.keyBack();
  run.pass(.4);
  EXPECT_EQ(heard, "closed ");
  EXPECT_FALSE(page.child<Dialog>());
  EXPECT_TRUE(scene.shows(df::SCENE_ROOMLIST));
}

TEST_F(DialogTest, TypingNeverReachesWhatIsCovered) {
  auto& below = page.add<TextField>(Middle, Size{300, 60}, "", 10);
  auto& inside = page.add<Dialog>(DialogStyle{}).add<TextField>(Middle, Size{300, 60}, "", 10);
  below.focus();
  run.type("a");
  inside.focus();
  run.type("b");
  auto hold = scene.hold();
  run.type("c");
  run.stage.press(Key::Backspace);
  hold.end();
  run.type("d");
  EXPECT_EQ(below.text + "|" + inside.text, "|bd");
}

TEST_F(DialogTest, AWaitEndsWithItsAnswerOrItsAskerAndWithNothingElse) {
  auto made = std::make_unique<Node>();
  auto late = asks(*made);  // as a constructor does, before the node is on the stage
  auto& tab = page.adopt(nullptr, std::move(made));
  auto first = asks(page);
  first(1);
  first(2);
  scene.dismissPopWait();
  EXPECT_TRUE(scene.isWaiting());
  tab.remove();
  EXPECT_FALSE(scene.isWaiting());
  late(3);
  EXPECT_EQ(heard, "1");
}

TEST_F(DialogTest, ThePlayerCancelsOnlyWhatMayBeCancelled) {
  auto patient = asks(page, {.cancelAfter = 3, .cancelled = [this] { heard += "cancelled "; }});
  auto firm = asks(page);
  run.pass(2.9);
  EXPECT_FALSE(run.find(PopWaitEx::BT_CLOSE));
  run.pass(.2);
  ASSERT_TRUE(run.tap(PopWaitEx::BT_CLOSE));
  EXPECT_TRUE(scene.isWaiting());
  patient(1);
  firm(2);
  EXPECT_EQ(heard, "cancelled 2");
  EXPECT_FALSE(scene.isWaiting());
}

TEST_F(DialogTest, AWebRequestWhoseWaitIsClosedCountsAsUnanswered) {
  Site site("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\n{\"a\"");
  auto told = [this](const funex::WebResult& answer) { heard += answer.answered ? "answered " : "unanswered "; };
  ask(page, {site.at("/")}, told, {.failed = told});
  ASSERT_TRUE(run.until([&] { return !site.asked.empty(); }, 1));
  run.pass(10);
  site.guests.front().send(":");  // a slow server: the request itself goes on for 20 seconds more
  run.pass(10.1);
  ASSERT_TRUE(run.tap(PopWaitEx::BT_CLOSE));
  EXPECT_EQ(heard, "unanswered ");
  site.guests.front().send("12}");
  run.pass(1);
  EXPECT_EQ(heard, "unanswered ");
}

TEST_F(DialogTest, CountersFollowThePurse) {
  GlobalUserItem.setWealth(Wealth::Diamonds, 7654321);
  EXPECT_TRUE(run.sees("7/654/321"));
}
