// The private rooms' pages against the practice servers: their roads, their refusals and their bad luck.
#include "client/Profile.h"
#include "phone/SimPhone.h"
#include "plaza/battle/view/BattleListLayer.h"
#include "plaza/battle/view/BattleRecordLayer.h"
#include "plaza/battle/view/BattleScoreLayer.h"
#include "plaza/battle/view/NBattleCreateLayer.h"
#include "plaza/battle/view/TableDetail.h"
#include "plaza/kit/Fields.h"
#include "plaza/kit/NumberPad.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"
#include "practice/world/PrivateTables.h"
#include "tests/support/BadLuckEvening.h"
#include "tests/support/PrivateGuest.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/TouchPlayer.h"
#include "tools/evening/Touches.h"

namespace {

constexpr char Cut[] = "与服务器连接失败，请重试。";

struct PrivateRoomPages : BadLuckEvening {
  PrivateTables& tables = evening.servers.world.get<PrivateTables>();
  Account& me = *evening.servers.accounts.byName("qinglan");

  void SetUp() override {
    me.lUserRoomCard = 20;
    ASSERT_TRUE(evening.arriveAs("qinglan")) << evening.trouble();
  }
  bool reaches(int page) {
    return run.until([&] { return evening.shows(page); }, 30);
  }
  PrivateTable& tableOf(const char* owner) {  // four hands for three room cards
    auto& account = *evening.servers.accounts.byName(owner);
    account.lUserRoomCard = std::max<int64_t>(account.lUserRoomCard, 3);
    return *tables.create(fourHands(account)).table;
  }
  void sitAt(PrivateTable& table, std::initializer_list<uint32_t> users) {
    for (auto id : users) {
      UserScoreItem player;
      player.wChairID = uint16_t(table.players.size()), player.dwUserID = id, player.szNickName = "客" + std::to_string(id);
      tables.seat(table, player);
    }
  }
  bool openDetail(const PrivateTable& table) {
    bool opens = run.tap(std::to_string(table.info.dwMappedNum) + " 号房") && run.awaits("游戏类型：");
    run.pass(.4);
    return opens;
  }
};

}  // namespace

TEST_F(PrivateRoomPages, WhatIsChosenIsPaidOncePlayedAndRemembered) {
  ASSERT_TRUE(openCreatePage(evening)) << evening.trouble();
  for (auto* choice : {"房卡", "8局", "32倍", "不请胡"}) ASSERT_TRUE(run.tap(choice)) << choice;
  EXPECT_TRUE(run.sees("6") && run.sees("20"));
  auto& baseScore = *seenNodes<NumberField>(*evening.lobby()).back();
  run.tap(baseScore.toStage(baseScore.middle()));
  run.type("999");
  run.tap(NBattleCreateLayer::BT_CREATE);
  run.tap(NBattleCreateLayer::BT_CREATE);
  ASSERT_TRUE(reaches(df::SCENE_GAME));

  ASSERT_EQ(tables.all().size(), 1U);
  auto& table = tables.all().front();
  EXPECT_EQ(std::pair(table.info.wPlayCount, table.info.lBaseScore), std::pair(uint16_t(8), int64_t(100)));
  EXPECT_EQ(table.options, (std::vector<uint8_t>{1, 2, 1}));
  EXPECT_TRUE(table.player(me.dwUserID));
  EXPECT_EQ(std::pair(me.lUserRoomCard, GlobalUserItem.lUserRoomCard), std::pair(int64_t(14), int64_t(14)));
  EXPECT_EQ(rememberedConfig(57).value().wPlayCount, 8);
}

TEST_F(PrivateRoomPages, ARefusedCreationHasWordsAndCostsNothing) {
  me.lUserRoomCard = 2;
  ASSERT_TRUE(openCreatePage(evening)) << evening.trouble();
  run.tap("房卡");
  auto create = [&] { EXPECT_TRUE(run.tap(NBattleCreateLayer::BT_CREATE)); };
  create();
  EXPECT_TRUE(run.awaits("您的房卡不足，请先充值！"));
  me.lUserRoomCard = 20;
  meet({"gateway"}, {"create:refuse", Maintenance, df::SCENE_BATTLE_CREATE}, create);
  evening.servers.gateway.shut("gateway");
  create();
  EXPECT_TRUE(run.awaits(Unreachable));
  EXPECT_EQ(me.lUserRoomCard, 20);
  EXPECT_TRUE(tables.all().empty());
}

