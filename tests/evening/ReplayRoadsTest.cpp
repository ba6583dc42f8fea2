// The ways to a replay and back, by touch: from the records, by code, by link, from a club's results, and with bad luck.
#include "client/Text.h"
#include "plaza/battle/view/BattleRecordLayer.h"
#include "plaza/user/ServerManage.h"
#include "plaza/video/VideoControl.h"
#include "practice/world/ClubPast.h"
#include "practice/world/Replays.h"
#include "practice/world/Results.h"
#include "practice/world/SampleClubs.h"
#include "tests/support/BadLuckEvening.h"
#include "tests/support/SimulatedPhone.h"
#include "tools/evening/ClubManagementSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/PrivateTableSteps.h"
#include "tools/evening/ReplaySteps.h"

namespace {

constexpr int Records = df::SCENE_BATTLE_RECORD;

struct ReplayRoads : BadLuckEvening {
  World& world = evening.servers.world;

  void SetUp() override { ASSERT_TRUE(evening.arriveAs("qinglan")) << evening.trouble(); }
  const PlayedHand& playOneHand() {
    EXPECT_TRUE(createPrivateRoom(evening, {"4局", "房卡"}) && evening.playHand()) << evening.trouble();
    auto& tables = world.get<PrivateTables>();
    tables.close(*tables.byNumber(ServerManage.dwCurMappedNum));
    run.pass(1);
    EXPECT_TRUE(reachSummary(evening) && leaveSummary(evening)) << evening.trouble();
    return world.get<Results>().all().front().hands.at(0);
  }
};

TEST_F(ReplayRoads, AnOwnHandIsWatchedFromTheRecordsByCodeAndByLink) {
  auto& hand = playOneHand();
  auto code = std::to_string(hand.dwPlayBackCode);
  ASSERT_TRUE(openRecords(evening) && openReplays(evening) && watchFirstHand(evening) && skipToEnd(evening)) << evening.trouble();
  auto own = hand.scores.at(evening.servers.accounts.byName("qinglan")->dwUserID);
  EXPECT_TRUE(run.sees("." + funex::formatNumberThousands(std::abs(own), "/"))) << own;
  ASSERT_TRUE(leaveReplay(evening, Records)) << evening.trouble();
  EXPECT_TRUE(run.sees("约战记录"));

  evening.servers.luck.add("web:GetVideoInfo:silent");  // the file is kept
  ASSERT_TRUE(enterReplayCode(evening, code) && watchFoundReplay(evening) && leaveReplay(evening, Records)) << evening.trouble();

  evening.lobby()->onChangeToDstView(SCENE_GAMELIST);
  device().background(false);
  ServerManage.SetMapNum("V" + code);
  device().background(true);
  ASSERT_TRUE(watchFoundReplay(evening) && leaveReplay(evening, df::SCENE_GAMELIST)) << evening.trouble();
  EXPECT_TRUE(evening.openRooms() && evening.sitDown() && evening.playHand()) << evening.trouble();
}

TEST_F(ReplayRoads, AClubsHandLeadsBackIntoTheClub) {
  auto& past = world.get<ClubPast>().all();
  auto room = std::ranges::find(past, OwnClub, [](auto& table) { return table.info.dwGroupID; })->info.dwMappedNum;
  ASSERT_TRUE(openClubs(evening) && enterClub(evening, OwnClub) && openClubRecords(evening) && openClubResult(evening, room) &&
              watchClubHand(evening) && skipToEnd(evening) && leaveReplay(evening, df::SCENE_TEAHOUSE) &&
              reachClub(evening, OwnClub))
      << evening.trouble();
}

struct ReplayOnAndroid : BadLuckEvening {
  ReplayOnAndroid() : BadLuckEvening("android") {}
};

TEST_F(ReplayOnAndroid, ALinkIsFollowedOnce) {
  ASSERT_TRUE(evening.arriveAs("qinglan")) << evening.trouble();
  auto code = evening.servers.world.get<ClubPast>().all().front().hands.at(0).dwPlayBackCode;
  device().background(false);
  device().answers["getVideoInfo"] = R"({"KindID": 57, "VideoNum": )" + std::to_string(code) + "}";
  device().background(true);
  ASSERT_TRUE(watchFoundReplay(evening) && leaveReplay(evening, df::SCENE_GAMELIST)) << evening.trouble();
  EXPECT_FALSE(evening.lobby()->child(ClientScene::VIDEO_NUM_INPUT));
}

TEST_F(ReplayRoads, BadLuckEndsInWordsAndLeavesNoBadFileBehind) {
  static constexpr char NoList[] = "获取回放列表失败！", NoFile[] = "获取回放数据失败！", NoCode[] = "查找录像信息失败！";
  auto& hand = playOneHand();
  ASSERT_TRUE(openRecords(evening));
  for (const Row& row : {Row{"silent", NoList, Records}, Row{"drop", NoList, Records}, Row{"refuse", Maintenance, Records},
                         Row{"garbage", NoList, Records}})
    meet({"web:GetVideoList"}, row, [&] { run.tap(BattleRecordLayer::BT_VIDEO); });

  ASSERT_TRUE(openReplays(evening));
  for (const Row& row :
       {Row{"GetVideoInfo:silent", NoFile, Records}, Row{"GetVideoInfo:refuse", NoFile, Records},
        Row{"hand.video:silent", NoFile, Records}, Row{"hand.video:cut", NoFile, Records},
        Row{"hand.video:refuse", "读取录像数据失败!", Records}, Row{"hand.video:garbage", "读取录像数据失败!", Records}}) {
    meet({"web"}, row, [&] { run.tap(BattleRecordLayer::BT_START_VIDEO); });
    EXPECT_FALSE(VideoControl.GetVideoData(std::to_string(hand.dwVideoNumber))) << row.misfortune;
  }

  meet({"web:GetVideoInfoList"}, {"silent", NoCode, Records},
       [&] { enterReplayCode(evening, std::to_string(hand.dwPlayBackCode)); });
  meet({"web:GetVideoInfoList"}, {"refuse", Maintenance, Records}, [&] { run.tap("确定"); });
  EXPECT_TRUE(run.tap("确定") && watchFoundReplay(evening)) << evening.trouble();
}

}  // namespace
