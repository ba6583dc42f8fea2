// Recorded hands on the table: every step from every chair, the bar's buttons, and files that are not what they should be.
#include <gtest/gtest.h>

#include <chrono>
#include <iostream>
#include <set>

#include "client/QueryDialog.h"
#include "floor/sound/Sound.h"
#include "floor/store/Archive.h"
#include "game/sparrowkvmj/engine/WinStyle.h"
#include "practice/table/Scripts.h"
#include "tests/support/SampleReplay.h"
#include "tools/evening/Agreement.h"
#include "tools/evening/TouchPlayer.h"

using namespace cmd;
using Bar = VideotapeLayer;

namespace {

using Cards = std::vector<CardData>;
using Seat = std::tuple<Cards, std::vector<Cards>, Cards>;  // hand, melds, pile
using Table = std::array<Seat, PLAYER_COUNT>;               // by chair

Table heldBy(const MahjongTable& server) {
  Table table;
  for (Chair c = 0; c < PLAYER_COUNT; ++c) {
    auto own = server.view(c).own;
    auto& [hand, melds, pile] = table[c];
    hand = GameLogic::SwitchToCardData(own.hand);
    std::ranges::transform(own.melds, std::back_inserter(melds), meldFaces);
    if (server.status() == GS_PLAYING) pile = pileOf(*readRecord<PlayScene>(server.scene(c)), c);  // not yet during the deal
  }
  return table;
}

struct Recording {
  std::string file;
  std::vector<Table> tables;              // the server's, after each step but the last, from step 0 on
  std::map<int, std::set<Chair>> offers;  // by step: who may answer a card
  std::set<int> kinds;                    // of its claims (WIK_*), and negated of its wins (WIK_EX_*)
};

// The first seeds are the scripted hands. Every second hand has no reports, which computers would prefer to a win on the deal.
Recording record(uint32_t seed) {
  auto recorder = sampleRecorder(seed, {.reports = seed % 2 == 0});
  if (auto names = scriptNames(); seed < names.size()) {
    auto hand = scriptedHand(names[seed], Chair(seed % PLAYER_COUNT));
    recorder.table.script(hand->wall, hand->banker);
  }
  Recording made;
  recorder.told = [&](const HandLog::Message& message) {
    auto& [to, data] = message;
    if (data.sub == SUB_S_NOGANG_INFO || data.sub == SUB_S_GAME_END || (data.sub == SUB_S_GAME_START && to)) return;
    if (data.sub == SUB_S_SEND_CARD && !data.read<SendCardNotify>()->cbCardData) return;
    bool granted = made.kinds.contains(WIK_QING_HU);  // then the win is taken without a button
    if (int step = int(made.tables.size()); data.sub == SUB_S_OPERATE_NOTIFY && !granted) {
      if (made.offers.contains(step - 1)) made.offers[step] = made.offers[step - 1];
      made.offers[step].insert(to);
    }
    if (data.sub == SUB_S_OPERATE_RESULT) made.kinds.insert(data.read<cmd::OperateResult>()->cbOperateCode);
    if (data.sub == SUB_S_CHIHU_RESULT) made.kinds.insert(-winStyle(data.read<ChiHuResult>()->wUserHuKind).kind);
    made.tables.push_back(heldBy(recorder.table));
  };
  auto log = recorder.play();
  for (auto& [to, data] : log.messages)
    if (data.sub == SUB_S_CHIHU_RESULT) {  // a recording may leave the winner's cards out
      auto win = *data.read<ChiHuResult>();
      win.cbCardData = {}, win.cbCardCount = 0;
      data = {data.main, data.sub, win};
    }
  made.file = replayFile(log, FirstViewer);
  return made;
}

struct Replay : testing::Test {
  Driver run;
  ClientScene& scene = sampleLobby(run);
  VideoPlayback* playback = nullptr;

