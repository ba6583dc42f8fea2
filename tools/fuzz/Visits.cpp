// Readers that sit behind pages: each round is a visit by touch, while the servers or the phone twist what they say.
#include "client/HuaWei.h"
#include "client/Profile.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "phone/SimPhone.h"
#include "plaza/club/view/CTeaHouse.h"
#include "plaza/link/BattleFrame.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/station/Stations.h"
#include "plaza/table/view/VideotapeLayer.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WeChatHelp.h"
#include "practice/world/Benefits.h"
#include "practice/world/ClubPast.h"
#include "practice/world/PrivateRules.h"
#include "practice/world/PrivateTables.h"
#include "practice/world/Replays.h"
#include "practice/world/SampleClubs.h"
#include "tools/evening/AccountSteps.h"
#include "tools/evening/ClubSteps.h"
#include "tools/evening/PrivateRoomSteps.h"
#include "tools/evening/ShopSteps.h"
#include "tools/evening/Touches.h"
#include "tools/evening/WaysInSteps.h"
#include "tools/fuzz/Matches.h"
#include "tools/fuzz/Rounds.h"

// An evening on which some messages are not what they were.
static void play(Evening& evening, std::mt19937& chance) {
  evening.servers.accounts.byName(Player)->lUserScore = 200000;
  for (auto* server : {"web", "logon", "gateway", "room"})
    evening.servers.luck.add({server, "", Luck::Twisted, int(chance() % 60), int(1 + chance() % 4)});
  if (evening.arriveAs(Player) && evening.openRooms() && evening.sitDown()) evening.run.tap(GameClientView::BT_START);
  for (int i = 0; i < 200 && evening.table(); ++i) {
    evening.playOn();
    evening.run.pass(.5);
  }
}

// A visit to a lively club and to its records, with some of the gateway's messages and the web's answers twisted.
static void visitClub(Evening& evening, std::mt19937& chance) {
  must(evening.arriveAs(Player), evening.trouble());
  for (auto* server : {"gateway", "web"})
    evening.servers.luck.add({server, "", Luck::Twisted, int(chance() % 12), int(1 + chance() % 8)});
  if (!openClubs(evening) || !enterClub(evening, OwnClub)) return;
  auto& club = *clubPage(evening);
  club.showPlayRuleDlg(true);
  club.showMemberDlg();
  evening.run.pass(1);
  for (auto* button : {"统计", "成员", "战绩", "最新", "复制", "隐藏"}) evening.run.tap(button), evening.run.pass(.5);
  if (!clubPage(evening)) return;
  club.showUserGameBalanceDlg({GlobalUserItem.dwUserID}, Period::ThisWeek);
  evening.run.pass(1);
  club.getTeaHouseBattleRecord(club.bind([&club](const std::optional<GroupBattlePage>& page) {
    if (page && !page->list.empty()) club.showBattleDetailDlg(page->list[0]);
  }),
                               Period::ThisWeek, 1);
  evening.run.pass(30);
}

// An Android phone whose position, market and WeChat say twisted things, and a web host that does too.
static void tryWaysIn(Evening& evening, std::mt19937& chance) {
  must(evening.arriveAs(Player), evening.trouble());
  usePhone(std::make_unique<SimPhone>(Platform::Android));
  auto& sim = static_cast<SimPhone&>(phone());
  for (auto* said : {&sim.events["signIn"], &sim.outcomes["onWeChatLogon"], &sim.outcomes["startGPSValue"]})
    if (chance() % 2) *said = twisted(chance, said->text());
  evening.servers.luck.add({"web", "", Luck::Twisted, int(chance() % 6), int(1 + chance() % 8)});
  auto& lobby = *evening.lobby();
  df::StationSupport = true;
  df::STATION_INFO.clear();
  appdf.longitude = 0;
  HuaWei.init();
  HuaWei.signin(lobby.bind([](const HuaWeiSignIn&) {}));
  WeChatHelp.getWeChatInfo(lobby.bind([](const WeChatResult&) {}));
  Dialogs::open(*lobby.getCurScene(), STATION);
  evening.run.pass(1);
  evening.run.look(.1);
  evening.run.stage.keyBack();
  if (openCertification(evening)) sendCertification(evening, "林青岚", "11010519491231002X");
  evening.run.pass(1);
}

// Terms, grades, a vote and the results of a private table, each of them twisted.
static void sitAtPrivateTable(Evening& evening, std::mt19937& chance) {
  evening.servers.accounts.byName(Player)->lUserRoomCard = 10;
  must(evening.arriveAs(Player) && createPrivateRoom(evening, {"4局", "房卡"}), evening.trouble());
  auto& tables = evening.servers.world.get<PrivateTables>();
  auto& table = *tables.byID(evening.seat()->table->id);
  auto me = table.info.dwOwnerID;
  const std::pair<unsigned, std::string> messages[] = {
      {df::SUB_GF_TABLE_PARAM, bytesOf(table.terms())},
      {df::SUB_GF_TABLE_PARAMEX, bytesOf(TableParamEx{ruleText(table.info, table.options)})},
      {df::SUB_GF_TABLE_GRADE, bytesOf(table.grades())},
      {df::SUB_GF_DISMISS_NOTIFY, bytesOf(DismissNotify{me, 60, 3})},
      {df::SUB_GF_DISMISS_BALLOT, bytesOf(DismissBallot{me, 0})},
      {df::SUB_GF_TABLE_BATTLE, bytesOf(table.players)}};
  for (auto& [sub, body] : messages)
    for (int i = 0; i < 20 && evening.seat(); ++i) {
      evening.seat()->tell({df::MDM_GF_FRAME, sub, twisted(chance, body)});
      evening.run.pass(.2);
    }
  tables.close(table);
}

