#include "client/GameListInfo.h"
#include "plaza/battle/view/BattleListLayer.h"
#include "plaza/battle/view/BattleRecordLayer.h"
#include "plaza/battle/view/TableDetail.h"
#include "plaza/lobby/BattleTags.h"
#include "plaza/user/ServerManage.h"
#include "plaza/video/view/OtherVideoDlg.h"
#include "tests/gallery/Gallery.h"
#include "tests/support/BattleSamples.h"
#include "tests/support/SampleLobby.h"

static constexpr char LongName[] = "一个名字特别长的湖上来客";

// ---- Creating and joining

static ClientScene& withOptions(Driver& run) {
  auto& scene = sampleLobby(run);
  ServerManage.optionlist[57] = {sampleOptions()};
  ServerManage.optionlist[57][0].wOptionMask &= uint16_t(~df::OPTION_MASK_TIME);
  ServerManage.optionSpecialList[57].config = {
      sampleChoice("封顶番数", df::OPTION_TYPE_SINGLE, {"4番", "5番", "6番"}),
      sampleChoice("特殊规则", df::OPTION_TYPE_MULTIPLE, {"报叫", "刮风下雨", "海底捞"})};
  return scene;
}

static constexpr char CreateFile[] = "plaza/battle/view/NBattleCreateLayer.cpp";
static Exhibit create{"battle-create", CreateFile, [](Driver& run) {
                        withOptions(run).onChangeView(SCENE_BATTLE_CREATE);
                        for (auto* item : {"房卡", "报叫", "8局"}) run.tap(item);
                      }};
static Exhibit createLong{"battle-create-long", "plaza/battle/view/CCreateConfigView.cpp", [](Driver& run) {
                            auto& scene = withOptions(run);
                            for (auto kind : std::initializer_list<uint16_t>{57, 1, 2, 3, 4, 5}) {
                              ServerManage.optionlist[kind] = {sampleOptions(2, kind), sampleOptions(3, kind)};
                              if (kind != 57) GameListInfo.INFO.push_back({.id = kind, .show = true});
                            }
                            ServerManage.optionSpecialList[57].config.push_back(
                                sampleChoice("很长的规则名字", df::OPTION_TYPE_MULTIPLE, {"十三幺算四十八番", "乙", "丙", "丁"}));
                            scene.onChangeView(SCENE_BATTLE_CREATE);
                            run.drag({180, 300}, {180, 340});
                          }};
static Exhibit createPresets{"battle-create-presets", "plaza/battle/view/SubGameListView.cpp", [](Driver& run) {
                               auto& scene = withOptions(run);
                               tagCreateConfig preset{.wKindID = 57, .wPlayCount = 8, .lBaseScore = 5};
                               scene.onChangeView(
                                   SCENE_BATTLE_CREATE,
                                   {BattleCreateParam::MODE_TH_CREATE, &scene.teaHouseFrame(), 1, {{1, preset}, {2, preset}}});
                             }};
static Exhibit createNone{"battle-create-empty", CreateFile,
                          [](Driver& run) { sampleLobby(run).onChangeView(SCENE_BATTLE_CREATE); }};
static Exhibit join{"battle-join", "plaza/battle/view/BattleFindLayer.cpp", [](Driver& run) {
                      sampleLobby(run).onChangeView(SCENE_BATTLE_FIND);
                      for (auto* key : {"6", "0", "2", "3"}) run.tap(key);
                    }};

// ---- Own rooms

template <class P>
static P& pageAfterItsQuestion(Driver& run, SceneTag<> tag) {  // nobody answers here
  auto& scene = sampleLobby(run);
  scene.onChangeView(tag);
  run.pass(1);
  run.until([&] { return !scene.isWaiting(); }, 60);
  run.pass(4);
  return dynamic_cast<P&>(*scene.getCurScene());
}

