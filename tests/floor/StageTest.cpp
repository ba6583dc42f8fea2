#include <gtest/gtest.h>

#include <random>

#include "floor/drive/Driver.h"
#include "floor/loop/Loop.h"
#include "floor/stage/Timer.h"
#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Desktop.h"
#include "floor/widget/Label.h"
#include "floor/widget/List.h"
#include "floor/widget/Modal.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/TextField.h"

TEST(Stage, StepsFollowEachOtherWithoutLosingTime) {
  Driver run;
  auto& n = run.show<Scene>().add<Fill>(at(0, 0), White, Size{10, 10});
  std::vector<double> moments;
  auto note = [&] { moments.push_back(run.stage.now()); };
  n.run(wait(.1), call(note), moveTo({100, 0}, .2), call(note), repeat(3, wait(.1), call(note)), hide());
  run.pass(.2);
  EXPECT_NEAR(n.pos.x, 50, 1e-6);
  run.pass(10);
  std::vector<double> expected{.1, .3, .4, .5, .6};
  ASSERT_EQ(moments.size(), expected.size());
  for (std::size_t i = 0; i < expected.size(); ++i) EXPECT_NEAR(moments[i], expected[i], 1e-6);
  EXPECT_FALSE(n.visible);
}

TEST(Stage, AfterASleepTheOldestTimerRunsFirstAndANewWaitHasItsWholeTime) {
  Driver run;
  Timer late, early, begun;
  std::string order;
  late.after(20, [&] { order += "late "; });
  early.after(10, [&] { order += "early "; });
  Loop::the().post([&] { begun.after(30, [&] { order += "begun "; }); });
  run.stage.turn(60);
  EXPECT_EQ(order, "early late ");
  run.pass(29);
  EXPECT_EQ(order, "early late ");
  run.pass(2);
  EXPECT_EQ(order, "early late begun ");
}

TEST(Stage, NothingReachesWhatWasRemoved) {
  Driver run;
  auto& scene = run.show<Scene>();
  auto& n = scene.add<Node>();
  int calls = 0;
  Reply<int> late = n.bind([&](int) { ++calls; });
  n.after(1, [&] { ++calls; });
  n.every(.1, [&] { ++calls; });
  n.run(wait(.5), call([&] { ++calls; }));
  n.remove();
  n.after(1, [&] { ++calls; });
  run.pass(5);
  late(1);
  EXPECT_EQ(calls, 0);
  EXPECT_FALSE(late);
}

TEST(Stage, AFlickGlidesUntilATouchThatChoosesNothing) {
  Driver run;
  auto& scroller = run.show<Scene>().add<Scroller>(Middle, Size{400, 400});
  scroller.setLength(9000);
  int taps = 0;
  scroller.content.add<Button>(at(200, 4500), Size{400, 9000}, [&] { ++taps; });
  auto flick = [&](int reports) {  // of the finger in one turn
    scroller.scrollTo(0);
    run.stage.touch({Touch::Began, {667, 300}});
    for (int i = 1; i <= 8 * reports; ++i) {
      if (i % reports == 0) run.pass(.016);
      run.stage.touch({Touch::Moved, {667, 300 + 20. * i / reports}});
    }
    run.stage.touch({Touch::Ended, {667, 460}});
  };
  flick(1);
  run.pass(2);
  double whole = scroller.offset();
  EXPECT_GT(whole, 400);
  flick(4);
  run.pass(.1);
  run.tap(Point{667, 375});
  double stopped = scroller.offset();
  run.pass(2);
  EXPECT_EQ(taps, 0);
  EXPECT_EQ(scroller.offset(), stopped);
  run.tap(Point{667, 375});
  EXPECT_EQ(taps, 1);
  flick(4);
  run.pass(2);
  EXPECT_NEAR(scroller.offset(), whole, 40);
}

TEST(Stage, AScrollerTakesDragsAndLeavesTaps) {
  struct Row : Node {
    using Item = int;
    Label& text = add<Label>(at(50, 30), "", 20);
    void fill(const int& i) { text.text = "row " + std::to_string(i); }
  };
  Driver run;
  auto& list = run.show<Scene>().add<List<Row>>(at(300, 300), Size{200, 240}, 60.);
  int chosen = -1;
  list.tapped = [&](int i) { chosen = i; };
  std::vector<int> items(100);
  for (int i = 0; i < 100; ++i) items[std::size_t(i)] = i;
  list.show(items);
  EXPECT_TRUE(run.tap("row 2"));
  EXPECT_EQ(chosen, 2);
  chosen = -1;
  run.drag({300, 200}, {300, 400}, .5);
  run.pass(2);
  EXPECT_EQ(chosen, -1);
  EXPECT_GT(list.offset(), 150);
  EXPECT_FALSE(run.sees("row 0"));
  EXPECT_LT(list.content.children().size(), 8u);
  run.drag({300, 200}, {300, -4000}, .5);  // far past the start: it comes back
  run.pass(2);
  EXPECT_EQ(list.offset(), 0);
  int pulled = 0;
  list.pulledPastEnd = [&] { ++pulled; };
  run.drag({300, 200}, {300, 400}, .5);
  EXPECT_EQ(pulled, 0);
  run.drag({300, 200}, {300, 9000}, .5);
  EXPECT_EQ(pulled, 1);
}

TEST(Stage, AFieldTakesChineseAndKeepsItsLimit) {
  Driver run;
  auto& field = run.show<Scene>().add<TextField>(Middle, Size{300, 50}, "请输入", 4u);
  run.type("未聚焦");
  run.tap(Point{667, 375});
  run.type("青岚a棋舟");
  EXPECT_EQ(field.text, "青岚a棋");
  run.stage.press(Key::Backspace);
  EXPECT_EQ(field.text, "青岚a");
  run.tap(Point{10, 10});
  run.type("x");
  EXPECT_EQ(field.text, "青岚a");
}

