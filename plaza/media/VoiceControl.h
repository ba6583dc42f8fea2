// All of the client's sound: the player's settings, music, effects, and voice messages at a table. Pages and games play sound
// only through it.
#pragma once
#include <deque>
#include <string>

#include "floor/base/Life.h"
#include "floor/sound/Sound.h"
#include "floor/stage/Timer.h"

class VoiceService {
 public:
  enum VoiceType { Mandarin = 1, Dialect = 2 };  // of the game's spoken calls

  // The current settings. Change them through the setters, which also save them.
  bool bVoiceAble = true;  // all sound; off in the background, and never saved
  bool bSoundAble = true, bMusicAble = true, bMediaAble = true;
  int nSound = 50, nMusic = 50, nMedia = 50;  // 0 to 100
  int nVoiceStatus = Dialect;

  void reset();  // as the lobby begins
  void loadData();
  void setVoiceType(int);
  void setSoundAble(bool);
  void setMusicAble(bool able) { setMusicAble(able, false); }
  void setMusicAble(bool able, bool unsave);  // `unsave`: for now only; no page of this edition asks for that
  void setMediaAble(bool);
  void setVoiceAble(bool);
  void setMusicVolume(int);
  void setEffectsVolume(int);
  void setMediaVolume(int);
  bool isMusicDelayed() const { return DelayHandler.running(); }
  void DelayMusic();    // sound comes back in a moment: the client is on the screen again
  void releaseVoice();  // the lobby is left for good

  void playMusic(const std::string& path);  // loops; music that is already playing is not restarted
  void pauseMusic();
  void resumeMusic();
  Heard getMusicState() const { return soundState(_musicID); }  // no page of this edition asks
  void playSound(const std::string& path);

  // Messages at the table: one after the other, with all other sound muted.
  void setMediaServer(bool allowed);
  void removeAllRecord();  // empties the queue; the playing message finishes
  void playMediaRecord(const std::string& path);
  bool isMediaPlaying() const { return _audioID != 0; }

  // The phone's recorder.
  bool startMediaRecord();
  std::string stopMediaRecord();  // the file, or nothing
  static int getMediaVoiceLv();   // 1 to 4

 private:
  bool playMessage(const std::string& path);
  void playNext();

  std::string szMusicPath;
  int _musicID = 0, _audioID = 0, lastMessage_ = 0;
  std::deque<std::string> _recordList;
  bool _bMediaServer = false;
  Timer DelayHandler;
  Life message_;
};
inline VoiceService VoiceControl;