  Replay() { scene.onChangeView(SCENE_GAMELIST); }
  bool open(const std::string& file) {
    if (scene.shows(df::SCENE_GAME)) engine().onExitGame();
    bool good = scene.onStartGameVideo(57, file) == ClientScene::ReplayFile::Keep;
    auto* bar = replayBar(run, scene);
    playback = bar ? &bar->playback() : nullptr;
    return good;
  }
  GameClientEngine& engine() { return dynamic_cast<GameClientEngine&>(*scene.getCurScene()); }
  GameClientView& view() { return *engine().child<GameClientView>(); }
  uint16_t chair() { return scene.gameFrame().getChairID(); }

  bool pointsAtSomebody() {  // the compass
    auto lit = [](Sprite* plate) {
      return std::ranges::any_of(std::array{"east", "south", "west", "north"},
                                 [&](std::string wind) { return plate->picture == Picture(res("game_" + wind + "_1")); });
    };
    return std::ranges::any_of(seenNodes<Sprite>(*view().m_ClockView), lit);
  }

  Table drawn() {
    Table table;
    for (Chair c = 0; c < PLAYER_COUNT; ++c) {
      int v = engine().switchViewChairID(c);
      auto& laid = *view().m_Tablecard[v];
      auto hand = laid.mask ? Cards() : laid.cards;
      if (laid.end) hand.push_back(laid.end);
      if (c == chair())
        for (auto* face : seenNodes<CardFace>(*view().m_HandCard)) hand.push_back(face->card);
      std::ranges::sort(hand);
      table[c] = {hand, view().m_WeaveCard[v]->melds, view().m_Discard[v]->cards};
    }
    return table;
  }

