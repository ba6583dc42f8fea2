#include "plaza/media/VoiceControl.h"

#include <algorithm>
#include <utility>

#include "client/NotOpen.h"
#include "client/PlazaConfig.h"
#include "floor/sound/Recording.h"
#include "floor/store/Files.h"
#include "floor/store/Settings.h"
#include "floor/widget/Toast.h"
#include "phone/Phone.h"

static constexpr double BackAfter = 1.5;          // seconds
static constexpr std::size_t LongestQueue = 100;  // messages that wait; those beyond are in the chat history only

// ---- Settings

void VoiceService::reset() {
  releaseVoice();
  bVoiceAble = true;
  _bMediaServer = false;
}

void VoiceService::loadData() {
  auto able = [](const char* key) { return !setting(key) || setting(key).yes(); };
  auto volume = [](const char* key) { return std::clamp(int(setting(key).number(50)), 0, 100); };
  bSoundAble = able("soundable");
  bMusicAble = able("musicable");
  bMediaAble = able("mediaable");
  nSound = volume("soundvalue");
  nMusic = volume("musicvalue");
  nMedia = volume("mediavalue");
  nVoiceStatus = int(setting("voicetype").number(Dialect));
}

void VoiceService::setVoiceType(int type) { keepSetting("voicetype", nVoiceStatus = type); }
void VoiceService::setSoundAble(bool able) { keepSetting("soundable", bSoundAble = able); }
void VoiceService::setMediaAble(bool able) { keepSetting("mediaable", bMediaAble = able); }
void VoiceService::setEffectsVolume(int volume) { keepSetting("soundvalue", nSound = std::clamp(volume, 0, 100)); }
void VoiceService::setMediaVolume(int volume) { keepSetting("mediavalue", nMedia = std::clamp(volume, 0, 100)); }
void VoiceService::setMusicVolume(int volume) {
  keepSetting("musicvalue", nMusic = std::clamp(volume, 0, 100));
  soundVolume(_musicID, nMusic / 100.);
}

void VoiceService::setMusicAble(bool able, bool unsave) {
  if (DelayHandler.running()) setVoiceAble(true);
  bMusicAble = able;
  if (!unsave) keepSetting("musicable", able);
  able ? resumeMusic() : pauseMusic();
}

void VoiceService::setVoiceAble(bool able) {
  bVoiceAble = able;
  DelayHandler.stop();
  if (bMusicAble) able ? resumeMusic() : pauseMusic();
}

void VoiceService::DelayMusic() {
  if (!DelayHandler.running()) DelayHandler.after(BackAfter, [this] { setVoiceAble(true); });
}

void VoiceService::releaseVoice() {
  DelayHandler.stop();
  message_.renew();
  removeAllRecord();
  stopAllSounds();
  _musicID = 0;
  szMusicPath.clear();
}

// ---- Music and effects

void VoiceService::playMusic(const std::string& path) {
  if (path.empty()) return;
  if (path != szMusicPath) stopSound(std::exchange(_musicID, 0));
  szMusicPath = path;
  resumeMusic();
}

void VoiceService::pauseMusic() { pauseSound(_musicID); }
void VoiceService::resumeMusic() {
  if (!bVoiceAble || !bMusicAble || isMediaPlaying()) return;  // after the messages it is asked for again
  if (_musicID)
    resumeSound(_musicID);
  else if (!szMusicPath.empty())
    _musicID = playTune(szMusicPath, nMusic / 100.);
}

void VoiceService::playSound(const std::string& path) {
  if (bVoiceAble && bSoundAble && !isMediaPlaying()) ::playSound(path, {}, nSound / 100.);
}

// ---- Messages

void VoiceService::setMediaServer(bool allowed) { _bMediaServer = allowed; }

void VoiceService::removeAllRecord() {
  _recordList.clear();
  _audioID = 0;
}

// Another player sent it, and the decoder would take whatever the bytes claim to be.
static bool isMessage(const std::string& file) {
  static constexpr double Longest = 25;  // seconds; phones record 20
  auto bytes = readFile(file).value_or("");
  return isPhoneVoice(bytes) && secondsOf(bytes) <= Longest;
}

static std::string playable(const std::string& path) {  // some phones want their own form of it
  if (phone().platform != Platform::iOS) return path;
  auto file = ios("StartMediaTranslate", {{"musicpath", path}});
  return file.made ? file.value.text() : "";
}

void VoiceService::playMediaRecord(const std::string& path) {
  if (!_bMediaServer || !bVoiceAble || !bMediaAble || !isMessage(path)) return;
  auto file = playable(path);
  if (file.empty()) return;
  if (isMediaPlaying()) {
    if (_recordList.size() < LongestQueue) _recordList.push_back(file);
  } else if (playMessage(file)) {
    pauseMusic();
  }
}

bool VoiceService::playMessage(const std::string& path) {
  auto ended = [this, number = ++lastMessage_] {
    if (number == lastMessage_ || !isMediaPlaying()) playNext();  // else it was dropped, and another message is playing
  };
  _audioID = ::playSound(path, message_.bind(ended), nMedia / 100.);
  return _audioID != 0;
}

void VoiceService::playNext() {
  _audioID = 0;
  while (_bMediaServer && !_recordList.empty()) {
    auto path = std::move(_recordList.front());
    _recordList.pop_front();
    if (playMessage(path)) return;
  }
  resumeMusic();
}

// ---- The recorder

static bool hasRecorder() {
  if (phone().platform == Platform::Windows) showToast(nullptr, NotOpen);
  return phone().platform != Platform::Windows;
}

bool VoiceService::startMediaRecord() {
  if (!_bMediaServer || !hasRecorder()) return false;
  pauseMusic();
  auto started = either(android(MainActivity, "StartMediaRecord"), ios("StartMediaRecord"));
  if (started.made && started.value.yes()) return true;
  resumeMusic();
  return false;
}

std::string VoiceService::stopMediaRecord() {
  if (!hasRecorder()) return {};
  auto file = either(android(MainActivity, "StopMediaRecord"), ios("StopMediaRecord"));
  resumeMusic();
  return file.made ? file.value.text() : "";
}

int VoiceService::getMediaVoiceLv() {
  if (auto raw = android(MainActivity, "GetMediaVoice"); raw.made) return std::clamp(int(raw.value.number()) * 3 / 20 + 1, 1, 4);
  auto level = ios("GetMediaRecordPower");
  return level.made ? std::clamp(int(level.value.number()), 1, 4) : 1;
}

static const bool begins = PlazaConfig::step("VoiceControl", [] { VoiceControl.reset(); }) &&
                           PlazaConfig::step("VoiceControl.loadData", [] { VoiceControl.loadData(); });