TEST_F(PrivateRoomPages, ATableThatMayHaveBeenPaidForIsNotMadeAgainWithoutAsking) {
  ServerManage.TeaHouseServer.push_back(ServerManage.TeaHouseServer.front());  // a second gateway to fail over to
  constexpr auto* Unknown = NBattleCreateLayer::OutcomeUnknown;
  struct Case {
    const char *door, *misfortune, *reads;
    int64_t paid;
  };
  for (auto one : {Case{"gateway", "create:silent", Unknown, 0},
                   {"gateway", "create:drop", Unknown, 0},
                   {"gateway", "create:cut", Unknown, 3},
                   {"room9", "sit:refuse", "房间维护中", 3}}) {
    auto before = me.lUserRoomCard;
    ASSERT_TRUE(openCreatePage(evening) && choose(evening, {"4局", "房卡"})) << evening.trouble();
    meet({one.door}, {one.misfortune, one.reads, df::SCENE_BATTLE_CREATE}, [&] { run.tap(NBattleCreateLayer::BT_CREATE); });
    EXPECT_TRUE(press(evening, "创建", NBattleCreateLayer::BT_CREATE) && run.sees("是否确定再创建一个？") &&
                press(evening, "取消"));
    EXPECT_EQ(before - me.lUserRoomCard, one.paid) << one.misfortune;
    EXPECT_EQ(GlobalUserItem.lUserRoomCard, me.lUserRoomCard) << one.misfortune;
    ASSERT_TRUE(goHome(evening));
  }
}

TEST_F(PrivateRoomPages, OnlyTheNumberOfATableWithAFreeChairLeadsToIt) {
  auto &full = tableOf("qizhou"), &open = tableOf("qizhou");
  sitAt(full, {901, 902, 903});
  ASSERT_TRUE(openJoinPage(evening) && confirmRoomNumber(evening, 100000)) << evening.trouble();
  EXPECT_TRUE(run.awaits(PrivateTables::Unknown));
  confirmRoomNumber(evening, full.info.dwMappedNum);
  EXPECT_TRUE(run.awaits("该房间人数已满！"));
  confirmRoomNumber(evening, 12345);
  EXPECT_FALSE(evening.lobby()->isWaiting());

  constexpr int Join = df::SCENE_BATTLE_FIND;
  for (const Row& row : {Row{"query:silent", Unreachable, Join}, Row{"query:refuse", Maintenance, Join},
                         Row{"query:drop", Cut, Join}, Row{"query:cut", Cut, Join}, Row{"query:noise", Cut, Join},
                         Row{"query:garbage", "当前版本不支持此游戏", Join}, Row{"query:slow", "", df::SCENE_GAME}})
    meet({"gateway"}, row, [&] { confirmRoomNumber(evening, open.info.dwMappedNum); });
  EXPECT_TRUE(open.player(me.dwUserID));
}

TEST_F(PrivateRoomPages, OnSomeStationsTheSixthDigitAsksAtOnce) {
  appdf.STATION_ID = 2009;
  ASSERT_TRUE(openJoinPage(evening)) << evening.trouble();
  for (int key = 1; key <= 6; ++key) run.tap(NumberPad::BT_NUMBER + key);
  EXPECT_TRUE(run.awaits(PrivateTables::Unknown));
}

TEST_F(PrivateRoomPages, ALinkBringsItsNumberAlsoWhileAnotherIsLookedUp) {
  auto follow = [&](const std::string& link) {
    ::phone().background(false);
    ServerManage.SetMapNum(link);
    ::phone().background(true);
  };
  follow("12345");
  EXPECT_TRUE(run.awaits("error map:12345"));
  auto &first = tableOf("qizhou"), &second = tableOf("qizhou");
  follow(std::to_string(first.info.dwMappedNum));
  follow(std::to_string(second.info.dwMappedNum));
  ASSERT_TRUE(reaches(df::SCENE_GAME));
  EXPECT_TRUE(second.player(me.dwUserID));
}