  void walkThrough(const Recording& hand) {
    auto& tables = hand.tables;
    int steps = int(tables.size());
    ASSERT_EQ(playback->steps(), steps);
    auto expect = [&](int step, const char* how) {
      ASSERT_EQ(playback->step(), step);
      ASSERT_EQ(drawn(), tables[std::size_t(step)]) << how << " to step " << step << " on chair " << chair();
    };
    playback->SetStepLength(1);
    run.pass(.4);
    for (int step = 0; step < steps; ++step, run.pass(1)) {
      ASSERT_NO_FATAL_FAILURE(expect(step, "played"));
      if (auto offer = hand.offers.find(step); offer != hand.offers.end())
        ASSERT_EQ(run.sees("过"), offer->second.contains(chair())) << "step " << step;
    }
    for (int step = steps; step-- > 0;) ASSERT_NO_FATAL_FAILURE(playback->onVideoBack(); expect(step, "back"));
    for (int step = 1; step < steps; ++step) ASSERT_NO_FATAL_FAILURE(playback->onVideoForward(); expect(step, "forward"));
  }
  // So many hands, and after them those that bring a kind which is still wanted.
  void compareHands(uint32_t count, std::set<int> wanted) {
    for (uint32_t seed = 0; seed < count || (!wanted.empty() && seed < 5000); ++seed) {
      SCOPED_TRACE("hand " + std::to_string(seed));
      auto hand = record(seed);
      if (!std::erase_if(wanted, [&](int kind) { return hand.kinds.contains(kind); }) && seed >= count) continue;
      ASSERT_TRUE(open(hand.file));
      for (int from : {1, 2, 0}) {
        ASSERT_EQ(chair(), from);
        ASSERT_NO_FATAL_FAILURE(walkThrough(hand));
        playback->changeSeat(1, PLAYER_COUNT);
        playback->ReStartVideoPlay();
      }
    }
    EXPECT_EQ(wanted, std::set<int>());
  }
};

TEST_F(Replay, EveryStepFromEveryChairShowsWhatTheServerHeld) {
  compareHands(6, {WIK_PENG, WIK_GANG, WIK_JIA_GANG, WIK_QING_HU, -WIK_EX_ZIMO});
}
TEST_F(Replay, DISABLED_FortyHandsAndEveryKindOfWin) {
  compareHands(40, {WIK_JIA_GANG, -WIK_EX_TIAN_HU, -WIK_EX_DI_HU, -WIK_EX_GANG_KAI, -WIK_EX_GANG_PAO, -WIK_EX_QING_HU,
                    -WIK_EX_CHI_BAO_HU, -WIK_EX_CHI_QING_HU});
}

TEST_F(Replay, TheBarPausesJumpsEndsAndStartsAgain) {
  ASSERT_TRUE(open(sampleReplay(4)));
  int steps = playback->steps();
  auto at = [&](const std::string& step) { return run.sees("进度:" + step + "/" + std::to_string(steps)); };
  EXPECT_TRUE(at("00") && run.sees("41") && run.sees("云间鹤"));
  run.pass(3.2);
  EXPECT_TRUE(at("03") && run.tap(Bar::BT_VIDEO_BACK) && at("00"));
  EXPECT_TRUE(run.tap(Bar::BT_VIDEO_STOP) && run.tap(Bar::BT_VIDEO_FORWARD) && run.tap(Bar::BT_USER_RIGHT));
  run.pass(20);
  EXPECT_FALSE(pointsAtSomebody()) << "no turn runs after a jump";
  EXPECT_TRUE(at("04") && chair() == 0 && run.tap(Bar::BT_VIDEO_START));

  ASSERT_TRUE(run.until([&] { return playback->ended(); }, 200));
  run.tap(Bar::BT_USER_LEFT);
  EXPECT_TRUE(chair() == 0 && run.tap(Bar::BT_VIDEO_BACK));
  run.pass(5);
  EXPECT_FALSE(view().scoreSheetOpen()) << "a jump has cancelled it";
  EXPECT_TRUE(playback->step() == steps - 4 && run.tap(Bar::BT_VIDEO_FORWARD) && view().scoreSheetOpen());
  EXPECT_TRUE(run.tap(Bar::BT_VIDEO_START) && at("00") && !view().scoreSheetOpen() && run.find(Bar::BT_VIDEO_STOP));

  run.stage.keyBack();
  run.stage.keyBack();
  EXPECT_EQ(seenNodes<QueryDialog>(engine()).size(), 1u);
  run.pass(.5);
  run.tap("确定");
  EXPECT_TRUE(run.until([&] { return scene.shows(df::SCENE_GAMELIST); }));
}

TEST_F(Replay, AJumpIsSilent) {
  ASSERT_TRUE(open(sampleReplay(4)));
  auto soundsOf = [](auto what) {  // sounds are numbered as they begin
    int before = playSound(res("sound/ak_out_card.wav"));
    what();
    return playSound(res("sound/ak_out_card.wav")) - before - 1;
  };
  EXPECT_GT(soundsOf([&] { run.pass(20); }), 0);
  playback->onVideoPause();
  EXPECT_EQ(soundsOf([&] { playback->onVideoForward(), run.pass(20); }), 0);
}

TEST_F(Replay, NoTouchOnTheTableChangesTheHand) {
  auto hand = record(5);
  ASSERT_TRUE(open(hand.file));
  for (auto& table : hand.tables) {
    playback->onVideoPause();
    run.pass(.4);
    for (Point where : {Point{table::handX(table::Drawn), 60}, Point{913, 305}, Point{1018, 305}, Point{622, 710}})
      run.tap(where), run.tap(where);
    run.pass(.4);
    ASSERT_EQ(drawn(), table) << playback->step();
    playback->onVideoPlay();
    run.pass(1.05);
  }
}

TEST_F(Replay, ADamagedFileIsRefusedOrPlayedAsFarAsItIsWholeAndNeverCountsAsGood) {
  auto packed = sampleReplay(4), plain = sampleReplay(4, df::COMPRESS_KIND_NONE);
  auto with = [](std::string file, std::size_t at, char byte) { return file.replace(at, 1, 1, byte); };
  auto endless = deflated(plain.substr(12) + std::string(5 << 20, '\0'));
  for (auto& file : {packed.substr(0, 11), packed.substr(0, packed.size() - 9), plain.substr(0, 200), with(packed, 10, 0),
                     with(packed, 11, 2), with(packed, 40, char(~packed[40])), with(plain, 12, 58),
                     bytesOf(VideoHead{0, uint32_t(12 + endless.size()), 9, 3, df::COMPRESS_KIND_ZIP}) + endless}) {
    EXPECT_FALSE(open(file) || playback);
    EXPECT_TRUE(run.sees("读取录像数据失败!"));
    run.pass(5);
  }
  EXPECT_FALSE(open(plain.substr(0, 1500)));
  ASSERT_TRUE(playback);
  run.pass(100);
  EXPECT_GT(playback->step(), 5);
  EXPECT_FALSE(view().scoreSheetOpen());
}

TEST_F(Replay, PacketsThatAreNoStepsAreSkippedByTheirSize) {
  ASSERT_TRUE(open(sampleReplay(4)));
  int steps = playback->steps();
  auto log = HandLog(sampleRecorder(4).play());
  for (CCmd_Data odd : {CCmd_Data{77, 1, "abc"}, CCmd_Data{df::MDM_GF_FRAME, df::SUB_GF_GAME_SCENE, "abcde"},
                        CCmd_Data{df::MDM_GF_GAME, 106, "ab"}, CCmd_Data{df::MDM_GF_GAME, SUB_S_VOICEPHRASE, VoicePhrase{1, 0}},
                        CCmd_Data{df::MDM_GF_GAME, SUB_S_GAME_RULE_NOTIFY, GameRuleNotify{1, 0, 4, 777}},
                        CCmd_Data{df::MDM_GR_USER, df::SUB_GR_USER_SCORE, bytesOf(UserScore{13, 0, 555}) + "more"}})
    log.messages.insert(log.messages.begin(), {0, odd});
  ASSERT_TRUE(open(replayFile(log, FirstViewer)) && playback);
  EXPECT_EQ(playback->steps(), steps);
  EXPECT_TRUE(run.sees("777") && run.sees("555"));
}

TEST_F(Replay, AnOnlookerTakesNobodysChair) {
  auto log = HandLog(sampleRecorder(4).play());
  auto onlooker = log.users.back();
  onlooker.dwUserID = 1, onlooker.cbUserStatus = df::US_LOOKON, onlooker.blocks = {};
  log.messages.insert(log.messages.begin(), {0, {df::MDM_GR_USER, df::SUB_GR_USER_ENTER, VideoUserEnter{onlooker}}});
  ASSERT_TRUE(open(replayFile(log, FirstViewer)));
  EXPECT_TRUE(run.sees("云间鹤"));
}

TEST_F(Replay, TheSeatChangesAlthoughTheRecordingSeatsNobody) {
  auto log = HandLog(sampleRecorder(4).play());
  for (auto& user : log.users) user.cbUserStatus = df::US_SIT;
  ASSERT_TRUE(open(replayFile(log, FirstViewer)));
  EXPECT_TRUE(run.tap(Bar::BT_USER_LEFT) && chair() == 2);
}

TEST_F(Replay, AMatchHandEndsOnItsSheetAndIsLeftWithoutTheMatchQuestion) {
  auto file = sampleReplay(4, df::COMPRESS_KIND_NONE);
  VideoRoom room{.wKindID = 57, .wChairCount = GAME_PLAYER, .wServerType = df::GAME_GENRE_MATCH};
  ASSERT_TRUE(open(file.replace(wireSize<VideoHead>, wireSize<VideoRoom>, bytesOf(room))));
  run.pass(100);
  EXPECT_TRUE(view().scoreSheetOpen() && run.tap(Bar::BT_EXIT) && run.sees("是否确定退出游戏？"));
  run.pass(.5);
  run.tap("确定");
  EXPECT_TRUE(run.until([&] { return scene.shows(df::SCENE_GAMELIST); }));
}

// Timed: only ./check bench asks for it.
TEST_F(Replay, DISABLED_BenchOfAJump) {
  double longest = 0;
  for (uint32_t seed = 0; seed < 20; ++seed)
    for (open(sampleReplay(seed)); !playback->ended();) {
      auto start = std::chrono::steady_clock::now();
      playback->onVideoForward();
      longest = std::max(longest, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
  std::cout << "the longest jump in a replay: " << longest << " ms\n";
  EXPECT_LT(longest, 16);
}

}  // namespace