TEST(Stage, ADoubleTapActsOnceUnlessItsNodeIsMadeForQuickTaps) {
  struct Case {
    bool repeats;
    int taps;
    double apart, aside;  // seconds and points
    int acts;
  };
  Driver run;
  int acts = 0;
  auto& button = run.show<Scene>().add<Button>(Middle, Size{400, 64}, [&] { ++acts; });
  for (auto& c : {Case{false, 2, .4, 30, 1}, Case{false, 2, .6, 0, 2}, Case{false, 2, .1, 50, 2},
                  Case{false, 3, .3, 0, 2},  // a dropped tap does not make the next one wait longer
                  Case{true, 3, .1, 0, 3}}) {
    run.pass(1);
    acts = 0;
    button.repeats = c.repeats;
    for (int i = 0; i < c.taps; ++i) {
      for (auto phase : {Touch::Began, Touch::Ended}) run.stage.touch({phase, Middle.pos + Point{i * c.aside, 0}});
      run.pass(c.apart);
    }
    EXPECT_EQ(acts, c.acts) << c.taps << " taps, " << c.apart << " s and " << c.aside << " points apart";
  }
}

// Handlers that remove, add, clear and move anything at any moment.
TEST(Stage, SurvivesTheMonkey) {
  int tricks = 0;
  for (int round = 0; round < 20; ++round) {
    std::mt19937 chance(unsigned(round) + 1);
    auto roll = [&](int n) { return int(chance() % unsigned(n)); };
    Driver run;
    std::function<void()> mischief;
    auto any = [&]() -> Node& {
      Node* n = run.stage.scene();
      for (int i = roll(5); i > 0 && !n->children().empty(); --i)
        n = n->children()[std::size_t(roll(int(n->children().size())))].get();
      return *n;
    };
    mischief = [&] {
      ++tricks;
      Node& n = any();
      Place spot = at(roll(1334), roll(750)).above(roll(3));
      switch (roll(14)) {
        case 0:
          n.remove();
          break;
        case 1:
          roll(4) ? void() : n.clear();
          break;
        case 2:
          n.add<Button>(spot, Size{90, 60}, [&] { mischief(); });
          break;
        case 3:
          n.add<Label>(spot, "牌桌 table", 20 + roll(20));
          break;
        case 4:
          n.add<Modal>(roll(2) * 125).run(wait(roll(100) / 100.), removeSelf());
          break;
        case 5:
          n.run(moveBy({double(roll(200) - 100), 0}, roll(10) / 10.), call([&] { mischief(); }));
          break;
        case 6:
          n.every(.05 + roll(10) / 10., [&] { mischief(); });
          break;
        case 7:
          n.after(roll(10) / 10., [&] { mischief(); });
          break;
        case 8:
          n.visible = !n.visible || &n == run.stage.scene();
          break;
        case 9:
          n.stopActions();
          break;
        case 10:
          n.scale = {roll(3) / 2., 1};
          break;
        case 11:
          n.add<TextField>(spot, Size{100, 40}, "hint", 5u).changed = [&] { mischief(); };
          break;
        case 12:
          n.run(forever(fadeTo(100 + roll(155), .1), call([&] {
                          if (!roll(20)) mischief();
                        })));
          break;
        case 13:
          if (!roll(50)) run.show<Scene>();
      }
    };
    run.show<Scene>();
    for (int frame = 0; frame < 40'000; ++frame) {
      if (!run.stage.scene() || run.stage.scene()->children().size() > 60 || !roll(200)) run.show<Scene>();
      Point p{double(roll(1334)), double(roll(750))};
      run.stage.touch({Touch::Phase(roll(4)), p});
      if (!roll(5)) run.type("字");
      if (!roll(3)) mischief();
      run.stage.advance(run.stage.now() + 1. / 60);
      if (!roll(100)) run.look(.05);
    }
  }
  EXPECT_GT(tricks, 300'000);
}

TEST(Stage, OrnamentsAloneAreNotLively) {
  Driver run;
  auto& scene = run.show<Scene>();
  scene.add<Node>().run(fadeIn(1), forever(moveBy({0, 5}, 1), moveBy({0, -5}, 1)));
  EXPECT_TRUE(run.stage.agenda.lively());
  run.pass(1.5);
  EXPECT_TRUE(run.stage.agenda.moving() && !run.stage.agenda.lively());
  scene.add<Node>().run(spin(1));
  EXPECT_TRUE(run.stage.agenda.lively());
}

TEST(Desktop, WheelAndTabStopAtAModal) {
  Driver run;
  auto& scene = run.show<Scene>();
  auto& list = scene.add<Scroller>(Middle, Size{400, 300});
  list.setLength(1000);
  auto& account = scene.add<TextField>(at(200, 600), Size{200, 50}, "", 8);
  auto& password = scene.add<TextField>(at(200, 500), Size{200, 50}, "", 8);
  scrollUnder({667, 375}, 90);
  scrollUnder({10, 10}, 90);
  account.focus();
  focusNextField(1);
  EXPECT_TRUE(password.focused());

  auto& above = scene.add<Modal>().add<TextField>(Middle, Size{200, 50}, "", 8);
  scrollUnder({667, 375}, 90);
  for (int i = 0; i < 2; ++i) focusNextField(1);
  EXPECT_TRUE(above.focused());
  EXPECT_EQ(list.offset(), 90);
}
