#include <gtest/gtest.h>

#include "floor/net/Http.h"
#include "floor/sound/Sound.h"
#include "floor/store/Settings.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/media/view/HeadImage.h"
#include "tests/support/Media.h"
#include "tests/support/ServerLinks.h"
#include "tests/support/SimulatedPhone.h"
#include "tests/support/Wave.h"

// ---- Sound

struct VoiceControlTest : testing::Test {
  Driver run;
  VoiceControlTest() {
    simulated(Platform::iOS);
    for (auto* name : {"music", "other"}) writeFile(writable(name), wave(60));
    for (auto [name, seconds] : {std::pair{"one", 1}, {"two", 2}, {"three", 3}}) writeFile(writable(name), voiceMessage(seconds));
    VoiceControl.reset();
    VoiceControl.loadData();
    VoiceControl.setMusicAble(true);
    VoiceControl.setMediaServer(true);
  }
  ~VoiceControlTest() override { VoiceControl.releaseVoice(); }
  void message(const char* name) { VoiceControl.playMediaRecord(writable(name)); }
};

TEST_F(VoiceControlTest, KeepsWhatThePlayerChose) {
  VoiceControl.setMusicVolume(105);
  VoiceControl.setEffectsVolume(-3);
  VoiceControl.setSoundAble(false);
  VoiceControl.setVoiceType(VoiceControl.Mandarin);
  VoiceControl.setMusicAble(false, true);
  EXPECT_FALSE(VoiceControl.bMusicAble);
  VoiceControl.reset();
  VoiceControl.loadData();
  EXPECT_EQ(VoiceControl.nMusic, 100);
  EXPECT_EQ(VoiceControl.nSound, 0);
  EXPECT_FALSE(VoiceControl.bSoundAble);
  EXPECT_TRUE(VoiceControl.bMediaAble);
  EXPECT_TRUE(VoiceControl.bMusicAble) << "was off for a while only";
  EXPECT_EQ(VoiceControl.nVoiceStatus, VoiceControl.Mandarin);
}

TEST_F(VoiceControlTest, MusicWaitsForTheSwitchAndNeverStartsTwice) {
  VoiceControl.setMusicAble(false);
  VoiceControl.playMusic(writable("music"));
  EXPECT_EQ(VoiceControl.getMusicState(), Heard::No);
  VoiceControl.setMusicAble(true);
  EXPECT_EQ(VoiceControl.getMusicState(), Heard::Yes);
  VoiceControl.setVoiceAble(false);  // the client leaves the screen
  EXPECT_EQ(VoiceControl.getMusicState(), Heard::Paused);
  VoiceControl.DelayMusic();
  run.pass(1.4);
  EXPECT_EQ(VoiceControl.getMusicState(), Heard::Paused);
  run.pass(.2);
  EXPECT_EQ(VoiceControl.getMusicState(), Heard::Yes);
}

TEST_F(VoiceControlTest, MessagesSpeakOneAfterTheOtherAndTheMusicComesBack) {
  VoiceControl.playMusic(writable("music"));
  for (auto* name : {"one", "two", "missing", "three"}) message(name);
  VoiceControl.playMusic(writable("other"));  // another page's music waits, too
  run.pass(5.9);
  EXPECT_TRUE(VoiceControl.isMediaPlaying());
  EXPECT_NE(VoiceControl.getMusicState(), Heard::Yes);
  run.pass(.2);
  EXPECT_FALSE(VoiceControl.isMediaPlaying());
  EXPECT_EQ(VoiceControl.getMusicState(), Heard::Yes);
}

TEST_F(VoiceControlTest, AForgottenMessageDoesNotEndTheNextOne) {
  message("one");
  VoiceControl.removeAllRecord();
  message("two");
  run.pass(1.5);
  EXPECT_TRUE(VoiceControl.isMediaPlaying());
  run.pass(.6);
  EXPECT_FALSE(VoiceControl.isMediaPlaying());
  VoiceControl.setMediaServer(false);
  message("one");  // lost, not kept
  VoiceControl.setMediaServer(true);
  EXPECT_FALSE(VoiceControl.isMediaPlaying());
}

TEST_F(VoiceControlTest, TheMusicIsSilentWhileThePlayerSpeaks) {
  VoiceControl.playMusic(writable("music"));
  EXPECT_TRUE(VoiceControl.startMediaRecord());
  EXPECT_EQ(VoiceControl.getMusicState(), Heard::Paused);
  EXPECT_FALSE(VoiceControl.stopMediaRecord().empty());
  EXPECT_EQ(VoiceControl.getMusicState(), Heard::Yes);
  device().missing.insert("StartMediaRecord");
  EXPECT_FALSE(VoiceControl.startMediaRecord());
  EXPECT_EQ(VoiceControl.getMusicState(), Heard::Yes);
}

TEST_F(VoiceControlTest, TheDesktopSaysThatItHasNoRecorder) {
  simulated(Platform::Windows);
  run.show<Scene>();
  EXPECT_FALSE(VoiceControl.startMediaRecord());
  run.pass(.5);
  EXPECT_TRUE(run.sees("功能尚未开放，敬请期待！"));
}

