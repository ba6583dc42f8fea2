/*
 * Drives the option, system and service pages by taps and drags on a simulated phone, then checks
 * both what is on screen and what was stored. The fixture opens a page on top of the logon scene,
 * so that going back has somewhere to lead. VoiceControl and GlobalUserItem are globals shared by
 * the pages and the tests. To prove that a choice was saved, a test first overwrites them in
 * memory and then calls loadData.
 */
#include <gtest/gtest.h>

#include "floor/store/Settings.h"
#include "floor/widget/Button.h"
#include "phone/IntentHelp.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/settings/view/LastErrorView.h"
#include "plaza/settings/view/OptionLayer.h"
#include "plaza/settings/view/OptionRows.h"
#include "plaza/settings/view/ServiceLayer.h"
#include "plaza/settings/view/SystemLayer.h"
#include "tests/support/ServerLinks.h"

namespace {
struct SettingsPages : ServerLinks {
  SettingsPages() {
    use("ios");
    // The global may still hold the values of the test before, so each test reads it anew once the
    // platform is set.
    VoiceControl.loadData();
    IntentHelp::supported = true;
  }
  ClientScene& opens(SceneTag<> tag) {
    auto& scene = run.show<ClientScene>();
    // The logon scene comes first because closing a page is expected to return to it.
    scene.onChangeView(SCENE_LOGON);
    scene.onChangeView(tag);
    run.pass(.1);
    return scene;
  }
  void slide(int slider, double part) {  // from its middle, beyond the end
    Node& bar = *run.find(slider);
    Point from = bar.toStage(bar.middle());
    // The part is a share of the bar's width. Starting at the middle, .5 already reaches the end,
    // so .9 must be held at 100 and -.9 at 0, while .3 turns 50 into 80.
    run.drag(from, from + Point{bar.width() * part, 0});
  }
};
}  // namespace

TEST_F(SettingsPages, WhatIsChosenHoldsAtTheNextStart) {
  opens(SCENE_OPTION);
  run.tap("普通话");
  slide(OptionRows::MusicSlider, .9);
  slide(OptionRows::VoiceSlider, -.9);
  run.tap(OptionRows::EffectsSwitch);
  slide(OptionRows::EffectsSlider, .3);  // dead while its switch is off

  // Values that nobody chose, and the opposite voice and switch, make sure that what follows comes
  // from the store.
  VoiceControl.nMusic = VoiceControl.nSound = VoiceControl.nMedia = 7;
  VoiceControl.nVoiceStatus = VoiceService::Dialect;
  VoiceControl.bSoundAble = true;
  VoiceControl.loadData();
  EXPECT_EQ(VoiceControl.nMusic, 100);
  // Still the middle: the drag made while the switch was off changed nothing.
  EXPECT_EQ(VoiceControl.nSound, 50);
  EXPECT_EQ(VoiceControl.nMedia, 0);
  EXPECT_FALSE(VoiceControl.bSoundAble);
  EXPECT_EQ(VoiceControl.nVoiceStatus, VoiceService::Mandarin);

  opens(SCENE_OPTION);
  run.tap(OptionRows::EffectsSwitch);
  slide(OptionRows::EffectsSlider, .3);
  EXPECT_EQ(VoiceControl.nSound, 80);
}

TEST_F(SettingsPages, TheDialogGoesBackAsTheKeyDoesAndByItselfOverATable) {
  auto& scene = opens(SCENE_OPTION);
  run.tap(OptionLayer::BT_CLOSE);
  run.pass(.1);
  EXPECT_EQ(scene.getCurSceneTag(), SCENE_LOGON.id);

  int touched = 0;
  auto& table = run.show<Scene>();
  // A button filling the screen beneath the dialog counts the taps that get through: none while
  // the dialog is open, one after it has closed.
  table.add<Button>(Middle, Screen, [&] { ++touched; });
  table.add<OptionDialog>();
  run.tap(Point{30, 30});
  EXPECT_EQ(touched, 0);
  run.tap(OptionLayer::BT_CLOSE);
  run.pass(.1);
  run.tap(Point{30, 30});
  EXPECT_EQ(touched, 1);
}