static void ownRooms(Driver& run, uint16_t count, const std::vector<const char*>& seated = {}) {
  auto& page = pageAfterItsQuestion<BattleListLayer>(run, SCENE_BATTLE_LIST);
  for (uint16_t i = 0; i < count; ++i) {
    auto& table = ServerManage.tableList.emplace_back();
    table.wKindID = 57, table.dwMappedNum = 602318 + 70001U * i, table.dwCreateTime = 1'798'290'525;
    table.cbSettleKind = uint8_t((i + 1) % 3), table.wPlayCount = 8, table.dwPlayTime = 3600, table.lBaseScore = 5 + 95 * i;
    auto& progress = ServerManage.battleParamList.emplace_back(TH_TableParam{table.dwMappedNum, 2, 700, {}});
    for (uint16_t n = 1; auto* name : seated) progress.users.push_back({n, n, n, n, 0, name}), ++n;
  }
  page.showTables();
}

static constexpr char ListFile[] = "plaza/battle/view/BattleListLayer.cpp", DetailFile[] = "plaza/battle/view/TableDetail.cpp";
static Exhibit rooms{"battle-rooms", ListFile, [](Driver& run) { ownRooms(run, 5); }};
static Exhibit noRooms{"battle-rooms-empty", ListFile, [](Driver& run) { ownRooms(run, 0); }};
static Exhibit detail{"battle-room-detail", DetailFile, [](Driver& run) {
                        ownRooms(run, 1, {"青岚听雨客", LongName, "云间鹤"});
                        run.tap("602318 号房");
                      }};
static Exhibit nobody{"battle-room-detail-empty", DetailFile, [](Driver& run) {
                        ownRooms(run, 1);
                        ClientScene::current()->getCurScene()->add<TableDetail>(
                            ServerManage.tableList[0], std::vector<tagTableUserItem>(), TableDetail::Actions());
                      }};

// ---- Results

static BattleRecordItem three() { return sampleRecord({{"青岚听雨客", 1280}, {"云间鹤", -235}, {LongName, -1045}}); }
static BattleRecordItem six() {
  auto record = sampleRecord(
      {{LongName, 12345678}, {"半夏", 0}, {"WWWWWWWWWWWWWWWW", -12345678}, {"阿宽", 9}, {"初七", -9}, {"小虎", 0}}, 517744);
  record.cbSettleKind = df::SETTLE_KIND_TIME, record.dwPlayTime = 3600, record.lBaseScore = 10000;
  return record;
}

static constexpr char ScoreFile[] = "plaza/battle/view/BattleScoreLayer.cpp";
static Exhibit summary{"battle-summary", ScoreFile,
                       [](Driver& run) { sampleLobby(run).onChangeView(SCENE_BATTLE_SCORE, three()); }};
static Exhibit crowded{"battle-summary-six", "plaza/battle/view/ScoreCard.cpp",
                       [](Driver& run) { sampleLobby(run).onChangeView(SCENE_BATTLE_SCORE, six()); }};
static Exhibit shared{"battle-summary-share", ScoreFile, [](Driver& run) {
                        sampleLobby(run).onChangeView(SCENE_BATTLE_SCORE, three());
                        run.tap("分享");
                      }};

static BattleRecordLayer& records(Driver& run, std::vector<BattleRecordItem> all) {
  auto& page = pageAfterItsQuestion<BattleRecordLayer>(run, SCENE_BATTLE_RECORD);
  ServerManage.battleRecordList = std::move(all);
  page.onUpdateBattleRecord();
  return page;
}
static VideoList hands(int count) {
  VideoList list;
  for (int i = 0; i < count; ++i)
    list.push_back({"1", 57, 602318, std::to_string(482910 + i), "2026-12-26 21:0" + std::to_string(i) + ":45"});
  return list;
}

static constexpr char RecordFile[] = "plaza/battle/view/BattleRecordLayer.cpp", CodeFile[] = "plaza/video/view/OtherVideoDlg.cpp";
static Exhibit history{"battle-records", RecordFile, [](Driver& run) { records(run, {three(), six(), three(), three()}); }};
static Exhibit noHistory{"battle-records-empty", RecordFile, [](Driver& run) { records(run, {}); }};
static Exhibit replays{"battle-replays", RecordFile, [](Driver& run) { records(run, {three()}).onVideoListResult(hands(8)); }};
static Exhibit byCode{"replay-code", CodeFile,
                      [](Driver& run) { records(run, {three()}).add<OtherVideoDlg>(ReplayCodeArgs()).showVideos(hands(4)); }};
static Exhibit noCode{"replay-code-empty", CodeFile, [](Driver& run) { Dialogs::open(records(run, {}), REPLAY_CODE); }};
