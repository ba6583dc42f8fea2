// Plays effects, music and voice messages, by id; 0 is none. Without an audio device, states and callbacks work the same.
#pragma once
#include <string>

#include "floor/base/Life.h"

enum class Heard { No, Yes, Paused };

int playSound(const std::string& file, Reply<> ended = {}, double volume = 1);  // 0: missing or broken; no callback follows
int playTune(const std::string& file, double volume = 1);                       // loops, and replaces the last tune
void stopSound(int id);                                                         // `ended` is not called
void pauseSound(int id);
void resumeSound(int id);
void soundVolume(int id, double volume);
Heard soundState(int id);
void stopAllSounds();  // also empties the cache

void useSoundDevice(bool);  // real output; the device opens at the first sound. Most tests stay silent
