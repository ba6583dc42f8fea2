// The voices of the table: which file says what, for men and women, in Mandarin and in dialect.
#pragma once
#include <cstdint>
#include <random>
#include <string>

#include "game/sparrowkvmj/rules/Cards.h"

struct Speaker {
  bool male = true, mandarin = false;
};
// Nothing where there is no voice for it. The dialect has several ways to say some things.
std::string actionVoice(Speaker, uint16_t code, std::mt19937&);  // WIK_*, or WIK_EX_* for a win
std::string cardVoice(Speaker, CardData);
std::string phraseVoice(Speaker, int index);