TEST_F(SettingsPages, AnotherAccountKeepsTheOldOneButNotItsDoorOpen) {
  auto& scene = opens(SCENE_SYSTEM);
  EXPECT_FALSE(run.sees("关于"));  // only where stations are chosen
  GlobalUserItem.szAccount = "qinglan";
  GlobalUserItem.szPassword = "qinglan123";
  GlobalUserItem.bAutoLogon = GlobalUserItem.bHasLogon = true;
  run.tap(SystemLayer::BT_EXCHANGE);
  run.tap(SystemLayer::BT_EXIT);
  run.pass(.1);
  EXPECT_EQ(scene.getCurSceneTag(), SCENE_LOGON.id);
  // With the global blanked, the account and password can come only from what was saved.
  GlobalUserItem = {};
  GlobalUserItem.loadData();
  EXPECT_EQ(GlobalUserItem.szAccount, "qinglan");
  EXPECT_EQ(GlobalUserItem.szPassword, "qinglan123");
  EXPECT_FALSE(GlobalUserItem.bAutoLogon);
}

TEST_F(SettingsPages, TheServiceIsReachedOnEveryWay) {
  auto& phone = use("ios");
  opens(SCENE_SERVICE);
  run.tap(ServiceLayer::BT_COPY);
  EXPECT_EQ(phone.clipboard, df::ServiceQQ);
  EXPECT_TRUE(sees("复制成功！", 1));
  run.tap(ServiceLayer::BT_CALL);
  ASSERT_TRUE(phone.last("startPhone"));
  run.tap(ServiceLayer::CBT_NOTICE);
  EXPECT_TRUE(reads("最新公告"));
  // Leaving the notice tab and coming back must fetch the notices again, as the list on the server
  // changes in between.
  run.tap(ServiceLayer::CBT_ABOUTUS);
  servers.web.notices = {"新的消息"};
  run.tap(ServiceLayer::CBT_NOTICE);
  EXPECT_TRUE(reads("新的消息"));

  use("android");  // the market's build
  opens(SCENE_SERVICE);
  EXPECT_TRUE(reads("只供休闲娱乐"));
  EXPECT_FALSE(run.find(ServiceLayer::CBT_SERVICE));
}

TEST(ServiceLayer, OffersWhatItsStationHas) {
  using S = ServiceLayer;
  // The order counts too, since vectors are compared element by element. The flag takes away
  // CBT_SERVICE, station 2009 lacks CBT_ABOUTUS, and 1000 adds CBT_QUESTION.
  EXPECT_EQ(S::boxes(2000, false), (std::vector<int>{S::CBT_NOTICE, S::CBT_SERVICE, S::CBT_ABOUTUS}));
  EXPECT_EQ(S::boxes(2000, true), (std::vector<int>{S::CBT_NOTICE, S::CBT_ABOUTUS}));
  EXPECT_EQ(S::boxes(2009, false), (std::vector<int>{S::CBT_NOTICE, S::CBT_SERVICE}));
  EXPECT_EQ(S::boxes(1000, false), (std::vector<int>{S::CBT_NOTICE, S::CBT_QUESTION, S::CBT_SERVICE, S::CBT_ABOUTUS}));
}

TEST_F(SettingsPages, TheLastCrashIsReadWhereThePhoneHasKeptIt) {
  auto& phone = use("android");
  // The cast to a reference throws if the current page is not an OptionLayer, which ends the test
  // at once.
  auto& page = dynamic_cast<OptionLayer&>(*opens(SCENE_OPTION).getCurScene());
  page.showLastError();
  EXPECT_TRUE(sees("获取错误文件失败！"));
  // Showing the second error without closing the first must replace it; the single tap on BT_CLOSE
  // below then leaves nothing behind.
  for (auto* text : {"first crash", "second crash"}) {
    writeFile(writable("crash.txt"), text);
    phone.answers["getLastCrashFile"] = writable("crash.txt");
    page.showLastError();
    EXPECT_TRUE(sees(text) && sees(writable("crash.txt")));
  }
  EXPECT_FALSE(run.sees("first crash"));
  run.tap(LastErrorView::BT_CLOSE);
  EXPECT_FALSE(run.sees("second crash"));

  use("ios");
  // No answer is set up for the phone here: the text is expected from this file in the writable
  // folder.
  writeFile(writable("plaza/res/match_game.plist"), "a match");
  dynamic_cast<OptionLayer&>(*opens(SCENE_OPTION).getCurScene()).showLastError();
  EXPECT_TRUE(run.sees("a match"));
}
