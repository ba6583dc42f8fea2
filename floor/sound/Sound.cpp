#include "floor/sound/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <map>
#include <memory>
#include <vector>

#include "floor/base/Log.h"
#include "floor/sound/Recording.h"
#include "floor/stage/Stage.h"
#include "floor/stage/Timer.h"
#include "floor/store/Files.h"

namespace {
constexpr double WorthKeeping = 5;  // seconds; longer ones are read afresh
constexpr int AtOnce = 32;

struct Clip {
  double seconds = 0;
  std::string bytes;  // the mixer reads a tune from here as it plays
  Mix_Chunk* effect = nullptr;
  Mix_Music* tune = nullptr;

  Clip() = default;
  Clip(const Clip&) = delete;
  Clip& operator=(const Clip&) = delete;
  ~Clip() {
    if (effect) Mix_FreeChunk(effect);
    if (tune) Mix_FreeMusic(tune);
  }
};

struct Voice {
  std::shared_ptr<Clip> clip;
  int channel = -1;
  Reply<> ended;
  Timer end;
  double due = 0, left = 0;  // left: while it is paused
  bool paused = false;
};

struct Player {
  enum Device { Forbidden, Allowed, Open, None } device = Forbidden;
  int last = 0, tune = 0;
  std::map<int, Voice> voices;
  std::map<std::string, std::shared_ptr<Clip>> kept;
  std::vector<std::pair<int, std::shared_ptr<Clip>>> fadingOut;  // over by the clock, still in the device's buffer

  bool audible();
  std::shared_ptr<Clip> clip(const std::string& file, bool tune);
  int start(std::shared_ptr<Clip>, Reply<> ended);
  void letEnd(int id, double seconds);
  void finish(int id);
  void sweep();
};

Player& player() {
  static auto* one = new Player;  // never freed: the mixer may be gone when statics are destroyed
  return *one;
}
int loudness(double volume) { return int(std::clamp(volume, 0., 1.) * MIX_MAX_VOLUME); }

void decode(Clip& clip, bool tune) {
  if (isPhoneVoice(clip.bytes)) clip.bytes = asWave(clip.bytes);
  SDL_RWops* in = SDL_RWFromConstMem(clip.bytes.data(), int(clip.bytes.size()));
  if (tune)
    clip.tune = Mix_LoadMUS_RW(in, 1);
  else
    clip.effect = Mix_LoadWAV_RW(in, 1);
}

bool Player::audible() {
  if (device != Allowed) return device == Open;
  device = !SDL_InitSubSystem(SDL_INIT_AUDIO) && !Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) ? Open : None;
  if (device == Open) Mix_AllocateChannels(AtOnce);
  if (device == None) {
    say("Sound", "no device, stays silent:", SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_AUDIO);  // else SDL keeps polling for devices
  }
  return device == Open;
}

std::shared_ptr<Clip> Player::clip(const std::string& file, bool tune) {
  if (auto found = kept.find(file); found != kept.end() && !tune) return found->second;
  auto bytes = readFile(findFile(file));
  auto made = std::make_shared<Clip>();
  if (bytes) made->seconds = secondsOf(*bytes);
  if (made->seconds <= 0) {
    sayOnce("Sound", bytes ? "broken:" : "missing:", file);
    return nullptr;
  }
  if (audible()) {
    made->bytes = std::move(*bytes);
    decode(*made, tune);
    if (!made->effect && !made->tune) sayOnce("Sound", "stays silent:", file, Mix_GetError());
    if (!tune) made->bytes.clear();
  }
  bool received = file.starts_with(writable());  // a voice message: each has a name of its own
  if (!tune && !received && made->seconds < WorthKeeping) kept[file] = made;
  return made;
}

int Player::start(std::shared_ptr<Clip> clip, Reply<> ended) {
  auto& voice = voices[++last];
  voice.clip = std::move(clip);
  voice.ended = std::move(ended);
  return last;
}

void Player::letEnd(int id, double seconds) {
  auto& voice = voices.at(id);
  voice.due = Stage::the().now() + seconds;
  voice.end.after(seconds, [this, id] { finish(id); });
}

void Player::finish(int id) {
  auto node = voices.extract(id);
  if (node.mapped().channel >= 0) fadingOut.emplace_back(node.mapped().channel, node.mapped().clip);
  node.mapped().ended();
}

void Player::sweep() {
  std::erase_if(fadingOut, [](auto& one) { return !Mix_Playing(one.first) || Mix_GetChunk(one.first) != one.second->effect; });
}
}  // namespace

int playSound(const std::string& file, Reply<> ended, double volume) {
  auto& p = player();
  p.sweep();
  auto clip = p.clip(file, false);
  if (!clip) return 0;
  int id = p.start(clip, std::move(ended));
  if (clip->effect) p.voices.at(id).channel = Mix_PlayChannel(-1, clip->effect, 0);
  soundVolume(id, volume);
  p.letEnd(id, clip->seconds);
  return id;
}

int playTune(const std::string& file, double volume) {
  auto& p = player();
  stopSound(p.tune);
  auto clip = p.clip(file, true);
  if (!clip) return 0;
  p.tune = p.start(clip, {});
  if (clip->tune) Mix_PlayMusic(clip->tune, -1);
  soundVolume(p.tune, volume);
  return p.tune;
}

void stopSound(int id) {
  auto& p = player();
  auto node = p.voices.extract(id);
  if (!node) return;
  if (id == p.tune) p.tune = 0;
  if (node.mapped().clip->tune) Mix_HaltMusic();
  if (node.mapped().channel >= 0) Mix_HaltChannel(node.mapped().channel);
}

void pauseSound(int id) {
  auto& p = player();
  if (soundState(id) != Heard::Yes) return;
  auto& voice = p.voices.at(id);
  voice.paused = true;
  voice.left = voice.due - Stage::the().now();
  voice.end.stop();
  if (voice.clip->tune) Mix_PauseMusic();
  if (voice.channel >= 0) Mix_Pause(voice.channel);
}

void resumeSound(int id) {
  auto& p = player();
  if (soundState(id) != Heard::Paused) return;
  auto& voice = p.voices.at(id);
  voice.paused = false;
  if (id != p.tune) p.letEnd(id, voice.left);
  if (voice.clip->tune) Mix_ResumeMusic();
  if (voice.channel >= 0) Mix_Resume(voice.channel);
}

void soundVolume(int id, double volume) {
  auto found = player().voices.find(id);
  if (found == player().voices.end()) return;
  if (found->second.clip->tune) Mix_VolumeMusic(loudness(volume));
  if (found->second.channel >= 0) Mix_Volume(found->second.channel, loudness(volume));
}

Heard soundState(int id) {
  auto found = player().voices.find(id);
  if (found == player().voices.end()) return Heard::No;
  return found->second.paused ? Heard::Paused : Heard::Yes;
}

void stopAllSounds() {
  auto& p = player();
  while (!p.voices.empty()) stopSound(p.voices.begin()->first);
  p.fadingOut.clear();
  p.kept.clear();
}

void useSoundDevice(bool on) {
  auto& p = player();
  stopAllSounds();  // what was loaded for the device before is of no use to the next one
  if (p.device == Player::Open) {
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  p.device = on ? Player::Allowed : Player::Forbidden;
}
