#include "floor/sound/Sound.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "floor/base/Log.h"
#include "floor/sound/Recording.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"
#include "tests/support/TestFolder.h"
#include "tests/support/Wave.h"

TEST(Recording, TellsTheLengthFromTheContent) {
  std::string voice = "#!AMR\n", layer3 = "ID3" + std::string(7, '\0');
  for (int i = 0; i < 50; ++i) voice += "\x3c" + std::string(31, '\0');
  for (int i = 0; i < 100; ++i) layer3 += "\xff\xfb\x90" + std::string(414, '\0');
  std::string vorbis = "OggS" + std::string(24, '\0') + "\x01vorbis" + little(0, 4) + "\x02" + little(44100, 4) + "OggS" +
                       little(0, 2) + little(88200, 8);
  EXPECT_NEAR(secondsOf(wave(.5)), .5, .001);
  EXPECT_NEAR(secondsOf(voice), 1, .001);
  EXPECT_NEAR(secondsOf(asWave(voice)), 1, .001);
  EXPECT_NEAR(secondsOf(voice + "\x4c" + voice.substr(6)), 1, .001) << "no phone makes such a frame";
  EXPECT_NEAR(secondsOf(layer3), 2.612, .001);
  EXPECT_NEAR(secondsOf(vorbis), 2, .001);
  for (auto& whole : {wave(.5), voice, layer3, vorbis})
    for (std::size_t length = 0; length < 80; ++length) EXPECT_GE(secondsOf(whole.substr(0, length)), 0);
  EXPECT_EQ(secondsOf("no sound at all"), 0);
}

TEST(Sound, TheDeviceDecodesEffectsMessagesAndTunes) {
  Stage stage;
  TestFolder folder;
  writeFile(folder / "effect", wave(1));
  writeFile(folder / "message", voiceMessage(1));
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  useSoundDevice(true);
  std::string log;
  logging::sink = [&](const std::string& line) { log += line; };
  for (auto& file : {folder / "effect", folder / "message"}) EXPECT_NE(playSound(file), 0) << file;
  EXPECT_NE(playTune("sound/background.mp3"), 0);
  EXPECT_EQ(log, "") << "stays silent";
  logging::sink = nullptr;
  useSoundDevice(false);
}

TEST(Sound, EndsByTheStagesClockWithoutADevice) {
  Stage stage;
  TestFolder folder;
  writeFile(folder / "call.amr", wave(2));
  writeFile(folder / "broken.wav", "RIFF");
  Life life;
  int ended = 0;
  auto count = [&] { return life.bind([&] { ++ended; }); };
  EXPECT_EQ(playSound(folder / "missing.wav", count()), 0);
  EXPECT_EQ(playSound(folder / "broken.wav", count()), 0);

  int one = playSound(folder / "call.amr", count()), other = playSound(folder / "call.amr", count());
  int tune = playTune(folder / "call.amr");
  stage.advance(1);
  pauseSound(one);
  stage.advance(2.5);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(soundState(one), Heard::Paused);
  EXPECT_EQ(soundState(other), Heard::No);
  resumeSound(one);
  stage.advance(3.4);
  EXPECT_EQ(ended, 1);
  stage.advance(3.6);
  EXPECT_EQ(ended, 2);

  EXPECT_EQ(soundState(tune), Heard::Yes);  // over and over
  int next = playTune(folder / "call.amr");
  EXPECT_EQ(soundState(tune), Heard::No);
  stopAllSounds();
  EXPECT_EQ(soundState(next), Heard::No);
}