// A twisted replay file, played and jumped through from two chairs. It is not compressed, or hardly one would pass the inflating.
static void watchReplay(Evening& evening, std::mt19937& chance) {
  must(evening.arriveAs(Player), evening.trouble());
  auto& players = evening.servers.world.get<ClubPast>().all().back().players;
  HandRecorder recorder(players, {.seed = uint32_t(chance())});
  auto file = replayFile(recorder.play(), 1, df::COMPRESS_KIND_NONE);
  for (int i = 0; i < 20; ++i) {
    auto bytes = twisted(chance, file);
    put(Twisted, bytes);
    evening.lobby()->onStartGameVideo(0, bytes);
    for (int tap = 0; tap < 30; ++tap) {
      evening.run.pass(1.1);
      evening.run.tap(tap % 10 == 3 ? VideotapeLayer::BT_USER_LEFT : VideotapeLayer::BT_VIDEO_FORWARD);
    }
    if (evening.table()) evening.table()->onExitGame();
  }
}

// Own rooms, their players, the records and a summary, from a gateway and a web that twist their answers.
static void lookAtPrivateRooms(Evening& evening, std::mt19937&) {
  auto& run = evening.run;
  must(evening.arriveAs(Player), evening.trouble());
  auto& tables = evening.servers.world.get<PrivateTables>();
  auto request = createTableRequest({.wKindID = Mahjong, .wPlayCount = 4, .lBaseScore = 1, .wPayType = df::PAY_TYPE_USER});
  auto* table = tables.create(request).table;
  if (!table) return;
  UserScoreItem player;
  player.dwUserID = request.dwUserID;
  tables.seat(*table, player);
  for (auto* server : {"web", "gateway"}) evening.servers.luck.add({server, "", Luck::Twisted});
  if (openOwnRooms(evening)) run.tap(Middle.pos);
  run.pass(1);
  tables.addHand(*table, {}, {});
  tables.close(*table);
  evening.lobby()->onChangeToDstView(SCENE_GAMELIST);
  if (openRecords(evening) && openSummary(evening)) run.tap("复制战绩");
  evening.lobby()->onChangeToDstView(SCENE_GAMELIST);
  if (openRecords(evening)) openReplays(evening);
}

// The wheel, the check-in and the leaderboards, from a web that twists some of its answers.
static void takeBenefits(Evening& evening, std::mt19937& chance) {
  evening.servers.world.get<Benefits>() = {};
  must(evening.arriveAs(Player), evening.trouble());
  switchOnAllBenefits(evening);
  evening.servers.luck.add({"web", "", Luck::Twisted, int(chance() % 8)});
  if (openBenefits(evening) && openWheel(evening))
    for (auto* button : {"抽奖", "确定", "签到", "确定"}) evening.run.tap(button), evening.run.pass(6);
  evening.lobby()->onChangeView(SCENE_RANK);
  evening.run.pass(1);
  evening.run.look(.1);
}

// Purchases, the bank, a new password and a return from outside, with all that the phone says twisted, and some of the servers'.
static void spend(Evening& evening, std::mt19937& chance) {
  auto& account = *evening.servers.accounts.byName(Player);
  auto before = account;
  must(evening.arriveAs(Player), evening.trouble());
  appdf.platform = chance() % 2 ? Platform::Android : Platform::iOS;
  df::HuaWeiRechargeSupport = appdf.platform == Platform::Android && chance() % 2;
  usePhone(std::make_unique<SimPhone>(appdf.platform));
  HuaWei.init();
  twistPhone(chance);
  for (auto* server : {"web", "logon"}) evening.servers.luck.add({server, "", Luck::Twisted, int(chance() % 8), 2});
  auto buy = [&](ShopTab tab, const char* price) {
    evening.lobby()->onChangeView(SCENE_SHOP, {tab});
    for (auto* words : {price, "确定"}) evening.run.pass(3), evening.run.tap(words);
    evening.run.pass(3);
    evening.lobby()->onChangeToDstView(SCENE_GAMELIST);
    evening.run.pass(1);
  };
  buy(ShopTab::Diamonds, "6");
  buy(ShopTab::RoomCards, "18");
  buy(ShopTab::Coins, "10");
  bankCoins(evening, 1);
  if (goHome(evening) && openProfile(evening)) changePassword(evening, std::string(Player) + "123", "another123");
  evening.lobby()->onBackGroundCallBack(false);
  evening.lobby()->onBackGroundCallBack(true);
  evening.run.pass(1);
  account = before;
}

std::vector<Reader> visitReaders(Evening& evening) {
  auto reader = [&](const char* name, Visit visit, double share = 1) { return visitReader(evening, name, visit, share); };
  return {reader("messages", play, 10),     reader("private-rooms", lookAtPrivateRooms),
          reader("club", visitClub, 2),     reader("ways-in", tryWaysIn),
          reader("spending", spend),        reader("private-table", sitAtPrivateTable),
          reader("benefits", takeBenefits), reader("replays", watchReplay),
          reader("matches", twistMatch, 3)};
}
