#include <gtest/gtest.h>

#include "client/Profile.h"
#include "floor/draw/Image.h"
#include "floor/store/Files.h"
#include "floor/widget/HtmlView.h"
#include "floor/widget/Label.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/notice/view/CRichNotify.h"
#include "plaza/notice/view/HtmlModuleLayer.h"
#include "plaza/notice/view/NoticeLayer.h"
#include "plaza/notice/view/TopInfoView.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/ScriptedWeb.h"
#include "tests/support/ServerLinks.h"
#include "tools/evening/Nodes.h"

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
}  // namespace

TEST(NoticeTest, WhatIsPushedGoesFirstThreeTimesEach) {
  NoticeRoll roll({"a", "b"});
  roll.next();
  push("X");
  push("Y");
  push("");
  roll.onChangePushNotify(ServerNotify.ListPushNotify);
  EXPECT_FALSE(roll.onChangeNotify({"c", "d"}));  // they wait for their turn
  EXPECT_FALSE(roll.onChangeNotify({}));
  roll.finished();
  roll.onChangePushNotify(ServerNotify.ListPushNotify);  // the queue comes whole each time
  EXPECT_EQ(passes(roll, 9), "YXYXYXcdc");
  EXPECT_TRUE(roll.onChangeNotify({"e"}));
  EXPECT_EQ(passes(roll, 2), "ee");
}

TEST(NoticeTest, TheMarqueeShowsPushedWordsInTheirColours) {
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

TEST(NoticeTest, ATextFromOutsideKeepsThePlaceOfTheOthers) {
  Driver run;
  auto& view = run.show<Scene>().add<TopInfoView>(Middle);
  view._Infotips = {"one", "two", "three"};
  view.onChangeNotify("now");
  for (const char* expected : {"now", "two", "three", "one"}) {
    run.pass(TopInfoView::Pass / 2);
    EXPECT_TRUE(run.sees(expected)) << expected;
    run.pass(TopInfoView::Pass / 2);
  }
}

namespace {
struct Documents : ServerLinks {
  Documents() { use("ios"); }
  bool shows(NoticeArgs::Type type, int id, const char* words) {
    run.show<Scene>().add<NoticeLayer>(at(0, 0, BottomLeft), NoticeArgs{type, id});
    return reads(words);
  }
};
}  // namespace

TEST_F(Documents, EachNoticeOpensItsOwn) {
  struct {
    NoticeArgs::Type type;
    int id;
    const char* words;
    bool framed;
  } cases[] = {{NoticeArgs::Notices, 0, "最新公告", true},   {NoticeArgs::GameRules, 57, "连环扣", true},
               {NoticeArgs::Agreement, 0, "注册", true},     {NoticeArgs::NoticesTab, 0, "最新公告", false},
               {NoticeArgs::QuestionsTab, 0, "断线", false}, {NoticeArgs::WheelRules, 0, "转盘", true},
               {NoticeArgs::MatchRules, 12, "12", true},     {NoticeArgs::UserAgreement, 0, "青岚棋舟苑之间的约定", true},
               {NoticeArgs::Minors, 0, "未成年人", true}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.type);
    EXPECT_TRUE(shows(c.type, c.id, c.words));
    run.tap(NoticeLayer::BT_CLOSE);
    run.pass(.1);
    EXPECT_EQ(run.texts().empty(), c.framed);  // a tab stays, whatever is touched
  }
  use("windows");  // no page there, but a way out
  EXPECT_FALSE(shows(NoticeArgs::Minors, 0, "未成年人保护的"));
  EXPECT_TRUE(run.tap(NoticeLayer::BT_CLOSE));
}

TEST_F(Documents, TheDaysEventsFollowTheNoticesOfTheHomePage) {
  for (auto [page, shown, follow] :
       {std::tuple(SCENE_GAMELIST, false, true), {SCENE_SYSTEM, false, false}, {SCENE_GAMELIST, true, false}}) {
    auto& scene = sampleLobby(run);
    scene.onChangeView(page);
    run.pass(1);
    df::ActiveSupport = true;
    if (shown) writeFile(lobbyList(), R"({"logic":7,"listdata":[]})"), ServerManage.SaveRecordActive();
    Dialogs::open(scene, NOTICE);
    run.tap(NoticeLayer::BT_CLOSE);
    EXPECT_EQ(run.sees("中秋豪礼"), follow);
  }
}

TEST_F(Documents, ARuleIsWhatStandsBetweenItsMarkers) {
  for (auto [data, page] : {std::pair("xlxstart<p>a</p>lxendy", "<p>a</p>"),
                            {"lxend lxstart a lxend", ""},
                            {"lxstartlxend", ""},
                            {"lxstart a", ""}}) {
    writeFile(writable("rule.vert"), data);
    writeFile(writable("rule.html"), "old");
    EXPECT_EQ(NoticeLayer::onGetHtmlFile(writable("rule.vert"), writable("rule.html")), *page != 0) << data;
    EXPECT_EQ(readFile(writable("rule.html")), page) << data;
  }
}

TEST(NoticeTest, AWebPageHasItsPicturesAndLinksBesideIt) {
  Driver run;
  loadProfile({.platform = "ios"});
  ASSERT_TRUE(saveImage(Image(2400, 1200), writable("wide.png")));
  ScriptedWeb web;
  web.answers = {{"/news/1.aspx", "<body><a href='2.aspx?id=5'>详情</a><p><img src='lost.png'></p><img src='/n.png'>"},
                 {"/news/2.aspx", "<p>中秋"},
                 {"/n.png", *readFile(writable("wide.png"))}};
  run.show<Scene>().add<HtmlModuleLayer>(Middle, "http://" + web.host + "/news/1.aspx", Size{600, 250});
  ASSERT_TRUE(run.awaits("详情"));
  auto& page = *findNode<HtmlView>(*run.stage.scene());
  EXPECT_TRUE(run.until([&] { return page.length() > 300; }, 5)) << "the picture's height at the page's width";
  EXPECT_LT(page.length(), 500);
  EXPECT_TRUE(run.sees("详情"));
  run.tap(Point{667 - 300 + 30, 375 + 125 - 25});
  EXPECT_TRUE(run.awaits("中秋"));
  EXPECT_EQ(web.heard.back()["id"], "5");
}
