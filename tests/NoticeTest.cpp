/*
 * Plays notices through the bare roll and through two views that show them, with the global
 * ServerNotify as the source of pushed texts. That queue outlives a test, so the fixture empties
 * it before and after each one. The roll advances by pairs of next() and finished(), the views
 * with the driver's clock.
 */
#include <gtest/gtest.h>

#include "drive/Driver.h"
#include "plaza/notice/view/CRichNotify.h"
#include "plaza/notice/view/TopInfoView.h"
#include "widget/Label.h"

namespace {
std::string passes(NoticeRoll& roll, int count) {
  std::string shown;
  while (count--) {
    for (auto& piece : roll.next()) shown += piece.szMessage;
    roll.finished();
  }
  return shown;
}
void push(const char* text) { ServerNotify.addPushNotify({0, noticePieces(text)}); }
struct NoticeTest : testing::Test {
  void SetUp() override { ServerNotify.ListPushNotify.clear(); }
  void TearDown() override { SetUp(); }
};
}  // namespace

TEST_F(NoticeTest, WhatIsPushedGoesFirstThreeTimesEach) {
  NoticeRoll roll({"a", "b"});
  // A pass is already under way when the pushes come; the finished() further down closes it before
  // passes() starts its own pairs.
  roll.next();
  push("X");
  push("Y");
  push("");
  roll.onChangePushNotify(ServerNotify.ListPushNotify);
  EXPECT_FALSE(roll.onChangeNotify({"c", "d"}));  // they wait for their turn
  EXPECT_FALSE(roll.onChangeNotify({}));
  roll.finished();
  roll.onChangePushNotify(ServerNotify.ListPushNotify);  // the queue comes whole each time
  // Two pushed texts times three make six passes, YXYXYX; the empty one takes none, and the
  // remaining three go to c, d and c again.
  EXPECT_EQ(passes(roll, 9), "YXYXYXcdc");
  EXPECT_TRUE(roll.onChangeNotify({"e"}));
  EXPECT_EQ(passes(roll, 2), "ee");
}

TEST_F(NoticeTest, TheMarqueeShowsPushedWordsInTheirColours) {
  Driver run;
  auto& strip = run.show<Scene>().add<CRichNotify>(Middle);
  strip.onChangeNotify({"station"});
  run.pass(2);
  push("plain#0xFF0000#red");
  strip.onChangePushNotify(ServerNotify.ListPushNotify);
  EXPECT_TRUE(run.sees("station"));
  run.pass(4);
  ASSERT_TRUE(run.sees("red"));
  EXPECT_EQ(static_cast<Label*>(run.find("plain"))->colour, (Colour{0, 0, 0, 255}));
  EXPECT_EQ(static_cast<Label*>(run.find("red"))->colour, (Colour{255, 0, 0, 255}));
  run.pass(3 * CRichNotify::Pass);
  EXPECT_TRUE(run.sees("station"));
  EXPECT_TRUE(ServerNotify.ListPushNotify.empty());
}

TEST_F(NoticeTest, ATextFromOutsideKeepsThePlaceOfTheOthers) {
  Driver run;
  auto& view = run.show<Scene>().add<TopInfoView>(Middle);
  view._Infotips = {"one", "two", "three"};
  view.onChangeNotify("now");
  for (const char* expected : {"now", "two", "three", "one"}) {
    // Looking in the middle of a pass keeps the check away from the moment of change.
    run.pass(TopInfoView::Pass / 2);
    EXPECT_TRUE(run.sees(expected)) << expected;
    run.pass(TopInfoView::Pass / 2);
  }
}
