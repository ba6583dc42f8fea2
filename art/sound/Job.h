// One sound to make: where it goes, what it is made from, and what it must be like when it is done.
#pragma once
#include <functional>
#include <string>

#include "Sound.h"

struct Job {
  std::string file;          // below the folder of everything made
  std::string source;        // when this text changes, the sound is made anew
  double decibels, longest;  // how loud; how many seconds at most
  bool loops = false;        // its end must lead into its start
  std::function<Sound()> make;
  bool packed() const { return loops || file.ends_with(".mp3"); }  // players look at the content, not at the name
};

inline const std::string LobbySounds = "plaza/res/sound/", TableSounds = "game/chess/sparrowkvmj/res/sound/";

std::vector<Job> effects();
std::vector<Job> tunes(const std::filesystem::path& folder);  // every *.tune in it
std::vector<Job> voices(const std::filesystem::path& list);
