// Replay lists, playback codes and the cache of files, through the pages that use them.
#include <gtest/gtest.h>

#include "client/Profile.h"
#include "client/df.h"
#include "floor/store/Files.h"
#include "plaza/battle/view/BattleRecordLayer.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/video/view/OtherVideoDlg.h"
#include "tests/support/SampleLobby.h"
#include "tests/support/ScriptedWeb.h"
#include "tests/support/SimulatedPhone.h"

namespace {

std::string listOf(const std::string& rows) { return R"({"Result": true, "Data": {"list": [)" + rows + "]}}"; }
// The replay number and the code are strings while the room number is a number, so the page has to
// read both kinds.
const std::string Hand = R"({"VideoNumber": "77", "KindID": 57, "MappedNum": 602318, "PlayBackCode": "482910"})";

// Starts at the record page with one finished room. The game list is opened before it, so the back
// key has somewhere to return to.
struct ReplayPages : testing::Test {
  Driver run;
  ScriptedWeb web;
  ClientScene& scene = sampleLobby(run);

  ReplayPages() {
    df::WEBADDRESS = appdf.VideoHost = web.host;
    // The cache is emptied before VideoControl reads it. A file left by an earlier run would
    // otherwise answer a download that should fail.
    removeDirectory(writable("videodata"));
    VideoControl.onInitData();
    web.answers["GetBattleInfo"] = listOf(R"({"KindID": 57, "MappedNum": 602318})");
    scene.onChangeView(SCENE_GAMELIST);
    scene.onChangeView(SCENE_BATTLE_RECORD);
    EXPECT_TRUE(run.awaits("房号: 602318"));
  }
  // False covers three cases: the request is refused at once, no result arrives in time, or the
  // result is bad. The order of the conditions ensures that arrived is read only once it holds a
  // value.
  bool downloads(const std::string& number) {
    std::optional<bool> arrived;
    return VideoControl.DownLoadVideoData(number, scene.bind([&](bool good) { arrived = good; })) &&
           run.until([&] { return arrived.has_value(); }) && *arrived;
  }
};

}  // namespace

TEST_F(ReplayPages, ARoomsReplaysAreListedOnceAndTheBackKeyLeavesThemFirst) {
  // The failures come first and the good answer last, so a failed or empty list must not be
  // remembered: the next tap has to ask the web host again.
  for (auto [answer, words] : {std::pair<std::string, const char*>{"no JSON", "获取回放列表失败！"},
                               {listOf(""), "无此游戏回放记录！"},
                               {R"({"Result": false, "Message": "维护中"})", "维护中"},
                               {listOf(Hand + "," + Hand), "第2局"}}) {
    web.answers["GetVideoList"] = answer;
    ASSERT_TRUE(run.tap(BattleRecordLayer::BT_VIDEO));
    EXPECT_TRUE(run.awaits(words)) << words;
  }
  EXPECT_EQ(web.heard.back()["mappednum"], "602318");
  // The first back key closes the list of replays alone, and the record page is still there
  // beneath it.
  run.stage.keyBack();
  EXPECT_TRUE(run.sees("约战记录"));
  run.tap(BattleRecordLayer::BT_VIDEO);
  // Checked without waiting, because a list that was fetched once is kept and shown again
  // immediately.
  EXPECT_TRUE(run.sees("482910"));  // at once
  run.tap(BattleRecordLayer::BT_START_VIDEO);
  EXPECT_TRUE(run.awaits("获取回放数据失败！"));
  EXPECT_FALSE(scene.isWaiting());
  // Two steps back, one for the list of replays and one for the page.
  run.stage.keyBack();
  run.stage.keyBack();
  EXPECT_TRUE(scene.shows(df::SCENE_GAMELIST));
}

// The six-digit code must be in the shared title itself, since it is what a friend types in to
// find the replay.
TEST_F(ReplayPages, AReplayIsSharedByItsCode) {
  auto& device = simulated(Platform::iOS);
  web.answers["GetVideoList"] = listOf(Hand);
  ASSERT_TRUE(run.tap(BattleRecordLayer::BT_VIDEO) && run.awaits("482910") && run.tap(BattleRecordLayer::BT_SHARE_VIDEO));
  ASSERT_TRUE(run.until([&] { return device.last("onWeChatShare"); }));
  EXPECT_EQ(device.last("onWeChatShare")->arguments["sharetitle"].text(), "约战录像回放码:482910");
}

TEST_F(ReplayPages, ABuildWithoutReplaysOffersANewerOne) {
  // An empty version stands for a build without replays. The setting is global, so it is put back
  // at the end for the tests that follow.
  auto version = std::exchange(appdf.VideoVersion, {});
  run.tap(BattleRecordLayer::BT_VIDEO);
  EXPECT_TRUE(run.awaits("您好，当前版本不支持录像回放，是否前往官网下载?"));
  appdf.VideoVersion = version;
}

TEST_F(ReplayPages, ACodeOfSixDigitsIsLookedUpAndAFailureKeepsTheRows) {
  // This code has the right length but is not made of digits, so it must be refused before it
  // could break up the query string.
  Dialogs::open(*scene.getCurScene(), REPLAY_CODE, {"a&b=cd"});
  EXPECT_TRUE(run.awaits("请输入六位回放码"));
  run.tap(OtherVideoDlg::BT_CLEAN);
  run.tap("请输入他人分享的回放码");
  run.type("482910");
  // The good answer comes first and puts a row on the page. The three failures after it may show
  // their words but must leave that row standing.
  for (auto [answer, words] : {std::pair<std::string, const char*>{listOf(Hand), "--"},
                               {listOf(""), "无此回放码录像信息！"},
                               {R"({"Result": false})", "查询失败！"},
                               {"no JSON", "查找录像信息失败！"}}) {
    web.answers["GetVideoInfoList"] = answer;
    run.tap(OtherVideoDlg::BT_CONFIRM);
    EXPECT_TRUE(run.awaits(words)) << words;
    EXPECT_TRUE(run.sees("602318"));
  }
  EXPECT_EQ(web.heard.back()["backcode"], "482910");
  // Clearing the field, not a failed search, is what removes the rows.
  run.tap(OtherVideoDlg::BT_CLEAN);
  EXPECT_TRUE(run.sees("无录像信息"));
}

TEST_F(ReplayPages, OnlyAFileWithAWholeHeadAndAPlainNumberIsCached) {
  // The same bytes lie under both paths, so the first failure is due to the address, which lacks
  // /video/, and not to the file.
  web.answers["/77"] = web.answers["/video/77"] = "twelve bytes";
  web.answers["GetVideoInfo"] = "http://" + web.host + "/77";
  EXPECT_FALSE(downloads("77"));
  web.answers["GetVideoInfo"] = "http://" + web.host + "/video/77";
  // The number becomes the file name under videodata, and this one would lead out of that folder.
  EXPECT_FALSE(downloads("../77"));
  EXPECT_TRUE(downloads("77"));
  EXPECT_EQ(readFile(writable("videodata/77.video")), "twelve bytes");

  // Eleven bytes are one short of the twelve that were accepted above. The file must be refused
  // and nothing kept under 78, or a later request would find a broken replay in the cache.
  web.answers["/video/77"] = "only eleven";
  EXPECT_FALSE(downloads("78"));
  EXPECT_FALSE(VideoControl.GetVideoData("78"));
}