TEST_F(PrivateRoomPages, OwnRoomsAreSharedDismissedAndEntered) {
  auto &first = tableOf("qinglan"), &second = tableOf("qinglan");
  ASSERT_TRUE(openOwnRooms(evening) && openDetail(first)) << evening.trouble();
  EXPECT_TRUE(run.sees("游戏尚未开始，暂无用户信息"));
  run.tap(TableDetail::BT_DETAIL_SHARE);
  EXPECT_TRUE(run.awaits("分享邀请成功"));

  auto dismiss = [&] { EXPECT_TRUE(run.tap(TableDetail::BT_DETAIL_DISMISS)); };
  constexpr int List = df::SCENE_BATTLE_LIST;
  for (const Row& row :
       {Row{"dismiss:silent", Unreachable, List}, Row{"dismiss:refuse", Maintenance, List}, Row{"dismiss:drop", Cut, List}})
    meet({"gateway"}, row, dismiss);
  dismiss();
  EXPECT_TRUE(run.awaits("房间解散成功！") && reaches(List));
  EXPECT_EQ(GlobalUserItem.lUserRoomCard, 17);

  sitAt(second, {901});
  ASSERT_TRUE(openDetail(second));
  EXPECT_TRUE(run.sees("客901"));
  tables.unseat(second, 901);
  run.tap(TableDetail::BT_DETAIL_START);
  ASSERT_TRUE(reaches(df::SCENE_GAME));
  EXPECT_TRUE(second.player(me.dwUserID));
}

TEST_F(PrivateRoomPages, ListsThatDoNotComeLeaveThePlayerFree) {
  auto tryOut = [&](const char* entry, const char* door, const Row& row) {
    meet({door}, row, [&] { EXPECT_TRUE(run.tap(entry)); });
    EXPECT_FALSE(run.sees("还没有")) << "nobody has said so";
    run.stage.keyBack();
    EXPECT_TRUE(reaches(df::SCENE_GAMELIST));
  };
  tryOut("我的房间", "gateway", {"query:silent", Unreachable, df::SCENE_BATTLE_LIST});
  tryOut("我的房间", "gateway", {"query:cut", Cut, df::SCENE_BATTLE_LIST});
  for (auto* luck : {"GetBattleInfo:silent", "GetBattleInfo:garbage"})
    tryOut("战绩", "web", {luck, "战绩获取失败", df::SCENE_BATTLE_RECORD});
}

TEST_F(PrivateRoomPages, TheRecordsHoldTheSumsOfAllHandsToBeCopiedAndShared) {
  auto& table = tableOf("qinglan");
  sitAt(table, {901, me.dwUserID, 903});
  tables.addHand(table, {-1000, 1500, -500}, {});
  tables.addHand(table, {200, -220, 20}, {});
  tables.close(table);
  ASSERT_TRUE(openRecords(evening)) << evening.trouble();
  for (auto* text : {"-800", "+1,280", "-480", "大赢家"}) EXPECT_TRUE(run.sees(text)) << text;

  ASSERT_TRUE(openSummary(evening)) << evening.trouble();
  for (auto* text : {".800", ".1/280", ".480", "房主"}) EXPECT_TRUE(run.sees(text)) << text;
  auto& device = dynamic_cast<SimPhone&>(::phone());
  run.tap(BattleScoreLayer::BT_COPY);
  EXPECT_TRUE(run.awaits("复制成功！"));
  EXPECT_TRUE(device.clipboard.ends_with(":  +1280\n客903:  -480\n")) << device.clipboard;
  run.tap(BattleScoreLayer::BT_SHARE);
  run.pass(.5);
  EXPECT_FALSE(run.sees("返回"));
  run.tap("微信好友");
  EXPECT_TRUE(run.awaits("分享成功！"));
  EXPECT_TRUE(run.sees("返回"));
  run.stage.keyBack();
  EXPECT_TRUE(run.awaits("+1,280"));
}
