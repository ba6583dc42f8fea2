// Effects, tunes and voice messages, by number; 0 is none. Without a device all goes on as if they were heard.
#pragma once
#include <string>

#include "floor/base/Life.h"

enum class Heard { No, Yes, Paused };

int playSound(const std::string& file, Reply<> ended = {}, double volume = 1);  // 0: missing or broken, and nothing follows
int playTune(const std::string& file, double volume = 1);                       // over and over, in place of the last tune
void stopSound(int id);                                                         // without the notice of its end
void pauseSound(int id);
void resumeSound(int id);
void soundVolume(int id, double volume);
Heard soundState(int id);
void stopAllSounds();  // and forgets what was read

void useSoundDevice();  // for the program with a window: it is opened for the first sound. Nobody else makes a noise