TEST_F(VoiceControlTest, LevelsOfTheRecorder) {
  auto& phone = simulated(Platform::Android);
  for (auto [raw, level] : {std::pair{0, 1}, {6, 1}, {7, 2}, {14, 3}, {20, 4}, {90, 4}}) {
    phone.answers["GetMediaVoice"] = raw;
    EXPECT_EQ(VoiceControl.getMediaVoiceLv(), level) << raw;
  }
}

// ---- Heads

struct HeadTest : ServerLinks {
  HeadOwner owner;
  int news = 0;
  HeadTest() {
    owner.dwUserID = 7;
    owner.dwCustomID = 3;
    owner.cbGender = df::GENDER_MANKIND;
    owner.wFaceID = 23;
    servers.downloads.change("plaza/res/Head/face_x_04.png", *readFile(findFile("Head/face_x_04.png")));
    HeadControl.onInit();
    HeadControl.listen(life.bind([this](uint32_t user, uint32_t) { news += user == 7; }));
  }
  bool arrives() {
    return run.until([&] { return HeadControl.getHeadPath(owner).custom; }, 3);
  }
};

TEST(HeadControl, FacesAndBadges) {
  EXPECT_EQ(HeadControl.getHeadPath({}).path, "Head/face_x_10");
  EXPECT_EQ(HeadControl.getFaceRes(df::GENDER_MANKIND, 23), "Head/face_x_03");
  std::string badges;
  for (int order : {0, 8, 9, 14, 15, 200}) badges += HeadControl.getMemberRes(order) + " ";
  EXPECT_EQ(
      badges,
      " Benefit/diamond_type_6 Benefit/diamond_type_9 Benefit/diamond_type_12 Benefit/diamond_type_15 Benefit/diamond_type_15 ");
}

TEST_F(HeadTest, APlayersOwnPictureArrivesOnceAndStays) {
  EXPECT_EQ(HeadControl.getHeadPath(owner).path, "Head/face_x_03");
  HeadControl.getHeadPath(owner);
  ASSERT_TRUE(arrives());
  EXPECT_EQ(news, 1);

  HeadControl.onInit();  // the next start, and no server
  servers.luck.add("web:drop");
  auto known = HeadControl.getHeadPath(owner);
  EXPECT_TRUE(known.custom);
  owner.dwCustomID = 4;
  EXPECT_EQ(HeadControl.getHeadPath(owner).path, known.path);  // the earlier one, until the new one is here
}

TEST_F(HeadTest, FourFailuresInARowAreEnoughUntilSomebodyAsksAgain) {
  servers.luck.add("web:CustomFace.aspx:drop*4");
  HeadControl.getHeadPath(owner);
  run.pass(7);
  EXPECT_EQ(news, 0);
  EXPECT_TRUE(arrives());
  EXPECT_EQ(news, 1);
}

TEST_F(HeadTest, APictureOutlastsAGapInTheNetwork) {
  auto port = servers.web.port();
  servers.web.close();
  HeadControl.getHeadPath(owner);
  run.pass(3);
  servers.web.open(port);
  run.pass(2);
  EXPECT_EQ(news, 1);
}

TEST_F(HeadTest, OnTheDesktopTheCacheLiesUnderTmp) {
  appdf.platform = Platform::Windows;
  HeadControl.onInit();
  ASSERT_TRUE(arrives());
  EXPECT_TRUE(fileExists(writable("tmp/customImage/7_3ex.jpg")));
}

TEST_F(HeadTest, HalfAPictureIsNotKept) {
  for (auto* name : {"whole.png", "whole.jpg"}) {
    saveImage(loadImage(findFile("Head/face_x_04.png")), writable(name));
    auto whole = *readFile(writable(name));
    servers.downloads.change("plaza/res/Head/face_x_04.png", whole.substr(0, whole.size() / 2));
    EXPECT_FALSE(arrives()) << name;
    EXPECT_TRUE(CachedDownload::isPicture(writable(name))) << name;
  }
}

TEST_F(HeadTest, AHugePictureLeavesTheStockFaceAndNoFile) {
  saveImage(Image(1500, 1500), writable("huge.png"));
  for (auto& bytes : {*readFile(writable("huge.png")), std::string(LongestAnswer + 1, 'x')}) {
    servers.downloads.change("plaza/res/Head/face_x_04.png", bytes);
    EXPECT_FALSE(arrives());
    EXPECT_EQ(HeadControl.getHeadPath(owner).path, "Head/face_x_03");
    run.pass(1);
    EXPECT_FALSE(fileExists(installed("customImage/7_3ex.jpg")));
  }
}

TEST_F(HeadTest, TheNodeShowsItWithoutAskingAgain) {
  auto& head = run.show<Scene>().add<HeadImage>(Middle, owner);
  auto before = run.look();
  EXPECT_TRUE(run.until([&] { return news > 0; }));
  EXPECT_NE(run.look().pixels, before.pixels);
  EXPECT_EQ(head.width(), 102);
}
