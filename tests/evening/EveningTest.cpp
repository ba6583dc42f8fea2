// A player's first evening, by touch, from the unpacking of the client to the next start.
#include <gtest/gtest.h>

#include "client/QueryDialog.h"
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "game/sparrowkvmj/view/ScoreView.h"
#include "plaza/home/view/GameListLayer.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/settings/view/OptionRows.h"
#include "plaza/user/GlobalUserItem.h"
#include "practice/table/Scripts.h"
#include "tests/support/TestFolder.h"
#include "tools/evening/Evening.h"
#include "tools/evening/TouchPlayer.h"
#include "tools/evening/WaysInSteps.h"

// Plays one new player's evening on a single phone folder: unpack, register, win a scripted hand,
// change two options, then start again without logging on by hand. The second start proves that
// the account, the voice and the music switch were kept, so nothing may clear the folder between
// the two starts. The folder is declared before the evening, which takes its path when it is
// built.
struct FirstEvening : testing::Test {
  TestFolder phone;
  Evening evening{{.data = phone.path}};
  Driver& run = evening.run;

  void claimsAndWins() {
    auto& seat = *evening.servers.room(1).user(GlobalUserItem.dwUserID);
    const auto hand = scriptedHand("pung and win", seat.record.wChairID);
    // The wall and the banker are set before the start button is tapped, so that this very hand is
    // dealt from them.
    seat.table->game.script(hand->wall, hand->banker);
    ASSERT_TRUE(run.tap(GameClientView::BT_START));
    TouchPlayer player(run, *evening.table(), *evening.table(), seat.record.wChairID, 1);
    ASSERT_TRUE(run.awaits("碰"));
    ASSERT_TRUE(run.tap("碰"));
    // A claimed pung obliges the player to put out a tile, and letGo has to wait for that turn.
    ASSERT_TRUE(run.until([&] { return player.mustAct(); }, 10));
    ASSERT_TRUE(player.letGo(0x12));
    ASSERT_TRUE(run.awaits("胡"));
    ASSERT_TRUE(run.tap("胡"));
    ASSERT_TRUE(run.until([&] { return run.find(ScoreView::BT_GAME_CONTINUE); }, 600));
    const auto& own = findNode<ScoreView>(*evening.table())->info().rows[table::OwnSeat];
    EXPECT_GT(own.lGameScore, 0);
    // The account held 20000 before the hand, so a score of 8 on the sheet must leave 20008 on the
    // server.
    EXPECT_EQ(own.lGameScore, evening.servers.accounts.byName("firstnight")->lUserScore - 20000);
  }
};

TEST_F(FirstEvening, FromUnpackingToTheNextStart) {
  evening.start();
  EXPECT_TRUE(run.awaits("解压大厅文件，请稍候..."));
  ASSERT_TRUE(evening.reachLogon()) << evening.trouble();
  ASSERT_TRUE(registerAccount(evening, "firstnight", "secret1")) << evening.trouble();
  EXPECT_TRUE(run.sees("firstnight"));

  ASSERT_TRUE(evening.openRooms() && evening.sitDown()) << evening.trouble();
  // A failed ASSERT only returns from claimsAndWins; without this wrapper the test would go on
  // with a hand half played.
  ASSERT_NO_FATAL_FAILURE(claimsAndWins());
  ASSERT_TRUE(evening.playHand()) << evening.trouble();  // after 继续
  ASSERT_TRUE(evening.leave()) << evening.trouble();
  run.stage.keyBack();
  ASSERT_TRUE(run.until([&] { return evening.shows(df::SCENE_GAMELIST); })) << "home";

  ASSERT_TRUE(run.tap(GameListLayer::BT_OPTION));
  ASSERT_TRUE(run.awaits("普通话"));
  run.pass(1);
  ASSERT_TRUE(run.tap("普通话"));
  auto& music = *findNode<OptionRows>(*run.stage.scene())->child(OptionRows::MusicSwitch);
  // The switch is flipped, not set: the later check for silence relies on the music having been
  // on.
  run.tap(music);

  evening.start();
  // Waits three seconds for the unpacking message and wants it to stay away, since the files are
  // already in the folder.
  EXPECT_FALSE(run.awaits("解压大厅文件，请稍候...", 3));
  ASSERT_TRUE(run.until([&] { return evening.shows(df::SCENE_GAMELIST); })) << "nobody logged on by himself";
  EXPECT_TRUE(run.sees("firstnight"));
  EXPECT_TRUE(run.awaits("祝您好运连连！")) << "the gateway's first message was lost";
  EXPECT_EQ(VoiceControl.nVoiceStatus, VoiceService::Mandarin);
  EXPECT_FALSE(VoiceControl.bMusicAble);
  // The message after << is evaluated only when the check fails, so front() is not called on an
  // empty list.
  EXPECT_TRUE(evening.faults.empty()) << evening.faults.front();
  EXPECT_EQ(evening.lostLines, 0);
}
